/*
 * Plays one parsed armature by posing its bones and slots for a moment and redrawing the slots as
 * images on a single node. In a tick, the time picks the keys, the keys give local bone matrices,
 * updateWorld turns these into world matrices, the slots take their display and alpha, and draw
 * uses the result. Bones stand parents first and slots by z, both arranged once in the
 * constructor. The class follows no clock, so its owner has to call tick.
 */
import { compose, SceneNode, type ImageOptions, type Matrix, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import type { BoneTransform, DisplayData, DragonAnimation, MarlDragonBones, SlotData } from './MarlDragonBones';

interface Bone {
  readonly name: string;
  readonly rest: BoneTransform;
  readonly parent: Bone | undefined;
  /**
   * Relative to the parent. After any change to it, world is out of date until updateWorld has
   * run.
   */
  local: Matrix;
  world: Matrix;
}

interface Slot {
  readonly data: SlotData;
  /**
   * Undefined when the slot names an unknown bone; such a slot is never drawn.
   */
  readonly bone: Bone | undefined;
  readonly displays: readonly DisplayData[];
  displayIndex: number;
  alpha: number;
}

const FAINT = 0.01;

/** An armature in play, drawn into one node. */
export class MarlDragonBonesActor {
  readonly node = new SceneNode('armature');
  private readonly bones: readonly Bone[];
  private readonly slots: readonly Slot[];
  private animation: DragonAnimation | undefined;
  private loop = true;
  private time = 0;

  constructor(
    private readonly data: MarlDragonBones,
    private readonly texture: Texture,
  ) {
    this.bones = hierarchy(data);
    const byName = new Map(this.bones.map((bone) => [bone.name, bone]));
    // Sorted on a copy, so the parsed data keeps its own order. Lower z is drawn first, and slots
    // with equal z keep the order of the file.
    this.slots = data.slots
      .slice()
      .sort((a, b) => a.z - b.z)
      .map((slot) => ({
        data: slot,
        bone: byName.get(slot.bone),
        displays: data.displays.get(slot.name) ?? [],
        displayIndex: slot.displayIndex,
        alpha: slot.alpha,
      }));
    this.resetPose();
    this.draw();
  }

  get designWidth(): number {
    return this.data.width;
  }
  get designHeight(): number {
    return this.data.height;
  }

  animations(): string[] {
    return [...this.data.animations.keys()];
  }

  has(name: string): boolean {
    return this.data.animations.has(name);
  }

  duration(name: string): number {
    return this.data.animations.get(name)?.duration ?? 0;
  }

  play(name: string, loop: boolean): void {
    const animation = this.data.animations.get(name) ?? fail(`MARL_DRAGONBONES_ANIMATION: ${name}`);
    this.loop = loop;
    // Asking again for the animation that is already playing changes only the loop flag; its time
    // runs on.
    if (animation === this.animation) return;
    this.animation = animation;
    this.time = 0;
    // Bones and slots without keys in the new animation would otherwise keep the pose that the
    // last one left them in.
    this.resetPose();
    this.tick(0);
  }

  tick(seconds: number): void {
    const { animation } = this;
    // A duration of 0 is turned away here, because the remainder below would be NaN.
    if (!animation || !(animation.duration > 0)) return;
    this.time += Math.max(0, seconds);
    const { duration } = animation;
    // With a duration of 2 and a time of 5, a loop stands at 1, while a single run stays at its
    // end, 2.
    const at = this.loop ? this.time % duration : Math.min(this.time, duration);
    for (const bone of this.bones) {
      const keys = animation.bones.get(bone.name);
      if (!keys?.length) continue;
      const { current, next, eased } = between(keys, at);
      bone.local = matrixOf(mixed(current.transform, next.transform, eased));
    }
    this.updateWorld();
    for (const slot of this.slots) {
      const keys = animation.slots.get(slot.data.name);
      if (!keys?.length) continue;
      const { current, next, passed, eased } = between(keys, at);
      // A display can't be blended, so it holds until the next key's time, while alpha glides by
      // the eased share.
      slot.displayIndex = (passed >= 1 ? next : current).displayIndex;
      slot.alpha = current.alpha + (next.alpha - current.alpha) * eased;
    }
    this.draw();
  }

  /**
   * Sets the pose without drawing it and leaves the animation and its time alone.
   */
  resetPose(): void {
    for (const bone of this.bones) bone.local = matrixOf(bone.rest);
    this.updateWorld();
    for (const slot of this.slots) {
      slot.displayIndex = slot.data.displayIndex;
      slot.alpha = slot.data.alpha;
    }
  }

  /** Parents stand before their children in the list. */
  private updateWorld(): void {
    for (const bone of this.bones) bone.world = bone.parent ? compose(bone.parent.world, bone.local) : bone.local;
  }

  draw(): void {
    this.node.draw.clear();
    for (const { bone, displays, displayIndex, alpha } of this.slots) {
      // An index of -1, or one past the end, finds nothing here, which is how a slot is hidden.
      const display = displays[displayIndex];
      const region = display && this.data.regions.get(display.path);
      if (!bone || !region || alpha < FAINT || region.width <= 0 || region.height <= 0) continue;
      // Left edge of the trimmed picture, measured from the display's origin: a frame 100 wide
      // with frameX -10 and pivot 0.5 gives 10 - 50 = -40.
      const left = -region.frameX - region.frameWidth * display.pivotX;
      const top = -region.frameY - region.frameHeight * display.pivotY;
      const options: ImageOptions = {
        matrix: compose(bone.world, matrixOf(display.transform)),
        alpha: Math.min(1, alpha),
        uvs: this.texture.corners(region),
      };
      this.node.draw.image(this.texture, left, top, region.width, region.height, options);
    }
  }
}

/** The bones, each after its parent. One whose parent is unknown is a root. */
function hierarchy({ bones }: MarlDragonBones): Bone[] {
  const known = new Map<string, Bone>();
  const data = new Map(bones.map((bone) => [bone.name, bone]));
  const add = (name: string): Bone | undefined => {
    const bone = data.get(name);
    if (!bone || known.has(name)) return known.get(name);
    // Removed before the parent is visited, so that a ring of parents ends: if A and B name each
    // other, starting at A makes B a root and A its child.
    data.delete(name);
    const parent = bone.parent === undefined ? undefined : add(bone.parent);
    const local = matrixOf(bone.transform);
    const made: Bone = { name, rest: bone.transform, parent, local, world: local };
    known.set(name, made);
    return made;
  };
  for (const { name } of bones) add(name);
  return [...known.values()];
}

/** The keys around a time, and how much of the way between them is covered. */
function between<Key extends { start: number; easing: (passed: number) => number }>(keys: readonly Key[], at: number) {
  const after = keys.findIndex(({ start }) => start > at);
  // Needs at least one key, which tick checks. With starts 0, 0.5 and 0.75, time 0.6 picks the
  // second key, 0.4 of the way to the third; past the last start the last key stands for both.
  const index = after === -1 ? keys.length - 1 : Math.max(0, after - 1);
  const current = keys[index]!;
  const next = keys[index + 1] ?? current;
  const span = next.start - current.start;
  const passed = span > 0 ? Math.min(1, Math.max(0, (at - current.start) / span)) : 1;
  return { current, next, passed, eased: current.easing(passed) };
}

function mixed(from: BoneTransform, to: BoneTransform, share: number): BoneTransform {
  const mix = (key: keyof BoneTransform) => from[key] + (to[key] - from[key]) * share;
  return {
    x: mix('x'),
    y: mix('y'),
    skewX: mix('skewX'),
    skewY: mix('skewY'),
    scaleX: mix('scaleX'),
    scaleY: mix('scaleY'),
  };
}

function matrixOf({ x, y, skewX, skewY, scaleX, scaleY }: BoneTransform): Matrix {
  // skewY turns the x axis and skewX the y axis, so equal angles make a plain rotation: both at 90
  // with scale 1 give a 0, b 1, c -1, d 0, within rounding.
  const [across, down] = [(skewX * Math.PI) / 180, (skewY * Math.PI) / 180];
  return {
    a: Math.cos(down) * scaleX,
    b: Math.sin(down) * scaleX,
    c: -Math.sin(across) * scaleY,
    d: Math.cos(across) * scaleY,
    tx: x,
    ty: y,
  };
}
