/*
 * Checks a shot's row as the authority tells it and turns it into the push that shows the launch.
 * `projectilePose` adds the id and the target under the names that `shotPush` then reads, so a row
 * has to pass through it first. A row that breaks a rule throws a code and yields no pose.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import { pelkoPathToMouse } from '../../../../src/vosk/bridge/pelko-mouse';
import type { FishIdentity } from '../../../../src/vosk/page/fish-key';
import type { FishId } from '../../hosted/fish';
import type { PelkoPush } from '../../renderer/PelkoDriver';
import type { ProjectilePose } from '../../syncs/shots/projectile-pose';
import { balanceOf, type Envelope } from '../envelopes/envelope';
import type { PelkoRoom } from '../PelkoRoom';
import { identity, integer, levelOf, number, point, seatOf } from '../values';

/** What the game knows a shot by. */
export function projectileId({ bulletId, shotSeq, sessionId }: Fields): FishId {
  // Shot 7 of session 'a' becomes 'a:7', so equal numbers of two sessions stay apart.
  const id = identity(bulletId ?? shotSeq);
  return sessionId === undefined ? id : `${sessionId as string}:${id}`;
}

/** Reads a shot. `isKnownFish` tells whether a fish has ever been there. */
export function projectilePose(row: Fields, isKnownFish: (fish: FishIdentity) => boolean): ProjectilePose {
  const { targetFishId, targetGeneration, lockMode, position, direction, speed } = row;
  const nativeId = projectileId(row);
  seatOf(row);
  levelOf(row);
  requireValue(lockMode === undefined || lockMode === 'none' || lockMode === 'pelko-homing', 'PELKO_LOCK_MODE');
  const isHoming = lockMode === 'pelko-homing';
  const hasTarget = targetFishId !== undefined;
  requireValue(hasTarget || !isHoming, 'PELKO_LOCK_TARGET_REQUIRED');
  if (hasTarget) {
    const target = { id: identity(targetFishId) as string, generation: integer(targetGeneration, 1) };
    // With the check above, a target and homing come together or not at all.
    requireValue(isHoming, 'PELKO_LOCK_MODE');
    requireValue(isKnownFish(target), 'PELKO_LOCK_GENERATION');
  }
  if (position !== undefined) point(position);
  if (direction !== undefined) {
    const { x, y } = point(direction, 1);
    // Rounding is forgiven, other lengths aren't: (0.6, 0.8) has length 1 and passes, (0.6, 0.6)
    // has about 0.85 and throws.
    requireValue(Math.abs(Math.hypot(x, y) - 1) <= 0.001, 'PELKO_PROJECTILE_DIRECTION');
  }
  if (speed !== undefined) number(speed, 0.01, 20_000);
  // The game gets the target's id without its generation, and -1 for none.
  return { ...(row as unknown as ProjectilePose), nativeId, nativeTarget: hasTarget ? (targetFishId as FishId) : -1 };
}

/** Has the game show the launch. */
export function shotPush(room: PelkoRoom, pose: ProjectilePose, envelope: Envelope): PelkoPush {
  const { driver, ownSeat, status } = room;
  const { seat, weaponLevel, at, nativeId, nativeTarget, free } = pose;
  const aim = point(pose.aim);
  const { x, y } = driver.toMouse?.(aim) ?? pelkoPathToMouse(aim, ownSeat);
  // Rage until 5000 covers a shot at 4999 but not one at 5000; a seat without an entry counts as
  // 0.
  const isRaging = (envelope.rage.get(seat) ?? 0) > at;
  return {
    opcode: 14,
    payload: {
      s: seat,
      p: balanceOf(envelope, seat),
      id: nativeId,
      w: weaponLevel,
      l: nativeTarget,
      si: { x, y, a: `0_${weaponLevel}_0_0`, p: 0, c: isRaging, d: false, f: free, r: status.code },
    },
  };
}
