import { angleOf, RADIANS } from './angles';
import type { BoneData } from './data';

/** What a bone's own x and y lie along: x' = a x + b y, y' = c x + d y. */
interface Axes {
  readonly a: number;
  readonly b: number;
  readonly c: number;
  readonly d: number;
}
interface Frame extends Axes {
  readonly worldX: number;
  readonly worldY: number;
}

/** A place told by turns and lengths, which can be mixed with another. Angles are degrees. */
export interface Stance {
  x: number;
  y: number;
  rotation: number;
  scaleX: number;
  scaleY: number;
  shearX: number;
  shearY: number;
}

const FLAT = 1e-10;
const SKELETON: Frame = { a: 1, b: 0, c: 0, d: 1, worldX: 0, worldY: 0 };

/** A bone's place, seen from its parent, and in the skeleton once it is updated. */
export class Bone implements Stance, Frame {
  x = 0;
  y = 0;
  rotation = 0;
  scaleX = 1;
  scaleY = 1;
  shearX = 0;
  shearY = 0;
  a = 1;
  b = 0;
  c = 0;
  d = 1;
  worldX = 0;
  worldY = 0;
  /** What hangs on a bone that is switched off isn't drawn. */
  active = true;
  /** What it stands by, until it is put somewhere in the skeleton. */
  private standsBy: Readonly<Stance> | undefined;

  constructor(
    readonly data: BoneData,
    readonly parent: Bone | undefined,
  ) {
    this.rest();
  }

  rest(): void {
    const { data } = this;
    this.x = data.x;
    this.y = data.y;
    this.rotation = data.rotation;
    this.scaleX = data.scaleX;
    this.scaleY = data.scaleY;
    this.shearX = data.shearX;
    this.shearY = data.shearY;
  }

  updateWorldTransform(): void {
    this.place(this);
  }

  /** Stands as told, seen from its parent. Its own values stay. */
  place(stance: Readonly<Stance>): void {
    const parent = this.parent ?? SKELETON;
    const { x, y } = stance;
    this.stand(stance, this.data.follows === 'normal' ? parent : this.carrier(parent, stance.rotation));
    this.worldX = parent.a * x + parent.b * y + parent.worldX;
    this.worldY = parent.c * x + parent.d * y + parent.worldY;
    this.standsBy = stance;
  }

  /** How it stands now, seen from its parent. Constraints may have moved it away from its own values. */
  stance(): Stance {
    if (this.standsBy) {
      const { x, y, rotation, scaleX, scaleY, shearX, shearY } = this.standsBy;
      return { x, y, rotation, scaleX, scaleY, shearX, shearY };
    }
    const parent = this.parent ?? SKELETON;
    const rotation = angleOf(...this.seen(this.a, this.c));
    const carrier = this.carrier(parent, rotation);
    const [x, y] = seenFrom(parent, this.worldX - parent.worldX, this.worldY - parent.worldY);
    const [a, c] = seenFrom(carrier, this.a, this.c);
    const [b, d] = seenFrom(carrier, this.b, this.d);
    const side = a * d - b * c < 0 ? -1 : 1;
    const shearY = angleOf(b * side, d * side) - 90 - rotation;
    return { x, y, rotation, scaleX: Math.hypot(a, c), scaleY: Math.hypot(b, d) * side, shearX: 0, shearY };
  }

  /** Stands as told, seen from the skeleton. */
  placeInSkeleton(stance: Readonly<Stance>): void {
    this.stand(stance, SKELETON);
    this.worldX = stance.x;
    this.worldY = stance.y;
    this.standsBy = undefined;
  }

  /** How it stands now, seen from the skeleton. What is mirrored has a shear of half a turn. */
  stanceInSkeleton(): Stance {
    const { a, b, c, d, worldX: x, worldY: y } = this;
    const rotation = angleOf(a, c);
    const shearY = angleOf(b, d) - 90 - rotation;
    return { x, y, rotation, scaleX: Math.hypot(a, c), scaleY: Math.hypot(b, d), shearX: 0, shearY };
  }

  /** A way through the skeleton, as it looks to whoever turns this bone. */
  seen(x: number, y: number): readonly [x: number, y: number] {
    const parent = this.parent ?? SKELETON;
    const { follows } = this.data;
    const turnsAlong = follows === 'normal' || follows === 'noScale' || follows === 'noScaleOrReflection';
    return seenFrom(turnsAlong ? parent : this.carrier(parent, 0), x, y);
  }

  private stand({ rotation, scaleX, scaleY, shearX, shearY }: Readonly<Stance>, carrier: Axes): void {
    const along = (rotation + shearX) * RADIANS;
    const upright = (rotation + shearY) * RADIANS;
    const a = Math.cos(along) * scaleX;
    const c = Math.sin(along) * scaleX;
    const b = -Math.sin(upright) * scaleY;
    const d = Math.cos(upright) * scaleY;
    this.a = carrier.a * a + carrier.b * c;
    this.b = carrier.a * b + carrier.b * d;
    this.c = carrier.c * a + carrier.d * c;
    this.d = carrier.c * b + carrier.d * d;
  }

  /** What of its parent's axes a bone takes on that has this rotation. */
  private carrier(parent: Frame, rotation: number): Axes {
    const { follows } = this.data;
    if (follows === 'normal') return parent;
    if (follows === 'onlyTranslation') return SKELETON;
    const { a, b, c, d } = parent;
    if (follows === 'noRotationOrReflection') {
      // It grows along the parent's axes, but isn't turned with them.
      const length = Math.hypot(a, c);
      if (length < FLAT) return { a: 0, b: 0, c: 0, d: 0 };
      const height = Math.abs(a * d - b * c) / length;
      const [cos, sin] = [a / length, c / length];
      const slant = (length - height) * cos * sin;
      return {
        a: length * cos * cos + height * sin * sin,
        b: slant,
        c: slant,
        d: length * sin * sin + height * cos * cos,
      };
    }
    // Its x axis lies where the parent's axes take it. Both keep their lengths, and a right angle between them.
    const [cos, sin] = [Math.cos(rotation * RADIANS), Math.sin(rotation * RADIANS)];
    const [x, y] = [a * cos + b * sin, c * cos + d * sin];
    const length = Math.hypot(x, y) || 1;
    const [u, v] = [x / length, y / length];
    const side = follows === 'noScale' && a * d - b * c < 0 ? -1 : 1;
    return {
      a: u * cos + v * side * sin,
      b: u * sin - v * side * cos,
      c: v * cos - u * side * sin,
      d: v * sin + u * side * cos,
    };
  }
}

/** Nothing is seen from where all is flat. */
function seenFrom({ a, b, c, d }: Axes, x: number, y: number): readonly [x: number, y: number] {
  const size = a * d - b * c;
  return Math.abs(size) < FLAT ? [0, 0] : [(d * x - b * y) / size, (a * y - c * x) / size];
}
