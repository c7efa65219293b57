/*
 * Sends a shot to the authority and keeps what later events need: the viewport width for the
 * launch and the wager for the payout. Both are stored under the session and the gateway's own
 * shot number, because events name the shot by that. The caller gets his own number back. The
 * checks on cannon and bullet come first, so a refused shot is never sent.
 */
import { creditUnits } from '../../../../src/numeric/money';
import { isInteger, requireValue } from '../../../../src/primitives';
import { pymWeapon } from '../../../../src/pym/weapons';
import type { RoomCommand } from '../../../../src/records/commands/room';
import type { FireReply } from '../../../../src/records/room-packet';
import { shotKey } from '../../../../src/projection/shot-key';
import type { ProjectionGateway } from '../../gateway/projection-port';
import { authorityShot } from '../../gateway/shot-request';
import { isDigits } from './launches';
import type { PymMemory } from '../memory';

/** Sends one shot; the authority's events know it by the gateway's number, the caller by his own. */
export async function fireShot(
  memory: PymMemory,
  gateway: ProjectionGateway,
  command: RoomCommand<'room.fire'>,
): Promise<FireReply> {
  const { cannonId, power, bulletType, pymViewportWidth } = command;
  requireValue(cannonId === '1', 'CANNON_NOT_AVAILABLE');
  const known = bulletType === undefined || pymWeapon(memory.sourceId, bulletType);
  requireValue(known, 'PYM_UNKNOWN_BULLET');
  const owner = gateway.scope?.sessionId;
  const betUnits = creditUnits(power);
  const reply = await gateway.fire(
    { pymMode: 'normal', ...authorityShot(command), betUnits, ...(bulletType && { weapon: bulletType }) },
    (seq) => rememberWidth(memory, shotKey(owner, seq), pymViewportWidth),
  );
  const { seq, costUnits } = reply;
  // A wager is noted just when the session is known and the reply has a whole number from 1 and a
  // cost in digits. Otherwise the shot still succeeds, but its payout will lack the cost.
  if (owner && isInteger(seq, 1) && isDigits(costUnits)) {
    memory.wagers.set(shotKey(owner, seq), { baseBetUnits: betUnits, costUnits });
  }
  // `seq` stands after the spread, so the caller's number replaces the gateway's.
  return { ...reply, seq: command.seq, shotIntervalMs: reply.shotIntervalMs ?? memory.game.shotIntervalMs };
}

/** The launch may come before the reply, so the width has to be there first. */
function rememberWidth(memory: PymMemory, key: string, width: number | undefined): void {
  if (width !== undefined) memory.viewportWidths.set(key, width);
}
