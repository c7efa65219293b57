/*
 * Works out how far a laser's beam has run, so that a page that joins late can show the rest.
 * There is no beam unless the laser is aimed, has a rotation and has time left.
 */
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { Fields } from '../../../../src/primitives';
import { integer } from '../../../../src/vosk/bridge';
import { BEAM_MS, freeRemainingMs } from '../../../../src/vosk/page/free-time';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import type { VoskLaserBeam } from '../../renderer/TolmoRenderer';

/** How much of a laser's beam is still to be shown. */
export function laserBeam(
  { rotation, beamExpiresAt, at, seat }: Fields,
  { kind, phase, eventId }: VoskSceneFeature,
  receivedAt: number,
  now: number,
): VoskLaserBeam | undefined {
  if (kind !== 'Laser' || phase !== 'aimed' || !isFiniteNumber(rotation)) return undefined;
  const left = freeRemainingMs(beamExpiresAt, at, receivedAt, now);
  if (left === undefined) return undefined;
  // The cap keeps the elapsed time from going below 0: with 50 ms more than BEAM_MS left, the beam
  // starts at 0.
  const remainingMs = Math.min(BEAM_MS, left);
  return { seat: integer(seat, 0, 3), eventId, remainingMs, elapsedMs: BEAM_MS - remainingMs };
}
