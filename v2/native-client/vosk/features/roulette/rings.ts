import { isInteger } from '../../../../src/primitives';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { VoskFeaturePresentation, VoskRevealRing } from '../../../../src/vosk/records';
import { clamp } from '../../art/stage';

/** The multipliers of a wheel clockwise from the top, and where each ring stops. */
export interface Rings {
  readonly inner: VoskRevealRing;
  readonly outer: VoskRevealRing;
}

const PLACES = 8;
export const PLACE_DEGREES = 360 / PLACES;

const isRing = (ring: VoskRevealRing | undefined): ring is VoskRevealRing =>
  isInteger(ring?.i, 0, PLACES - 1) && ring.m?.length === PLACES && ring.m.every((each) => isFiniteNumber(each, 0));

/** Nothing where the rings can't be shown. */
export function rouletteRings({ in: inner, out: outer }: Partial<VoskFeaturePresentation>): Rings | undefined {
  return isRing(inner) && isRing(outer) ? { inner, outer } : undefined;
}

/** One swing of a ring: so many degrees, from when on and how long, in ms after the rings begin to move. */
type Swing = readonly [degrees: number, from: number, ms: number];

/** From the push to the first move. */
export const RESTS_MS = 2000;
/** When the score shows, counts up and is complete, and when all is over. */
export const SCORE_MS = { shows: 6500, counts: 8500, complete: 9500, ends: 12_500 } as const;

export interface WheelPose {
  /** Degrees, clockwise. */
  inner: number;
  outer: number;
  /** How much of the score has been counted. */
  score: number;
}

/** A ring winds up, turns whole times, and settles with its place at the top. */
const swings = (turns: number, { i }: VoskRevealRing, windsUp: number, settles: number, turnsMs: number): Swing[] => {
  const stop = 360 * turns + PLACE_DEGREES * (PLACES - i);
  return [
    [windsUp, 0, 500],
    [stop - windsUp - settles, 500, turnsMs],
    [settles, 500 + turnsMs, 500],
  ];
};

const turned = (all: readonly Swing[], ms: number): number =>
  all.reduce((sum, [degrees, from, length]) => sum + degrees * clamp((ms - from) / length, 0, 1), 0);

/** How the wheel stands so many ms after the push. Its plan is made once; the pose is rewritten. */
export function wheelMotion({ inner, outer }: Rings): (ms: number) => WheelPose {
  const [innerSwings, outerSwings] = [swings(2, inner, 60, 40, 3000), swings(1, outer, 80, 50, 2000)];
  const pose = { inner: 0, outer: 0, score: 0 };
  return (ms) => {
    pose.inner = turned(innerSwings, ms - RESTS_MS);
    pose.outer = turned(outerSwings, ms - RESTS_MS);
    pose.score = clamp((ms - SCORE_MS.counts) / (SCORE_MS.complete - SCORE_MS.counts), 0, 1);
    return pose;
  };
}
