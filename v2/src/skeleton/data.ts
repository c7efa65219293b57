import type { Constraint } from './constraints/constraint';
import type { Timeline } from './timelines';

/** What a bone takes over from its parent besides its place. */
export const FOLLOWING = [
  'normal',
  'onlyTranslation',
  'noRotationOrReflection',
  'noScale',
  'noScaleOrReflection',
] as const;
export type Following = (typeof FOLLOWING)[number];

export interface BoneData {
  readonly name: string;
  readonly index: number;
  readonly parent: number | undefined;
  readonly follows: Following;
  /** It is there only while the worn skin lists it, or a bone that hangs on it. */
  readonly isOfSkin: boolean;
  readonly length: number;
  readonly x: number;
  readonly y: number;
  readonly rotation: number;
  readonly scaleX: number;
  readonly scaleY: number;
  readonly shearX: number;
  readonly shearY: number;
}

/** 0 to 1. */
export interface Shade {
  r: number;
  g: number;
  b: number;
  a: number;
}

export const BLENDS = ['normal', 'additive', 'multiply', 'screen'] as const;
export type SlotBlend = (typeof BLENDS)[number];

export interface SlotData {
  readonly name: string;
  readonly index: number;
  readonly bone: number;
  readonly color: Readonly<Shade>;
  readonly blend: SlotBlend;
  /** What it shows at rest. */
  readonly attachment: string | undefined;
}

/** Corners that hang on their slot's bone, or on several ones. */
export interface Corners {
  readonly count: number;
  /** x and y of each, seen from the bone. With `holds`: x, y and share for each hold. */
  readonly points: Float32Array;
  /** For each corner the number of bones that hold it, and their indices. */
  readonly holds?: Uint16Array;
}

/** A picture on two triangles or on many. */
export interface PictureAttachment {
  readonly kind: 'region' | 'mesh';
  readonly name: string;
  readonly corners: Corners;
  readonly color: Readonly<Shade>;
  /** The atlas page, and the corners' places in it from 0 to 1. */
  readonly page: string;
  readonly uvs: Float32Array;
  readonly triangles: Uint16Array;
}

/** Cuts what is drawn after it, up to a last slot. */
export interface ClippingAttachment {
  readonly kind: 'clipping';
  readonly name: string;
  readonly corners: Corners;
  readonly end: number | undefined;
}

/** Bones can lie along it. Each knot stands between its two handles. */
export interface PathAttachment {
  readonly kind: 'path';
  readonly name: string;
  readonly corners: Corners;
  readonly isClosed: boolean;
  /** Whether equal shares of the path are equally long. */
  readonly isEven: boolean;
  /** From its start to the end of each curve, as it was drawn. */
  readonly lengths: readonly number[];
}

export type Attachment = PictureAttachment | ClippingAttachment | PathAttachment;

export interface Skin {
  /** By slot and name. */
  readonly attachments: ReadonlyMap<number, ReadonlyMap<string, Attachment>>;
  /** The bones and constraints that are there while it is worn. */
  readonly bones: ReadonlySet<number>;
  readonly constraints: ReadonlySet<number>;
}

export interface SkeletonAnimation {
  readonly name: string;
  /** Seconds. */
  readonly duration: number;
  readonly timelines: readonly Timeline[];
  readonly events: readonly { readonly time: number; readonly name: string }[];
}

/** What all skeletons of one kind share. */
export class SkeletonData {
  private readonly byName: ReadonlyMap<string, SkeletonAnimation>;

  constructor(
    /** 0 where the file doesn't tell. */
    readonly width: number,
    readonly height: number,
    /** A parent stands before its children. */
    readonly bones: readonly BoneData[],
    /** From the back to the front. */
    readonly slots: readonly SlotData[],
    /** What the skin "default" has is there in every other skin. */
    readonly skins: ReadonlyMap<string, Skin>,
    /** In the order in which they work. */
    readonly constraints: readonly Constraint[],
    readonly animations: readonly SkeletonAnimation[],
  ) {
    this.byName = new Map(animations.map((animation) => [animation.name, animation]));
  }

  findAnimation(name: string): SkeletonAnimation | undefined {
    return this.byName.get(name);
  }
}
