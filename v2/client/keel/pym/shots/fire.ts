import { creditUnits } from '../../../../src/numeric/money';
import { isInteger, requireValue, type Fields } from '../../../../src/primitives';
import { pymWeapon } from '../../../../src/pym/weapons';
import type { PymMode } from '../../../../src/records/pym';
import type { FireReply } from '../../../../src/records/room-packet';
import { shotKey } from '../../../../src/projection/shot-key';
import type { ProjectionGateway } from '../../gateway/projection-port';
import { isDigits } from './launches';
import type { PymMemory } from '../memory';

/** The body of "room.fire". The authority judges the aim and the target; the rest is checked here. */
export interface PymFireCommand {
  seq: number;
  cannonId: string;
  /** Stake in money units. */
  power: number;
  aimX: number;
  aimY: number;
  pymMode?: PymMode;
  bulletType?: number;
  targetFishId?: string;
  targetGeneration?: number;
  pymViewportWidth?: number;
}

export const fireCommand = (body: Fields): PymFireCommand => body as unknown as PymFireCommand;

/** Equal texts mean the same shot, sent again. */
export const fireSignature = (shot: PymFireCommand): string =>
  JSON.stringify([
    shot.cannonId,
    shot.power,
    shot.aimX,
    shot.aimY,
    shot.pymMode ?? 'normal',
    shot.bulletType ?? 0,
    shot.targetFishId ?? null,
    shot.targetGeneration ?? null,
  ]);

/** Sends one shot; the authority's events know it by the gateway's number, the caller by his own. */
export async function fireShot(
  memory: PymMemory,
  gateway: ProjectionGateway,
  shot: PymFireCommand,
): Promise<FireReply> {
  const { cannonId, power, aimX, aimY, pymMode = 'normal', bulletType, targetFishId, targetGeneration } = shot;
  requireValue(cannonId === '1', 'CANNON_NOT_AVAILABLE');
  const known = bulletType === undefined || (isInteger(bulletType) && pymWeapon(memory.sourceId, bulletType));
  requireValue(known, 'PYM_UNKNOWN_BULLET');
  const owner = gateway.scope?.sessionId;
  const betUnits = creditUnits(power);
  const reply = await gateway.fire(
    {
      betUnits,
      aimX,
      aimY,
      pymMode,
      ...(bulletType && { weapon: bulletType }),
      ...(targetFishId && { targetFishId, targetGeneration }),
    },
    (seq) => rememberWidth(memory, shotKey(owner, seq), shot.pymViewportWidth),
  );
  const { seq, costUnits } = reply;
  if (owner && isInteger(seq, 1) && isDigits(costUnits)) {
    memory.wagers.set(shotKey(owner, seq), { baseBetUnits: betUnits, costUnits });
  }
  return { ...reply, seq: shot.seq, shotIntervalMs: reply.shotIntervalMs ?? memory.game.shotIntervalMs };
}

/** The launch may come before the reply, so the width has to be there first. */
function rememberWidth(memory: PymMemory, key: string, width: unknown): void {
  if (typeof width === 'number' && Number.isFinite(width)) memory.viewportWidths.set(key, width);
}
