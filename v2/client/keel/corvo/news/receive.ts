/*
 * Turns one room state into an ordered list of messages and updates the projection's memory on the
 * way. Members come first, then won weapons, new events, lost shots and fish, and last the world
 * itself. The steps share that memory, so their order matters, and so does the order in which
 * states are passed in.
 */
import type { MirrorCorvoMessage } from '../../../../src/mirror-corvo/records';
import type { CorvoRoomState } from '../../../../src/mirror-corvo/room-state';
import { eventKey } from '../../../../src/projection/seen-events';
import { publicMessage, type CorvoProjection } from '../projection';
import { wonWeapons } from '../won-weapons';
import { world } from '../world';
import { lightningLifecycle } from './lightning';
import { memberNews } from './members';
import { shotEnd, shotLaunch } from './shots';
import { syncRows } from './sync';
import { lostShots, untoldCannons } from './untold';

/** What the game has to be told of a state: who came and went, what is new among its events, and the world as it is now. */
export function messagesOf(projection: CorvoProjection, room: CorvoRoomState): MirrorCorvoMessage[] {
  // Built before the memory is touched, though sent last: an error here leaves the memory as it
  // was.
  const field = world(room);
  const messages = memberNews(projection, room);
  const { faults, gateway, memory } = projection;
  // After a gap the others have come anew, and bring what they have won.
  const comesAnew = (sessionId?: string) => room.hasGap === true && sessionId !== gateway.scope?.sessionId;
  const { won, ends } = untoldCannons(projection, room);
  const armed = room.players.filter(({ sessionId }) => comesAnew(sessionId) || won.has(sessionId));
  if (armed.length > 0) messages.push(...wonWeapons(projection, room, armed));
  // This marks all the state's events as seen before the first is told, so one whose telling fails
  // isn't tried again with the next state.
  const events = room.events.filter((event) => memory.seen.take(eventKey(event)));
  // A player who comes anew is shown with what he holds now, so the end of an earlier cannon isn't
  // told for him.
  const untold = ends.filter(({ sessionId }) => !comesAnew(sessionId));
  messages.push(...faults.spareEach([...events, ...untold], (event) => newsOf(projection, room, event)).flat());
  messages.push(...lostShots(projection, room));
  forgetShots(projection, room);
  // Must follow the events: `newsOf` has by then forgotten the fish they tell of, and only those
  // with an untold fate can count as lost.
  messages.push(...lostFish(projection, room), field);
  return messages;
}

/** After a silence: fish that others have caught meanwhile. Else the game itself shows how each goes. */
function lostFish({ memory }: CorvoProjection, { fish, at, hasGap, isUnheard }: CorvoRoomState): MirrorCorvoMessage[] {
  const ids: string[] = [];
  if (hasGap || isUnheard) {
    const here = new Set(fish.map(({ id }) => id));
    // A fish whose time is up leaves by itself. One remembered until 5000 and absent from the
    // state is removed at 4000, but not named at 5000.
    for (const [id, expiresAt] of memory.fish) if (expiresAt > at && !here.has(id)) ids.push(id);
    memory.fish.clear();
  }
  for (const { id, expiresAt } of fish) memory.fish.set(id, expiresAt);
  return ids.length > 0 ? [publicMessage('V2_REMOVE', { ids })] : [];
}

function newsOf(
  projection: CorvoProjection,
  room: CorvoRoomState,
  event: CorvoRoomState['events'][number],
): MirrorCorvoMessage[] {
  const { kind, sessionId, fishId, special, removedFishIds = [] } = event;
  // One that swims on is in the state still.
  for (const id of [fishId, ...(special?.parts ?? []).map((part) => part.fishId)]) projection.memory.fish.delete(id!);
  const messages = removedFishIds.length > 0 ? [publicMessage('V2_REMOVE', { ids: removedFishIds })] : [];
  const player = room.players.find((candidate) => candidate.sessionId === sessionId);
  // Removed fish are told even when the event's player has left; everything further needs his
  // seat.
  if (!player) return messages;
  const news = { projection, room, event, player };
  switch (kind) {
    case 'corvo-lightning-grant':
    case 'corvo-lightning-launch':
      return [...messages, ...lightningLifecycle(news)];
    case 'launch':
      return [...messages, ...shotLaunch(news)];
    case 'impact':
    case 'remove': {
      // The shot's end is told before the sync of its impact, which needs the shot found here. A
      // plain removal has no sync.
      const { shot, told } = shotEnd(news);
      messages.push(...told);
      if (kind === 'impact') messages.push(publicMessage('EV_SG_SYNC', { entity: syncRows(news, shot) }));
      return messages;
    }
    default:
      return messages;
  }
}

/**
 * Drops the shots of sessions that are no longer in the room. The key is cut at its last colon, so
 * a session id with colons stays whole: "a:b:7" belongs to "a:b".
 */
function forgetShots({ memory: { shots } }: CorvoProjection, { players }: CorvoRoomState): void {
  const sessions = new Set(players.map(({ sessionId }) => sessionId));
  for (const key of shots.keys()) if (!sessions.has(key.slice(0, key.lastIndexOf(':')))) shots.delete(key);
}
