/*
 * Passes the open room's events on to its page and keeps `room.init` up to date with the bank and
 * the members. Events of another room or epoch are dropped, and those that come before the page
 * are kept for `enterVoskRoom` to deliver.
 */
import { isRecord } from '../../../src/primitives';
import { validateWdExchangeView, wdBankText } from '../../../src/vosk/bridge';
import type { VoskAuthorityEnvelope, VoskMember } from '../../../src/vosk/records';
import { state } from '../../main';
import { keepEarly, vosk, type VoskRoom } from './room';

/** Hands what happens in the room to its page, and keeps what the client itself needs of it. */
export function receiveVosk(body: unknown): void {
  const { route } = state;
  const envelope = body as VoskAuthorityEnvelope;
  const { roomId, epoch = route?.epoch } = envelope;
  if (roomId !== route?.roomId || epoch !== route.epoch) return;
  const { room } = vosk;
  if (!room) return keepEarly(envelope);
  room.host.receive({ ...envelope });
  const { type, wdExchange } = body as { type: unknown; wdExchange?: unknown };
  // The bank goes first: `keepMembers` writes the status text from the exchange in `room.init`.
  if (type === 'vosk.authority.bank') keepExchange(room, wdExchange);
  if (envelope.members) keepMembers(room, envelope.members);
}

/** A bank that is older than the known one changes nothing. */
export function keepExchange(room: VoskRoom, value: unknown): void {
  const known = room.init.wdExchange;
  if (!known || !isRecord(value)) return;
  const view = validateWdExchangeView(value);
  // With version 7 known, another 7 or an 8 replaces it and a 6 doesn't.
  if (view.bank.version >= known.bank.version) room.init = { ...room.init, wdExchange: view };
}

function keepMembers(room: VoskRoom, news: readonly VoskMember[]): void {
  // The last entry for a seat wins, so news replaces a known member, and seats that it doesn't
  // name stay.
  const bySeat = new Map([...room.init.members, ...news].map((member) => [member.seat, member]));
  room.init = { ...room.init, members: [...bySeat.values()] };
  const own = bySeat.get(room.init.ownSeat);
  if (!own || !state.semantic) return;
  const { wdExchange } = room.init;
  state.semantic.followSums(
    wdExchange
      ? `原版捕鱼房间 · 场分 ${own.balance} · 金币 ${wdBankText(wdExchange.bank)}`
      : `原版捕鱼房间 · 金币 ${own.balance}`,
  );
}
