/*
 * Makes the pictures of shots that have neither a pack nor a special weapon, and tells how long
 * each lingers once its flight is over. `visualBranch` first gets the picture from `firstShot`,
 * whose makers in `FIRST_LOOK` may be absent, and then adds `firstHold` to delay and flight for
 * the shot's lifetime. The tongue's two times go into both its picture and its hold, so they have
 * to change together.
 */
import type { FlightPath } from '../../battle-base/flight';
import type { ShotRecord } from '../../battle-base/records';
import { driver, type Scene } from '../driver';
import { FIRST_LOOK } from '../first-look';
import type { ShotSource, ShotVisual } from './shot-actor';

/** Cannon 10 draws a stroke over the field instead of shooting. */
export const STROKE_CANNON = 10;
const TONGUE = { id: 6, holdMs: 250, retractMs: 100 } as const;
const BUBBLE_CANNON = 8;
const PLANE_CANNON = 15;
const STROKE_HOLD_MS = 300;

/** The shot of a first-generation cannon; nothing for one without art. */
export function firstShot(scene: Scene, shot: ShotRecord, { weaponId, seat }: ShotSource, flight: FlightPath) {
  const [first] = shot.flight;
  const last = shot.flight.at(-1);
  if (!first || !last) return undefined;
  const { recoveredProjectile, scratchProjectile } = FIRST_LOOK;
  if (weaponId === STROKE_CANNON) {
    const muzzle = scene.view.muzzleOrigin(seat);
    // Kept even when no stroke can be drawn; `battleStatus` hands it out as `scratch`.
    driver.scratchEvidence = { seat, muzzle, stroke: first, end: last };
    return scratchProjectile?.(first, last, muzzle);
  }
  const isTongue = weaponId === TONGUE.id;
  const visual: ShotVisual | undefined = recoveredProjectile?.(weaponId, first, flight.segments[0]?.angle ?? 0, {
    phase: shot.phase,
    flightMs: flight.duration,
    holdMs: isTongue ? TONGUE.holdMs : 0,
    retractMs: isTongue ? TONGUE.retractMs : 0,
    branchId: shot.id,
    flight,
  });
  return visual;
}

/** How long a first-generation shot stays after its flight. */
export function firstHold(shot: ShotRecord, { weaponId, mechanic }: ShotSource, { duration }: FlightPath): number {
  switch (weaponId) {
    case TONGUE.id:
      return TONGUE.holdMs + TONGUE.retractMs;
    case BUBBLE_CANNON:
      // Counts from the source's `at`, not from the landing: a delay of 200 and a flight of 1500
      // leave a hold of 4300, which makes 6000 in all. A longer flight gets 0, not a negative
      // hold.
      return Math.max(0, 6000 - shot.startDelayMs - duration);
    case PLANE_CANNON:
      return shot.phase === 'approach' ? (mechanic.arrivalDelayMs ?? 0) : 0;
    case STROKE_CANNON:
      return STROKE_HOLD_MS;
    default:
      return 0;
  }
}
