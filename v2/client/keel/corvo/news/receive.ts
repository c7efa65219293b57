import type { MirrorCorvoMessage } from '../../../../src/mirror-corvo/records';
import type { CorvoRoomState } from '../../../../src/mirror-corvo/room-state';
import { eventKey } from '../../../../src/projection/seen-events';
import { publicMessage, type CorvoProjection } from '../projection';
import { world } from '../world';
import { lightningLifecycle } from './lightning';
import { memberNews } from './members';
import { shotEnd, shotLaunch } from './shots';
import { syncRows } from './sync';

/** What the game has to be told of a state: who came and went, what is new among its events, and the world as it is now. */
export function messagesOf(projection: CorvoProjection, room: CorvoRoomState): MirrorCorvoMessage[] {
  const field = world(room);
  const messages = memberNews(projection, room);
  const { seen } = projection.memory;
  const told = projection.faults.spareEach(room.events, (event) =>
    seen.take(eventKey(event)) ? newsOf(projection, room, event) : undefined,
  );
  messages.push(...told.flat());
  forgetShots(projection, room);
  messages.push(field);
  return messages;
}

function newsOf(
  projection: CorvoProjection,
  room: CorvoRoomState,
  event: CorvoRoomState['events'][number],
): MirrorCorvoMessage[] {
  const { kind, sessionId, removedFishIds = [] } = event;
  const messages = removedFishIds.length > 0 ? [publicMessage('V2_REMOVE', { ids: removedFishIds })] : [];
  const player = room.players.find((candidate) => candidate.sessionId === sessionId);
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
      const { shot, told } = shotEnd(news);
      messages.push(...told);
      if (kind === 'impact') messages.push(publicMessage('EV_SG_SYNC', { entity: syncRows(news, shot) }));
      return messages;
    }
    default:
      return messages;
  }
}

function forgetShots({ memory: { shots } }: CorvoProjection, { players }: CorvoRoomState): void {
  const sessions = new Set(players.map(({ sessionId }) => sessionId));
  for (const key of shots.keys()) if (!sessions.has(key.slice(0, key.lastIndexOf(':')))) shots.delete(key);
}
