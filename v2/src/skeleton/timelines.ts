/*
 * Turns the keys of an animation into timelines, each of which sets one aspect of a skeleton for a
 * given time. Numeric keys go through a `Track`, which finds the key that holds, eases towards the
 * next one and writes the result into an array of the caller; attachments and draw orders only
 * switch from key to key. Values are worked out from the setup data and not from the last pose, so
 * times can be applied in any order. A timeline refers to its bone, slot or constraint by index,
 * and one timeline can therefore serve several skeletons built from the same data.
 */
import { shortTurn } from './angles';
import type { Bone } from './Bone';
import { USUAL_KEYS } from './constraints/constraint';
import type { Corners, Shade } from './data';
import type { KeyDocument } from './document';
import type { Skeleton } from './Skeleton';

/** How one thing of a skeleton changes in an animation. Before its first key the thing rests. */
export interface Timeline {
  /** Seconds of the last key. */
  readonly end: number;
  /**
   * Has to leave the thing at rest for a time before the first key, so that jumping back leaves
   * nothing behind.
   */
  apply(skeleton: Skeleton, time: number): void;
  /** Undoes what the timeline does. */
  rest(skeleton: Skeleton): void;
}

/** The key that holds at a time: the last one that isn't later. -1 before the first. */
function keyAt(times: ArrayLike<number>, time: number): number {
  // Halves the range until `from` is the first later key. With times 0, 0.5 and 0.75, time 0.5
  // ends at `from` 2 and gives 1. Times must ascend; of several equal ones the last wins.
  let [from, to] = [0, times.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (times[middle]! <= time) from = middle + 1;
    else to = middle;
  }
  return from - 1;
}

/** Points of a curve, x and y of each, between its start at 0, 0 and its end at 1, 1. */
type Curve = Float32Array;
type Easing = 'even' | 'stepped' | Curve;

/**
 * A curve is kept as 16 straight pieces, so 17 points. More pieces follow it closer but take more
 * room and a longer search.
 */
const PIECES = 16;

function easingOf({ curve, c2 = 0, c3 = 1, c4 = 1 }: KeyDocument): Easing {
  if (curve === undefined) return 'even';
  if (curve === 'stepped') return curve;
  // The four numbers are the two inner control points, either as an array or spread over `curve`,
  // `c2`, `c3` and `c4`.
  const [x1 = 0, y1 = 0, x2 = 1, y2 = 1] = typeof curve === 'number' ? [curve, c2, c3, c4] : curve;
  const points = new Float32Array((PIECES + 1) * 2);
  for (let i = 0; i <= PIECES; i++) {
    const t = i / PIECES;
    points[i * 2] = along(x1, x2, t);
    points[i * 2 + 1] = along(y1, y2, t);
  }
  return points;
}

/**
 * A cubic Bézier in one dimension whose ends are fixed at 0 and 1. With 0.25 and 0.75 at t = 0.25
 * it gives 0.2265625.
 */
const along = (one: number, other: number, t: number) => 3 * t * (1 - t) * ((1 - t) * one + t * other) + t * t * t;

/** How much of the way is done at a share of the time. */
function eased(easing: Easing, share: number): number {
  if (easing === 'even') return share;
  if (easing === 'stepped') return 0;
  let end = 2;
  // Looks for the first point at or beyond the share, and stops at the last point at the latest,
  // so that `end + 1` stays inside the array.
  while (end < PIECES * 2 && easing[end]! < share) end += 2;
  const [x, y] = [easing[end - 2]!, easing[end - 1]!];
  const width = easing[end]! - x;
  // Straight line between the two points. A piece without width would divide by zero, so its start
  // counts instead.
  return width > 0 ? y + ((easing[end + 1]! - y) * (share - x)) / width : y;
}

/** Several numbers that change together. */
class Track {
  /**
   * 64 bits, because 0.1 rounded to 32 bits is slightly more than 0.1, and the key would be missed
   * at its own time.
   */
  private readonly times: Float64Array;
  private readonly easings: readonly Easing[];

  constructor(
    keys: readonly KeyDocument[],
    /** One after the other. */
    private readonly values: Float32Array,
  ) {
    this.times = Float64Array.from(keys, ({ time = 0 }) => time);
    this.easings = keys.map(easingOf);
  }

  get end(): number {
    return this.times.at(-1) ?? 0;
  }

  keyAt(time: number): number {
    return keyAt(this.times, time);
  }

  /** Writes the numbers of a time. False before the first key. */
  read(time: number, out: Float32Array | number[], width: number): boolean {
    // The numbers of key k start at k * `width`, so `width` has to be the one the values were laid
    // out with. `out` stays untouched when the result is false.
    const { times, values } = this;
    const key = this.keyAt(time);
    if (key < 0) return false;
    const isLast = key === times.length - 1;
    // The last key has no next one to ease towards. For the others the divisor is above zero,
    // since the key found is not later than `time` and the next one is.
    const share = isLast ? 0 : eased(this.easings[key]!, (time - times[key]!) / (times[key + 1]! - times[key]!));
    for (let i = 0, at = key * width; i < width; i++, at++) {
      const value = values[at]!;
      out[i] = share === 0 ? value : value + (values[at + width]! - value) * share;
    }
    return true;
  }
}

/**
 * Shared by the timelines to spare an array per call. The next `read` overwrites it, so the
 * numbers must be used at once.
 */
const numbers = [0, 0, 0, 0];

/** Sets a bone's own values from the two numbers of a key. */
type MoveBone = (bone: Bone, one: number, other: number) => void;

/**
 * Scale multiplies the setup value, the others add to it. Each move starts from `bone.data`, so
 * applying twice doesn't add up.
 */
const MOVES = {
  rotate: (bone, angle) => (bone.rotation = bone.data.rotation + angle),
  translate: (bone, x, y) => {
    bone.x = bone.data.x + x;
    bone.y = bone.data.y + y;
  },
  scale: (bone, x, y) => {
    bone.scaleX = bone.data.scaleX * x;
    bone.scaleY = bone.data.scaleY * y;
  },
  shear: (bone, x, y) => {
    bone.shearX = bone.data.shearX + x;
    bone.shearY = bone.data.shearY + y;
  },
} satisfies Record<string, MoveBone>;

export type BoneMove = keyof typeof MOVES;

type BoneKey = KeyDocument & { readonly angle?: number; readonly x?: number; readonly y?: number };

export function boneTimeline(bone: number, move: BoneMove, keys: readonly BoneKey[]): Timeline {
  // The value that changes nothing: 1 for a factor, 0 for a sum. It fills in for missing x and y,
  // and `rest` sets it.
  const still = move === 'scale' ? 1 : 0;
  const values = Float32Array.from(
    keys.flatMap(({ angle, x = still, y = still }) => (move === 'rotate' ? [angle ?? 0, 0] : [x, y])),
  );
  // A bone turns the short way round from one key to the next, and goes on the same way after half a turn.
  if (move === 'rotate') {
    // Adds up the short turns, so the stored angles may leave the usual range: 170 followed by
    // -170 becomes 170 and 190, a turn of 20 and not of -340.
    for (let i = 1; i < keys.length; i++)
      values[i * 2] = values[i * 2 - 2]! + shortTurn((keys[i]!.angle ?? 0) - (keys[i - 1]!.angle ?? 0));
  }
  const track = new Track(keys, values);
  const set: MoveBone = MOVES[move];
  const rest = (skeleton: Skeleton) => set(skeleton.bones[bone]!, still, still);
  return {
    end: track.end,
    apply(skeleton, time) {
      if (track.read(time, numbers, 2)) set(skeleton.bones[bone]!, numbers[0]!, numbers[1]!);
      else rest(skeleton);
    },
    rest,
  };
}

export function colorTimeline(slot: number, keys: readonly KeyDocument[], colors: readonly Shade[]): Timeline {
  const track = new Track(keys, Float32Array.from(colors.flatMap(({ r, g, b, a }) => [r, g, b, a])));
  const rest = (skeleton: Skeleton) => {
    const { color, data } = skeleton.slots[slot]!;
    // Copies the numbers into the slot's own colour. Sharing the setup object would let the next
    // `apply` write into the data.
    Object.assign(color, data.color);
  };
  return {
    end: track.end,
    apply(skeleton, time) {
      if (!track.read(time, numbers, 4)) return rest(skeleton);
      const { color } = skeleton.slots[slot]!;
      color.r = numbers[0]!;
      color.g = numbers[1]!;
      color.b = numbers[2]!;
      color.a = numbers[3]!;
    },
    rest,
  };
}

export function attachmentTimeline(
  slotIndex: number,
  keys: readonly { readonly time?: number; readonly name: string | null }[],
): Timeline {
  const times = keys.map(({ time = 0 }) => time);
  // The name is looked up at each call, not when the timeline is built.
  const show = (skeleton: Skeleton, name: string | undefined) => {
    const slot = skeleton.slots[slotIndex]!;
    slot.attachment = skeleton.attachmentNamed(slot, name);
  };
  const rest = (skeleton: Skeleton) => show(skeleton, skeleton.data.slots[slotIndex]!.attachment);
  return {
    end: times.at(-1) ?? 0,
    apply(skeleton, time) {
      const key = keyAt(times, time);
      if (key < 0) rest(skeleton);
      else show(skeleton, keys[key]!.name ?? undefined);
    },
    rest,
  };
}

type Settings = Record<string, number | boolean>;

export function constraintTimeline(
  constraint: number,
  move: keyof typeof USUAL_KEYS,
  keys: readonly KeyDocument[],
): Timeline {
  const usual: Settings = USUAL_KEYS[move];
  // Settings a key leaves out take their usual value, not that of the key before.
  const states = keys.map((key): Settings => ({ ...usual, ...(key as object) }));
  // Numbers are eased between keys, while booleans can't be and jump. The order of `amounts` is
  // also the order of the numbers in the track.
  const amounts = Object.keys(usual).filter((setting) => typeof usual[setting] === 'number');
  const choices = Object.keys(usual).filter((setting) => typeof usual[setting] === 'boolean');
  const track = new Track(
    keys,
    Float32Array.from(states.flatMap((state) => amounts.map((each) => Number(state[each])))),
  );
  const settingsOf = ({ constraints }: Pick<Skeleton, 'constraints'>) =>
    constraints[constraint]!.settings as unknown as Settings;
  const rest = (skeleton: Skeleton) => {
    for (const setting of Object.keys(usual)) settingsOf(skeleton)[setting] = settingsOf(skeleton.data)[setting]!;
  };
  return {
    end: track.end,
    apply(skeleton, time) {
      if (!track.read(time, numbers, amounts.length)) return rest(skeleton);
      const settings = settingsOf(skeleton);
      for (const [i, setting] of amounts.entries()) settings[setting] = numbers[i]!;
      // `read` was true, so there is a key at or before this time.
      const state = states[track.keyAt(time)]!;
      for (const setting of choices) settings[setting] = state[setting]!;
    },
    rest,
  };
}

type DeformKey = KeyDocument & { readonly offset?: number; readonly vertices?: readonly number[] };

/** Moves the corners of an attachment, and of all that have the same ones, as long as the slot shows one of them. */
export function deformTimeline(slotIndex: number, corners: Corners, keys: readonly DeformKey[]): Timeline {
  const { count, points, holds } = corners;
  // Corners held by bones have x, y and weight per hold, and a deform moves each hold's x and y:
  // four holds are 12 numbers in `points` and 8 here.
  const width = holds ? (points.length / 3) * 2 : count * 2;
  const values = new Float32Array(keys.length * width);
  // Numbers beyond the width are dropped, since `set` would throw on them after the last key. What
  // a key doesn't mention stays 0.
  for (const [i, { offset = 0, vertices = [] }] of keys.entries())
    values.set(vertices.slice(0, Math.max(0, width - offset)), i * width + offset);
  const track = new Track(keys, values);
  const rest = (skeleton: Skeleton) => {
    const slot = skeleton.slots[slotIndex]!;
    if (slot.attachment?.corners === corners) slot.deform = undefined;
  };
  return {
    end: track.end,
    apply(skeleton, time) {
      const slot = skeleton.slots[slotIndex]!;
      // Compares by identity. The slot must already show its attachment for this time, or the
      // deform is skipped.
      if (slot.attachment?.corners !== corners) return;
      // Writes into the slot's present array if it has one, which spares a new one at each step.
      const moved = slot.deform ?? new Float32Array(width);
      slot.deform = track.read(time, moved, width) ? moved : undefined;
    },
    rest,
  };
}

/** `orders`: the indices of all slots for each key, from the back to the front. */
export function drawOrderTimeline(times: readonly number[], orders: readonly (readonly number[])[]): Timeline {
  // At rest the draw order is the slots array itself, so it must be replaced and not sorted in
  // place.
  const rest = (skeleton: Skeleton) => void (skeleton.drawOrder = skeleton.slots);
  return {
    end: times.at(-1) ?? 0,
    apply(skeleton, time) {
      // Before the first key the index is -1, which finds no order and leads to `rest`.
      const order = orders[keyAt(times, time)];
      if (order) skeleton.drawOrder = order.map((slot) => skeleton.slots[slot]!);
      else rest(skeleton);
    },
    rest,
  };
}
