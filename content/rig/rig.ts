import { picture, type Canvas, type Pen } from '../kit';

/** A picture that a part wears. Lengths are the game's own units; the picture holds `detail` pixels for each. */
export interface Art {
  readonly image: Canvas;
  readonly detail: number;
  /** Its top left corner, seen from the joint. */
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
}

/** Draws in the part's own space, whose origin is the joint. */
export function art(x: number, y: number, w: number, h: number, draw: (pen: Pen) => void, detail = 2): Art {
  const image = picture(w * detail, h * detail, (pen) => {
    pen.scale(detail, detail);
    pen.translate(-x, -y);
    draw(pen);
  });
  return { image, detail, x, y, w, h };
}

/** A joint with what hangs on it. Parts are listed from the back to the front. */
export interface Part {
  /** Name of the slot, and of the bone unless `bone` says otherwise. */
  readonly name: string;
  readonly bone?: string;
  /** Bone that carries this one. */
  readonly parent?: string;
  /** Place of the joint, seen from the parent's. */
  readonly at?: readonly [x: number, y: number];
  readonly turn?: number;
  readonly scale?: number;
  /** One picture, or several by name, of which the first shows. Without any the slot waits for a text or an image. */
  readonly art?: Art | Readonly<Record<string, Art>>;
  /** Name of another rig of the same file that stands here, with clips of its own. */
  readonly rig?: string;
  /** Only a joint for others to hang on. */
  readonly bare?: boolean;
  /** Seen only while a motion shows it. */
  readonly hidden?: boolean;
  /** Adds its light to what lies behind. */
  readonly add?: boolean;
  /** The picture bends over joints of its own, spread from one x to the other. */
  readonly bend?: { readonly from: number; readonly to: number; readonly joints: number };
}

/** How a part differs from its rest pose. */
export interface Pose {
  x?: number;
  y?: number;
  /** Degrees clockwise. */
  turn?: number;
  /** Turns the upright axis alone. */
  skew?: number;
  scaleX?: number;
  scaleY?: number;
  alpha?: number;
  /** Name of the picture that shows; "" hides the part. */
  show?: string;
}

/** A part's pose at a share of the clip, 0 to 1. */
export type Motion = (share: number) => Pose;

export interface Clip {
  readonly frames: number;
  /** Motions by bone name; what isn't named rests. */
  readonly moves?: Readonly<Record<string, Motion>>;
  /** Event names by frame. */
  readonly events?: Readonly<Record<number, string>>;
}

export interface Rig {
  readonly name: string;
  readonly frameRate: number;
  readonly parts: readonly Part[];
  readonly clips: Readonly<Record<string, Clip>>;
}

export const boneOf = (part: Part): string => part.bone ?? part.name;

export const slotsOf = (rig: Rig): Part[] => rig.parts.filter(({ bare }) => !bare);

export function artsOf({ name, art: worn }: Part): [string, Art][] {
  if (!worn) return [];
  return 'image' in worn ? [[name, worn as Art]] : Object.entries(worn);
}

export interface Joint {
  readonly name: string;
  readonly parent?: string;
  readonly x: number;
  readonly y: number;
  readonly turn: number;
  readonly scale: number;
}

/** Where the joints of a bending part lie, seen from the part's own. */
export function bendJoints(part: Part): { name: string; x: number }[] {
  if (!part.bend) return [];
  const { from, to, joints } = part.bend;
  return Array.from({ length: joints }, (_, i) => ({
    name: `${boneOf(part)}~${i}`,
    x: from + ((to - from) * i) / (joints - 1),
  }));
}

/** All joints of a rig, a parent always before its children. */
export function jointsOf(rig: Rig): Joint[] {
  const joints = rig.parts.flatMap((part): Joint[] => {
    const { at = [0, 0], turn = 0, scale = 1, parent } = part;
    const bone = boneOf(part);
    const bending = bendJoints(part).map(({ name, x }) => ({ name, parent: bone, x, y: 0, turn: 0, scale: 1 }));
    return [{ name: bone, parent, x: at[0], y: at[1], turn, scale }, ...bending];
  });
  const sorted: Joint[] = [];
  const placed = new Set<string>();
  while (sorted.length < joints.length) {
    const ready = joints.filter(({ name, parent }) => !placed.has(name) && (!parent || placed.has(parent)));
    if (ready.length === 0) throw new Error(`RIG_PARENT_MISSING ${rig.name}`);
    for (const joint of ready) placed.add(joint.name);
    sorted.push(...ready);
  }
  return sorted;
}
