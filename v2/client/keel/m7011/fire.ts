import type { Mirror7011Shot } from '../../../src/mirror7011/Mirror7011FireIntents';
import { creditUnits } from '../../../src/numeric/money';
import { requireValue } from '../../../src/primitives';
import type { FireReply } from '../../../src/records/room-packet';
import type { ProjectionGateway } from '../gateway/projection-port';
import type { M7011Memory } from './memory';
import { canFire } from './rules';

/** The body of "room.fire". The authority judges the aim, the bet and the target; the rest is checked here. */
export interface M7011FireCommand extends Mirror7011Shot {
  seq: number;
  cannonId: string;
}

/** Equal texts mean the same shot, sent again. */
export const fireSignature = (shot: M7011FireCommand): string =>
  JSON.stringify([
    shot.cannonId,
    shot.power,
    shot.aimX,
    shot.aimY,
    shot.bulletType ?? 0,
    shot.targetFishId ?? null,
    shot.targetGeneration ?? null,
  ]);

export async function fireShot(
  { game, ruleVersion }: M7011Memory,
  gateway: ProjectionGateway,
  shot: M7011FireCommand,
): Promise<FireReply> {
  const { seq, cannonId, power, aimX, aimY, bulletType = 0, targetFishId, targetGeneration } = shot;
  requireValue(cannonId === '1', 'CANNON_NOT_AVAILABLE');
  requireValue(canFire(bulletType, ruleVersion), 'PYM_UNKNOWN_BULLET');
  const reply = await gateway.fire({
    betUnits: creditUnits(power),
    aimX,
    aimY,
    ...(bulletType !== 0 && { weapon: bulletType }),
    ...(targetFishId && { targetFishId, targetGeneration }),
  });
  return { ...reply, seq, shotIntervalMs: Math.round(reply.shotIntervalMs ?? game.shotIntervalMs) };
}
