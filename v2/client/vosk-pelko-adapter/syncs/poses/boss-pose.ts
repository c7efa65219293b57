/*
 * Checks a boss pose field by field and works out where a seat sees it. Validation goes from the
 * flags, phase and clip to the root's vectors and gives back the same object. The view function
 * relies on a root of that form and changes its position and rotation for the seat, leaving the
 * pose itself untouched.
 */
import { isRecord, requireValue } from '../../../../src/primitives';
import { PELKO_BOSS_CLIPS, type PelkoBossClip, type PelkoBossPose } from '../../../../src/vosk/boss/boss-clock';
import { PELKO_CHECKS } from '../../../../src/vosk/bridge/checks';
import type { Point3, Turn } from '../../hosted/engine';
import { turnedForSeat } from './seat-turn';

const { integer, number } = PELKO_CHECKS;
const PHASES: readonly unknown[] = ['prelude', 'bottom', 'left', 'top', 'right', 'exited'];
const LOOPING: readonly unknown[] = ['roar', 'idle'];
const FAR = 100_000;

/** Checks where the authority has the boss, and hands it on. */
export function validatePelkoBossPose(value: unknown): PelkoBossPose {
  requireValue(isRecord(value) && value.version === 1, 'PELKO_BOSS_POSE_VERSION');
  const { clip, clipDurationSeconds: duration, loop } = value;
  integer(value.frame);
  number(value.elapsedMs);
  integer(value.sequenceIndex, -1, 3);
  requireValue(typeof value.frozen === 'boolean' && typeof loop === 'boolean', 'PELKO_BOSS_POSE_FLAGS');
  requireValue(PHASES.includes(value.phase), 'PELKO_BOSS_PHASE');
  // Own keys only, so an inherited name such as 'toString' is not taken for a clip. The lookup of
  // the clip's length below depends on this.
  requireValue(typeof clip === 'string' && Object.hasOwn(PELKO_BOSS_CLIPS, clip), 'PELKO_BOSS_CLIP');
  number(value.clipTimeSeconds);
  number(duration, 0.001, 60);
  // The length must be the one listed for this very clip. For the roar, a rounded 3.33333 is
  // already too far off.
  const isClipLong = Math.abs((duration as number) - PELKO_BOSS_CLIPS[clip as PelkoBossClip]) <= 1e-8;
  requireValue(isClipLong, 'PELKO_BOSS_CLIP_DURATION');
  requireValue(loop === LOOPING.includes(clip), 'PELKO_BOSS_CLIP_LOOP');
  requireRoot(value.root);
  return value as unknown as PelkoBossPose;
}

function requireRoot(root: unknown): void {
  requireValue(isRecord(root), 'PELKO_BOSS_ROOT');
  requireVector(root.position, 3);
  const rotation = requireVector(root.rotation, 4);
  const scale = requireVector(root.scale, 3);
  // A turn has to be a unit quaternion, give or take 1e-5: [0, 0, 0, 2] has length 2 and is
  // refused. A scale of zero or less is refused as well.
  const isTurn = Math.abs(Math.hypot(...rotation) - 1) <= 1e-5;
  requireValue(isTurn && scale.every((size) => size > 0), 'PELKO_BOSS_ROOT_TRANSFORM');
}

function requireVector(value: unknown, length: number): number[] {
  requireValue(Array.isArray(value) && value.length === length, 'PELKO_BOSS_ROOT_VECTOR');
  for (const part of value) number(part, -FAR, FAR);
  return value as number[];
}

export interface BossRoot {
  readonly position: Point3;
  readonly rotation: Turn;
  readonly scale: Point3;
}

/** Where a seat sees the boss: the two first ones see the scene turned by half. */
export function pelkoBossViewRoot({ root }: PelkoBossPose, seat: number): BossRoot {
  integer(seat, 0, 3);
  const [x, y, z] = root.position;
  const [width, height, depth] = root.scale;
  // Half a turn about z flips x and y and keeps z, so [100, -50, -500] becomes [-100, 50, -500]
  // for seats 0 and 1. The scale runs along the boss's own axes and stays as it is.
  const side = seat < 2 ? -1 : 1;
  return {
    position: { x: side * x, y: side * y, z },
    rotation: turnedForSeat(root.rotation, seat),
    scale: { x: width, y: height, z: depth },
  };
}
