/*
 * Lets a bomb pose through if its fields are well formed and its frame and rotation are those the
 * clock gives for the same elapsedMs and frozen flag. The object that comes back is the one that
 * was handed in, not a copy.
 */
import { isRecord, requireValue } from '../../../../src/primitives';
import { samplePelkoBombClock, type PelkoBombPose } from '../../../../src/vosk/boss/bomb-clock';
import { PELKO_CHECKS } from '../../../../src/vosk/bridge/checks';

const { integer, number } = PELKO_CHECKS;

/** Checks how the authority has the bomb turned, which must be what its clock says, and hands it on. */
export function validatePelkoBombPose(value: unknown): PelkoBombPose {
  requireValue(isRecord(value) && value.version === 1, 'PELKO_BOMB_POSE_VERSION');
  const { frame, elapsedMs, frozen, rotation } = value;
  integer(frame);
  number(elapsedMs);
  requireValue(typeof frozen === 'boolean', 'PELKO_BOMB_POSE_FLAGS');
  requireValue(Array.isArray(rotation) && rotation.length === 4, 'PELKO_BOMB_POSE_ROTATION');
  for (const part of rotation) number(part, -1, 1);
  const clock = samplePelkoBombClock(elapsedMs as number, frozen);
  // The frame must match exactly, each part of the rotation within 1e-8. Signs count too, so a
  // negated quaternion is refused although it is the same turn.
  const isClocks =
    clock.frame === frame &&
    clock.rotation.every((part, index) => Math.abs(part - (rotation[index] as number)) <= 1e-8);
  requireValue(isClocks, 'PELKO_BOMB_POSE_CLOCK');
  return value as unknown as PelkoBombPose;
}
