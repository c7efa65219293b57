/*
 * Turns a battle snapshot into the message that the room's page understands, and hands snapshots
 * and events to the page while a room is open. An arriving snapshot is first checked and
 * translated, then kept in the shared `mirror7011` and `state`, then sent to the page, and last
 * its credit is written into the semantic text. Entering a room uses the same translation and the
 * same keeping for its first snapshot.
 */
import { publicEvent, publicPlayers, publicSnapshot } from '../../../src/mirror7011';
import type { Mirror7011BattleEvent, Mirror7011BattleSnapshot } from '../../../src/mirror7011/records';
import { AMOUNT_SCALE, moneyText } from '../../../src/numeric/money';
import { fail, isInteger, requireValue } from '../../../src/primitives';
import type { UnitText } from '../../../src/records/authority';
import { gameName } from '../../hosts/game-name';
import { sameState } from '../../keel/scope';
import { state } from '../../main';
import { mirror7011 } from './room';

/** The whole battle as the page is told of it. */
export function mirrorEnvelope({ room, mirror7011: battle }: Mirror7011BattleSnapshot) {
  const { route, me } = state;
  requireValue(battle && sameState(room, route), 'MIRROR7011_SNAPSHOT_SCOPE');
  const own = room.members.find(({ userId }) => userId === me) ?? fail('MIRROR7011_SEAT_MISSING');
  const walletCredit = creditOf(own.balance);
  const players = publicPlayers(room.members);
  return { type: 'mirror7011.room.snapshot', snapshot: publicSnapshot(battle), players, walletCredit };
}

function creditOf(balance: UnitText): number {
  const credit = Number(balance);
  // The page counts in plain numbers: '1000000' becomes 1000000, while '12.5' gives 12.5 and is
  // refused.
  return isInteger(credit) ? credit : fail('MIRROR7011_BALANCE_RANGE');
}

export function keepSnapshot(snapshot: Mirror7011BattleSnapshot): void {
  const { room } = snapshot;
  mirror7011.snapshot = snapshot;
  // Members are copied one by one, so a field changed in `state.room` leaves the kept snapshot as
  // it was.
  state.room = { ...room, members: room.members.map((member) => ({ ...member })) };
}

/** Hands what happens in the room to its page. */
export function receiveMirror(event: string, body: unknown): void {
  const { room } = mirror7011;
  if (!room || !state.route) return;
  if (event === 'snapshot') {
    const snapshot = body as Mirror7011BattleSnapshot;
    // Made before anything is kept: a snapshot of another room throws here and leaves the shared
    // state alone.
    const envelope = mirrorEnvelope(snapshot);
    keepSnapshot(snapshot);
    room.host.receive(envelope);
    tellCredit(envelope.walletCredit);
  } else if (event === 'mirror7011.event') {
    mirror7011.events += 1;
    room.host.receive({ type: 'mirror7011.room.event', event: publicEvent(body as Mirror7011BattleEvent) });
  }
}

function tellCredit(credit: number): void {
  if (!state.semantic) return;
  const coins = moneyText(credit, state.currentType?.keel ? AMOUNT_SCALE : 1000);
  state.semantic.followSums(`${gameName(7011)} · 金币 ${coins}`);
}
