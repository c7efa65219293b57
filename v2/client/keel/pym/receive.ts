import { isRecord, requireValue } from '../../../src/primitives';
import { eventKey } from '../../../src/projection/seen-events';
import type { AuthorityPlayer, RoomScope } from '../../../src/records/authority';
import type { PymRoomPacket, PymTideWarning } from '../../../src/records/pym';
import type { PymSourcePresentation } from '../../../src/records/pym-bonus';
import { shotKey } from '../../../src/projection/shot-key';
import { validateKeelPymPresentation } from './bonus/feature-check';
import { fishRecord } from './fish';
import { grantCloseOf } from './shots/grant-close';
import { impactOf, releaseOf } from './shots/impacts';
import { launchOf } from './shots/launches';
import type { PymMemory } from './memory';
import type { PymRoomEvent, PymRoomState } from './room-state';
import { posesOf, synchronizeBonuses } from './snapshot';
import { runningTide } from './world';

const SHOWN_MS = 60_000;

type WithoutScope<Packet> = Packet extends unknown ? Omit<Packet, 'scope'> : never;
/** A packet before it knows whom it goes to. */
type News = WithoutScope<PymRoomPacket>;

/** Turns one state into packets: what is new among its events, then where everything is. What comes too late is skipped. */
export function packetsOf(memory: PymMemory, state: PymRoomState, scope: RoomScope | undefined): PymRoomPacket[] {
  const news: News[] = [];
  const tide = runningTide(memory.sourceId, state);
  if (tide && memory.seen.take(tide.id)) news.push({ event: 'world', body: tide });
  const known = memory.fish.observe(state.fish);
  const spawned = spawnOf(memory, state, tide);
  if (spawned) news.push(spawned);
  const told = memory.faults.spareEach(state.events as PymRoomEvent[], (event) =>
    memory.seen.take(eventKey(event)) ? newsOf(memory, state, event) : undefined,
  );
  news.push(...told);
  // Games of the player's that no event has told of. The authority goes on with no later one before he has ended them.
  const untold = synchronizeBonuses(memory, state).filter(({ sessionId }) => sessionId === scope?.sessionId);
  news.push(...untold.map((body): News => ({ event: 'feature', body })));
  dropAbandoned(memory, state, scope);
  news.push({ event: 'poses', body: posesOf(memory, state, known, tide) });
  return news.map(({ event, body }) => ({ event, body, scope }) as PymRoomPacket);
}

/** Nobody steps the bonuses of other players here: they are kept for as long as somebody may still be shown them. */
function dropAbandoned({ bonuses }: PymMemory, { players, at: now }: PymRoomState, scope: RoomScope | undefined): void {
  const present = new Set(players.map(({ sessionId }) => sessionId));
  bonuses.drop(
    ({ sessionId, at }) => !present.has(sessionId) || (sessionId !== scope?.sessionId && at < now - SHOWN_MS),
  );
}

/** The fish that new events brought, in one packet ahead of all shots at them. */
function spawnOf(memory: PymMemory, state: PymRoomState, tide?: PymTideWarning): News | undefined {
  const { roomId, epoch, at } = state;
  const spawns = state.events.filter((event) => event.kind === 'spawn' && !memory.seen.has(eventKey(event)));
  const rows = spawns.flatMap((event) => event.fish ?? []);
  if (rows.length === 0) return undefined;
  const fish = rows.map((row) => fishRecord(memory.sourceId, memory.fish.remember(row), at, tide));
  return { event: 'source.spawn', body: { roomId, epoch, at, fish } };
}

function newsOf(memory: PymMemory, state: PymRoomState, event: PymRoomEvent): News | undefined {
  const player = state.players.find(({ sessionId }) => sessionId === event.sessionId);
  if (!player && event.kind !== 'pym-grant-closed' && !isFarewell(event)) return undefined;
  const presentation = presentationOf(memory, state, event);
  switch (event.kind) {
    case 'pym-view':
      return viewNews(memory, state, event);
    case 'pym-feature':
      return featureNews(memory, state, event, presentation);
    case 'pym-grant-closed': {
      const body = grantCloseOf(memory, state, event);
      return body && { event: 'impact', body };
    }
    default:
      return player && shotNews(memory, state, event, player, presentation);
  }
}

/** What a player had open when he left is closed for him. Nothing else of somebody who has gone is news. */
function isFarewell({ pymViewState: view, pymPresentation }: PymRoomEvent): boolean {
  const feature = isRecord(pymPresentation) ? pymPresentation.feature : undefined;
  return (
    (isRecord(view) && view.automaticSelectionReason === 'departure') ||
    (isRecord(feature) && feature.automaticDeparture === true)
  );
}

function presentationOf(
  { sourceId }: PymMemory,
  state: PymRoomState,
  { pymPresentation, sessionId }: PymRoomEvent,
): PymSourcePresentation | undefined {
  if (pymPresentation == null) return undefined;
  const presentation = validateKeelPymPresentation(pymPresentation, sourceId, state);
  requireValue(presentation.feature.ownerSessionId === sessionId, 'KEEL_PYM_FEATURE_IDENTITY');
  return presentation;
}

function viewNews(memory: PymMemory, state: PymRoomState, event: PymRoomEvent): News | undefined {
  const { pymViewState, sessionId } = event;
  const view = memory.views.accept(pymViewState, memory.sourceId, state, { sessionId });
  return view && { event: 'feature', body: view };
}

function featureNews(
  { features, sourceId }: PymMemory,
  state: PymRoomState,
  { at }: PymRoomEvent,
  presentation: PymSourcePresentation | undefined,
): News | undefined {
  requireValue(presentation, 'KEEL_PYM_FEATURE_INVALID');
  const pymPresentation = features.accept(presentation, sourceId, state);
  const { roomId, epoch } = state;
  return pymPresentation && { event: 'source.pymFeature', body: { roomId, epoch, at, pymPresentation } };
}

/** Hits count only while their shot is in flight. */
function shotNews(
  memory: PymMemory,
  state: PymRoomState,
  event: PymRoomEvent,
  player: AuthorityPlayer,
  presentation: PymSourcePresentation | undefined,
): News | undefined {
  if (presentation) memory.features.accept(presentation, memory.sourceId, state);
  switch (event.kind) {
    case 'launch':
      return { event: 'launch', body: launchOf(memory, state, event, player) };
    case 'pym-wink-release': {
      const body = releaseOf(memory, state, event, player);
      return body && { event: 'impact', body };
    }
    case 'impact':
    case 'remove':
    case 'beam': {
      const shot = memory.shots.get(shotKey(event.sessionId, event.shotSeq));
      return shot && { event: 'impact', body: impactOf({ memory, state, event, player, shot, presentation }) };
    }
    default:
      return undefined;
  }
}
