/*
 * Turns room states into the packets of this family, with the room's memory carried from one state
 * to the next. Each state is first observed into a view, then its unseen events become framed news
 * in their order, and a snapshot closes the list. An entering presentation gets just the snapshot.
 * Launches leave stakes in the memory that later impacts and the snapshot rely on, so the order of
 * events matters.
 */
import { projectMirror7011OwnedPayment } from '../../../../src/mirror7011/owned-payment';
import type { Mirror7011BattleEvent, Mirror7011BattleSnapshot } from '../../../../src/mirror7011/records';
import { isInteger, requireValue } from '../../../../src/primitives';
import { eventKey } from '../../../../src/projection/seen-events';
import type { AuthorityProjectile, RoomScope } from '../../../../src/records/authority';
import type { RoomPacket } from '../../../../src/records/room-packet';
import { shotKey } from '../../../../src/projection/shot-key';
import { nextSerial, type M7011Memory } from '../memory';
import { playerOf, type M7011RoomEvent, type M7011RoomState } from '../room-state';
import { magazinesOf } from '../room/magazines';
import { observeProjectiles, projectileRecord } from '../room/projectiles';
import { fishRecord } from '../room/fish';
import { snapshotOf, type RoomView } from '../room/snapshot';
import { sourceStatesOf } from '../room/source-states';
import { hydrateSpecials } from '../specials/native-specials';
import { impactBody } from './impact';

export type M7011Packet = RoomPacket<Mirror7011BattleEvent | Mirror7011BattleSnapshot>;

/** What an event tells beside its frame. */
export type EventNews = Omit<Mirror7011BattleEvent, keyof EventFrame> & { kind?: 'special'; sessionId?: string };
type EventFrame = Pick<Mirror7011BattleEvent, 'schema' | 'eventId' | 'roomId' | 'epoch' | 'sourceId' | 'at' | 'kind'>;

export function viewOf(memory: M7011Memory, state: M7011RoomState): RoomView {
  const sourceStates = sourceStatesOf(memory, state);
  return { fish: memory.fish.observe(state.fish), sourceStates, magazines: magazinesOf(state, sourceStates) };
}

/** The whole room for a presentation that has just come in. */
export function entrySnapshot(memory: M7011Memory, state: M7011RoomState): Mirror7011BattleSnapshot {
  const view = viewOf(memory, state);
  hydrateSpecials(memory, state);
  observeProjectiles(memory, state.projectiles);
  return snapshotOf(memory, state, view);
}

/** Turns one state into packets: what is new among its events, then the room as a whole. */
export function packetsOf(memory: M7011Memory, state: M7011RoomState, scope: RoomScope | undefined): M7011Packet[] {
  // The view comes before the events because it brings the fish memory up to date, and hits are
  // looked up there.
  const view = viewOf(memory, state);
  const packets = memory.faults.spareEach(state.events, (event): M7011Packet | undefined => {
    // The key is taken before the news is built, so an event that is refused halfway isn't told
    // again with the next state.
    if (!memory.seen.take(eventKey(event))) return undefined;
    const frame = frameOf(memory, state, event);
    const news = newsOf(memory, state, event, frame, view);
    // News is spread over the frame and may replace its fields: a payment's kind becomes "special"
    // this way.
    return news && { event: 'mirror7011.event', body: { ...frame, ...news }, scope };
  });
  hydrateSpecials(memory, state);
  memory.specials.expire(Math.floor(state.at));
  observeProjectiles(memory, state.projectiles);
  // The snapshot is built last, so that it shows the stakes and bonus games which this state's
  // events have just put into the memory.
  packets.push({ event: 'snapshot', body: snapshotOf(memory, state, view), scope });
  return packets;
}

function frameOf(memory: M7011Memory, { roomId, epoch, at }: M7011RoomState, event: M7011RoomEvent): EventFrame {
  return {
    schema: 'mirror7011-event-v1',
    eventId: `source_${nextSerial(memory)}`,
    roomId,
    epoch,
    sourceId: 7011,
    at: Math.floor(event.at ?? at),
    kind: event.kind,
  };
}

function newsOf(
  memory: M7011Memory,
  state: M7011RoomState,
  event: M7011RoomEvent,
  { at }: EventFrame,
  view: RoomView,
): EventNews | undefined {
  switch (event.kind) {
    case 'spawn':
      return { fish: (event.fish ?? []).map((row) => fishRecord(memory.fish.remember(row), row)) };
    case 'launch':
      return launchNews(memory, event);
    case 'm7011-owned-paid':
      return paymentNews(state, event, view);
    case 'impact':
    case 'remove':
      return impactBody(memory, state, event, at, view);
    default:
      return undefined;
  }
}

function launchNews(memory: M7011Memory, event: M7011RoomEvent): EventNews | undefined {
  const { sessionId, shotSeq, seat, power } = event;
  // The stake is kept before the seat is looked at, since the impact of a player without a seat
  // still shows it. A power that isn't a whole number of at least 1 leaves the memory as it was.
  if (isInteger(power, 1)) {
    // Who has fired last is forgotten last.
    memory.loadouts.delete(sessionId!);
    memory.loadouts.set(sessionId!, power);
    memory.shotPowers.set(shotKey(sessionId, shotSeq), power);
  }
  // Somebody else has his seat by now, and no cannon of his is there to be shown.
  if (seat === undefined) return undefined;
  return { sessionId, shotSeq, seat, projectile: projectileRecord(event as AuthorityProjectile) };
}

function paymentNews(state: M7011RoomState, event: M7011RoomEvent, { magazines }: RoomView): EventNews {
  const { removedProjectileIds: ids, sessionId } = event;
  // An empty list passes, but a missing one or an empty id is refused. Duplicates are allowed and
  // fall together in the Set below.
  const areIds = Array.isArray(ids) && ids.every((id) => typeof id === 'string' && id !== '');
  requireValue(areIds, 'KEEL_7011_OWNED_CLOSE');
  // The payer may have left the table by now; the payment is then told without a seat.
  const owner = playerOf(state, sessionId);
  return {
    kind: 'special',
    ...(owner && { seat: owner.seat }),
    ownedPayment: projectMirror7011OwnedPayment(event),
    removedProjectileIds: [...new Set<string>(ids)],
    magazines,
  };
}
