/*
 * Sends a room's shot to the authority after checking its cannon and weapon, so a refused shot
 * never reaches the gateway. The stake goes out as betUnits, and the reply comes back under the
 * room's own seq.
 */
import { creditUnits } from '../../../src/numeric/money';
import { requireValue } from '../../../src/primitives';
import type { RoomCommand } from '../../../src/records/commands/room';
import type { FireReply } from '../../../src/records/room-packet';
import type { ProjectionGateway } from '../gateway/projection-port';
import { authorityShot } from '../gateway/shot-request';
import type { M7011Memory } from './memory';
import { canFire } from './rules';

/** The authority judges the aim, the bet and the target; the rest is checked here. */
export async function fireShot(
  { game, ruleVersion }: M7011Memory,
  gateway: ProjectionGateway,
  command: RoomCommand<'room.fire'>,
): Promise<FireReply> {
  const { seq, cannonId, power, bulletType = 0 } = command;
  requireValue(cannonId === '1', 'CANNON_NOT_AVAILABLE');
  requireValue(canFire(bulletType, ruleVersion), 'PYM_UNKNOWN_BULLET');
  const reply = await gateway.fire({
    ...authorityShot(command),
    betUnits: creditUnits(power),
    ...(bulletType !== 0 && { weapon: bulletType }),
  });
  // An interval of 166.6 becomes 167; without one in the reply, the game's own is used.
  return { ...reply, seq, shotIntervalMs: Math.round(reply.shotIntervalMs ?? game.shotIntervalMs) };
}
