/*
 * Takes the client's messages and brings the page up to date with them. Replies about the bank,
 * exchanges and items go straight to their own handlers, which keep their own order. Anything else
 * is an envelope of the room: it is checked in full by its prepare function, then shown in one
 * renderer transaction, and only then does the room's revision move on.
 */
import { fail, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { assertNoSecrets, integer, member } from '../../../../src/vosk/bridge';
import type { VoskMember } from '../../../../src/vosk/records';
import { tellEvent } from '../events/tell-event';
import { syncSessions } from '../features/sessions';
import { clearSeat, showMember } from '../members/seats';
import type { AdapterParts } from '../parts';
import { isOfRoom } from '../scope';
import { prepareScene } from './scene';
import { prepareImpact, prepareLaunch } from './shot-envelopes';

const MOST_MEMBERS = 4;
const SHOWN_TRACES = 16;

/** Checks an envelope, and gives what shows it. */
type Prepare = (parts: AdapterParts, envelope: Fields, updates: readonly VoskMember[]) => () => void;

/**
 * The outer function runs before the transaction and may throw while nothing has been shown yet;
 * the function that it returns does the showing.
 */
const ENVELOPES: ReadonlyMap<unknown, Prepare> = new Map<unknown, Prepare>([
  ['vosk.authority.state', prepareScene],
  ['vosk.authority.launch', prepareLaunch],
  ['vosk.authority.impact', prepareImpact],
  [
    'vosk.authority.source',
    (parts, envelope, updates) => () => tellEvent(parts, (envelope.event ?? envelope) as Fields, updates),
  ],
  [
    'vosk.authority.error',
    ({ room, fire, actions }, { code }) =>
      () => {
        fire.release();
        actions.release();
        room.notice(String(code ?? 'AUTHORITY_REJECTED'));
      },
  ],
]);

/** Replies and news that have an order of their own. */
const REPLIES: ReadonlyMap<unknown, (parts: AdapterParts, message: Fields) => boolean> = new Map([
  ['vosk.authority.bank', ({ exchange }, message) => exchange.receive(message)],
  ['vosk.bridge.exchange', ({ exchange }, message) => exchange.receive(message)],
  ['vosk.bridge.exchange-error', ({ exchange }, message) => exchange.receive(message)],
  ['vosk.bridge.inventory', ({ inventory }, message) => inventory.receive(message)],
  ['vosk.bridge.inventory-error', ({ inventory }, message) => inventory.receive(message)],
]);

/** Takes a message of the client. False when it is out of date. */
export function receive(parts: AdapterParts, message: unknown): boolean {
  requireValue(!parts.room.isClosed, 'VOSK_CLOSED');
  // Done before the message is sorted, so that replies are checked as well as envelopes.
  assertNoSecrets(message);
  const fields = isRecord(message) ? message : {};
  const reply = REPLIES.get(fields.type);
  return reply ? reply(parts, fields) : applyEnvelope(parts, fields);
}

function applyEnvelope(parts: AdapterParts, envelope: Fields): boolean {
  const { room, members, actions } = parts;
  requireValue(isOfRoom(envelope, room), 'VOSK_AUTHORITY_SCOPE');
  const revision = integer(envelope.revision);
  // An equal revision is old too: at 7, both 6 and 7 return false, while 8 is taken, and so is 9,
  // as gaps are allowed.
  if (revision <= room.revision) return false;
  const { type, sessions, __voskReceivedAt } = envelope;
  room.receivedAt = (__voskReceivedAt as number | undefined) ?? room.now();
  const prepare = ENVELOPES.get(type) ?? fail('VOSK_UNSUPPORTED_EVENT');
  const updates = memberUpdates(envelope.members ?? []);
  const show = prepare(parts, envelope, updates);
  // Only a scene that carries members lists everybody. In other envelopes a missing member means
  // nothing, so nobody is taken to have left.
  const listsAll = type === 'vosk.authority.state' && envelope.members !== undefined;
  const departed = listsAll ? members.departed(updates) : [];
  const newcomers = members.newcomers(updates);

  try {
    room.renderer.transaction(() => {
      // Seats are cleared before they are filled, since one seat may be in both lists when it
      // changes hands. What the envelope shows comes last, when its players are seated.
      for (const seat of departed) clearSeat(parts, seat, revision);
      if (newcomers.length > 0) room.renderer.seats(newcomers);
      show();
    });
  } catch (error) {
    // The same error is thrown on, with its stack and code, and only gains the context.
    throw Object.assign(error as Error, { voskContext: contextOf(parts, envelope) });
  }
  if (sessions != null) room.renderer.transaction(() => syncSessions(parts, sessions, updates));
  for (const update of updates) showMember(parts, update);
  // Set after everything has been shown: had something thrown before, the same envelope could be
  // sent again. Waiting steps are flushed afterwards, so they go out against the new state.
  room.revision = revision;
  actions.flush();
  return true;
}

function memberUpdates(list: unknown): VoskMember[] {
  requireValue(Array.isArray(list) && list.length <= MOST_MEMBERS, 'VOSK_MEMBERS');
  const rows = list.map(member);
  // Two rows for one seat would leave it open which of them counts.
  requireValue(new Set(rows.map(({ seat }) => seat)).size === rows.length, 'VOSK_SEATS');
  return rows;
}

/** What an error report says of the envelope that it is about. */
function contextOf({ room, shots }: AdapterParts, { revision, type, event }: Fields): Fields {
  const { kind, bulletId, shotSeq } = (event ?? {}) as Fields;
  const trace = shots.trace.slice(-SHOWN_TRACES);
  return { revision, previousRevision: room.revision, type, kind, bulletId, shotSeq, trace };
}
