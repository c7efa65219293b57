import type { Mirror7011Projectile } from '../../../../src/mirror7011/records';
import { FREE_SHOT, NORMAL_SHOT } from '../../../../src/mirror7011/weapons';
import { headingOf } from '../../../../src/mirror7011/world/route';
import { MIRROR7011_AIM_HEIGHT } from '../../../../src/mirror7011/world/sea';
import { isInteger } from '../../../../src/primitives';
import type { AuthorityProjectile } from '../../../../src/records/authority';
import { shotKey } from '../../../../src/projection/shot-key';
import type { M7011Memory } from '../memory';

/** The record of a projectile row, or of the launch event that tells of the same shot. */
export function projectileRecord(shot: AuthorityProjectile): Mirror7011Projectile & { sessionId: string } {
  const { sessionId, shotSeq, nativeWeaponType } = shot;
  const { position, direction, speed, power, seat } = shot as Required<AuthorityProjectile>;
  return {
    id: (shot.id ?? shot.projectileId)!,
    sessionId,
    shotSeq,
    seat,
    bornAt: Math.floor((shot.bornAt ?? shot.at)!),
    position: { x: position.x, y: shot.heightY ?? MIRROR7011_AIM_HEIGHT, z: position.y },
    direction: { x: direction.x, z: direction.y },
    rotationY: headingOf(direction.x, direction.y),
    speed,
    power,
    bulletType: shot.free ? nativeWeaponType || FREE_SHOT : (nativeWeaponType ?? NORMAL_SHOT),
  };
}

/** Notes what the shots in flight have staked: a player who comes in late has missed their launches. */
export function observeProjectiles(memory: M7011Memory, projectiles: readonly AuthorityProjectile[]): void {
  for (const { sessionId, shotSeq, power } of projectiles) {
    if (!isInteger(power, 1)) continue;
    memory.shotPowers.set(shotKey(sessionId, shotSeq), power);
    if (!memory.loadouts.has(sessionId)) memory.loadouts.set(sessionId, power);
  }
}
