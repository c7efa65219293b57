/*
 * Turns a skeleton file and an atlas file, each given as JSON text or as a value already parsed,
 * into one typed model of bones, slots, displays, regions and animations. Parsing reads the first
 * armature alone and converts frame counts into seconds, so later code needn't know the frame
 * rate. The parts refer to each other by name: a slot names its bone, displays are keyed by slot
 * name, and a display's path is the key of its region.
 */
import { fieldsOf, isFinite, list, numberOr } from '../../../src/packages/model/records';
import { requireValue, type Fields } from '../../../src/primitives';
import { readEasing, type Easing } from './easing';

/** Angles are degrees. */
export interface BoneTransform {
  readonly x: number;
  readonly y: number;
  readonly skewX: number;
  readonly skewY: number;
  readonly scaleX: number;
  readonly scaleY: number;
}

export interface BoneData {
  readonly name: string;
  readonly parent: string | undefined;
  readonly transform: BoneTransform;
}

export interface SlotData {
  readonly name: string;
  /**
   * Isn't checked against the bones while parsing, so whoever reads it must cope with a name that
   * matches none.
   */
  readonly bone: string;
  readonly z: number;
  /** Below zero it is hidden. */
  readonly displayIndex: number;
  readonly alpha: number;
}

export interface DisplayData {
  readonly path: string;
  readonly transform: BoneTransform;
  /**
   * A share of the frame's size, not pixels: 0.5 for both, the default, puts the middle of the
   * frame at the display's origin.
   */
  readonly pivotX: number;
  readonly pivotY: number;
}

/** A picture in the atlas, and where it lies in its own frame. */
export interface AtlasRegion {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  /**
   * The actor draws the picture at minus this offset, so a frameX of -4 puts it 4 to the right of
   * the frame's left edge.
   */
  readonly frameX: number;
  readonly frameY: number;
  readonly frameWidth: number;
  readonly frameHeight: number;
}

interface Key {
  /** Seconds. */
  readonly start: number;
  readonly easing: Easing;
}
export type BoneKey = Key & { readonly transform: BoneTransform };
/**
 * The reader keeps alpha within 0 to 1 and takes display 0 where a key gives no index.
 */
export type SlotKey = Key & { readonly displayIndex: number; readonly alpha: number };

export interface DragonAnimation {
  readonly name: string;
  readonly duration: number;
  /**
   * True when the file's playTimes is absent, 0 or less. The actor's play takes a flag of its own
   * instead.
   */
  readonly loop: boolean;
  readonly bones: ReadonlyMap<string, readonly BoneKey[]>;
  readonly slots: ReadonlyMap<string, readonly SlotKey[]>;
}

const parsed = (file: unknown): Fields => fieldsOf(typeof file === 'string' ? JSON.parse(file) : file);
/**
 * Of two items with the same name the later one wins, as in any Map built from pairs.
 */
const named = <Value>(items: unknown, read: (item: Fields) => Value) =>
  new Map(
    list(items)
      .map(fieldsOf)
      .map((item) => [String(item.name), read(item)] as const),
  );

/** An armature of the hall's cards, as its two files tell it: the small part of the format that they use. */
export class MarlDragonBones {
  private constructor(
    readonly bones: readonly BoneData[],
    readonly slots: readonly SlotData[],
    readonly displays: ReadonlyMap<string, readonly DisplayData[]>,
    readonly regions: ReadonlyMap<string, AtlasRegion>,
    readonly animations: ReadonlyMap<string, DragonAnimation>,
    readonly width: number,
    readonly height: number,
  ) {}

  static parse(skeleton: unknown, atlas: unknown): MarlDragonBones {
    const file = parsed(skeleton);
    const [first] = list(file.armature);
    requireValue(first, 'MARL_DRAGONBONES_ARMATURE');
    const armature = fieldsOf(first);
    // A rate of 0 becomes 24 as well, since durations are divided by it. At 24, a duration of 12
    // frames is 0.5 seconds.
    const rate = numberOr(file.frameRate, 24) || 24;
    const bones = list(armature.bone)
      .map(fieldsOf)
      .map((bone) => ({
        name: String(bone.name),
        parent: bone.parent ? String(bone.parent) : undefined,
        transform: readTransform(bone.transform),
      }));
    const slots = list(armature.slot)
      .map(fieldsOf)
      .map((slot) => ({
        name: String(slot.name),
        bone: String(slot.parent),
        z: numberOr(slot.z, 0),
        displayIndex: numberOr(slot.displayIndex, -1),
        alpha: numberOr(fieldsOf(slot.color).aM, 1),
      }));
    const animations = named(armature.animation, (animation) => readAnimation(animation, rate));
    requireValue(bones.length > 0 && slots.length > 0 && animations.size > 0, 'MARL_DRAGONBONES_DATA');
    const skins = list(armature.skin).map(fieldsOf);
    // The skin called default is preferred, and otherwise the first one serves; skins aren't
    // merged.
    const skin = skins.find(({ name }) => name === 'default') ?? skins[0];
    const { width, height } = fieldsOf(armature.aabb);
    return new MarlDragonBones(
      bones,
      slots,
      named(skin?.slot, ({ display }) => list(display).map(fieldsOf).map(readDisplay)),
      named(parsed(atlas).SubTexture, readRegion),
      animations,
      numberOr(width, 0),
      numberOr(height, 0),
    );
  }
}

function readTransform(value: unknown): BoneTransform {
  const { x, y, skX, skY, rotation, skew, scX, scY } = fieldsOf(value);
  const turn = numberOr(rotation, 0);
  // If either skX or skY is present, both angles come from that pair, and the absent one is 0.
  // Otherwise rotation turns both axes and skew is added to the second: rotation 30 with skew 10
  // gives skewX 30 and skewY 40.
  const isSkewed = skX !== undefined || skY !== undefined;
  return {
    x: numberOr(x, 0),
    y: numberOr(y, 0),
    skewX: isSkewed ? numberOr(skX, 0) : turn,
    skewY: isSkewed ? numberOr(skY, 0) : turn + numberOr(skew, 0),
    scaleX: numberOr(scX, 1),
    scaleY: numberOr(scY, 1),
  };
}

function readDisplay({ path, name, transform, pivot }: Fields): DisplayData {
  const { x, y } = fieldsOf(pivot);
  return {
    path: String(path ?? name ?? ''),
    transform: readTransform(transform),
    pivotX: numberOr(x, 0.5),
    pivotY: numberOr(y, 0.5),
  };
}

function readRegion(region: Fields): AtlasRegion {
  const side = (key: string, otherwise = 0) => numberOr(region[key], otherwise);
  const [width, height] = [side('width'), side('height')];
  // The presence of frameWidth decides for all four frame fields. Without it the frame is the
  // picture itself, with no offset.
  const isTrimmed = isFinite(region.frameWidth);
  return {
    x: side('x'),
    y: side('y'),
    width,
    height,
    frameX: isTrimmed ? side('frameX') : 0,
    frameY: isTrimmed ? side('frameY') : 0,
    frameWidth: isTrimmed ? side('frameWidth') : width,
    frameHeight: isTrimmed ? side('frameHeight', height) : height,
  };
}

function readAnimation({ name, duration, playTimes, bone, slot }: Fields, rate: number): DragonAnimation {
  // Keys hold durations in the file, so each start is the sum of those before it: at rate 24,
  // durations 12, 6 and 0 give starts 0, 0.5 and 0.75. The start must be read before the sum
  // grows.
  const keys = <Value>(frames: unknown, read: (frame: Fields) => Value) => {
    let start = 0;
    return list(frames)
      .map(fieldsOf)
      .map((frame) => {
        const key = { start, easing: readEasing(frame), ...read(frame) };
        start += numberOr(frame.duration, 0) / rate;
        return key;
      });
  };
  return {
    name: String(name),
    duration: numberOr(duration, 0) / rate,
    loop: numberOr(playTimes, 0) <= 0,
    bones: named(bone, ({ frame }) => keys(frame, ({ transform }) => ({ transform: readTransform(transform) }))),
    slots: named(slot, ({ frame }) =>
      keys(frame, ({ displayIndex, color }) => ({
        displayIndex: numberOr(displayIndex, 0),
        alpha: Math.min(1, Math.max(0, numberOr(fieldsOf(color).aM, 1))),
      })),
    ),
  };
}
