/*
 * Works out, for one state of the room, the ordered list of messages that the game gets.
 * messagesOf first brings the memory and the second stage up to date, then tells seats, festival,
 * new events, lost beams and unannounced fish, and last the states of weapons and lasers. newsOf
 * picks the teller for each event that wasn't seen before. Everything hangs on projection.memory,
 * which is changed along the way, so a second call with the same state tells less than the first.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { beamSessions, laser5004States } from '../beams/state';
import { message } from '../../../../src/mirror-marl/messages';
import { epochOf, ownSession, type MarlProjection } from '../projection';
import type { MarlRoomEvent, MarlRoomState } from '../room-state';
import { roles } from '../rows';
import { marlOwnedTanabata } from '../tanabata/owned';
import { festivalProgress } from '../tanabata/progress';
import { beamPaid, beamTurned } from './beams';
import { eventKeyOf } from './event-key';
import { FEATURE_NEWS, LASER_NEWS, STAGE2_NEWS } from './features';
import type { Teller } from './news';
import { announce, ownFestivalNews, ROOM_NEWS } from './room';
import { launched, shotResult } from './shots';
import { untoldGames } from './untold';

/** What the game has to be told of a state: what is new among its events, then what its rows have changed. */
export function messagesOf(projection: MarlProjection, room: MarlRoomState): MirrorMarlMessage[] {
  const { weapons, stage2, memory, faults } = projection;
  const ticket = weapons.beginSnapshot(room);
  memory.knownFish.observe(room.fish);
  if (projection.ownedTanabata !== undefined) endFestivalTouches(projection, room);
  const epoch = epochOf(projection, room);
  stage2.refresh(room, epoch);
  // This pass runs before a message is made, so stage2 has heard of the shots when its states and
  // results are asked for below. It also runs before the seen filter: an event that is listed
  // again reaches stage2.shot again.
  faults.spareEach(room.events, (event) => {
    if (stage2.enabled && event.kind === 'marl-5009-shot') stage2.shot(event);
  });

  const messages = seatChanges(projection, room);
  // The festival that a room shares tells of its changes by events.
  if (projection.ownedTanabata !== undefined) messages.push(...festivalProgress(projection, room));
  messages.push(...stage2.states(room, epoch, ownSession(projection)));
  // An event whose key isn't accepted by seen gives undefined. Below, flat opens the lists by one
  // level and the filter drops these gaps, along with those that a teller left in its own list.
  const told = faults.spareEach(room.events, (event) =>
    memory.seen.take(eventKeyOf(event, stage2.enabled)) ? newsOf(projection, room, event) : undefined,
  );
  messages.push(...told.flat().filter((each) => each !== undefined));
  messages.push(...untoldGames(projection, room));
  // Those whose birth no event told, or told too early.
  messages.push(...announce(projection, room, room.fish));
  // Comes after the events because a launch may aim at a fish that has left with this very state,
  // and shownTarget needs to find its id among the announced.
  forgetGone(projection, room);

  weapons.finishSnapshot(ticket, room);
  messages.push(...weapons.states(room, beamSessions(projection)));
  messages.push(...stage2.presentations());
  messages.push(...laser5004States(projection, room));
  return messages;
}

const SHOT_NEWS: Readonly<Record<string, Teller>> = {
  'beam-state': beamTurned,
  beam: beamPaid,
  launch: launched,
};

function newsOf(projection: MarlProjection, room: MarlRoomState, event: MarlRoomEvent) {
  const { laser5004, stage2, ownedTanabata } = projection;
  const { kind, sessionId } = event;
  const tellRoom = ROOM_NEWS[kind];
  if (tellRoom) return tellRoom(projection, room, event);
  if (ownedTanabata !== undefined && event.mechanic === 'marl-tanabata-owned') {
    return ownFestivalNews(projection, room, event);
  }
  const player = room.players.find((candidate) => candidate.sessionId === sessionId);
  // An event of someone who is no longer in the room has no one to be shown with.
  if (!player) return [];
  // The first table that knows the kind wins. 'impact' and 'remove' stand in none and so end at
  // shotResult, as does a laser or second-stage kind while its feature is off.
  const tell =
    (laser5004.enabled ? LASER_NEWS[kind] : undefined) ??
    (stage2.enabled ? STAGE2_NEWS[kind] : undefined) ??
    FEATURE_NEWS[kind] ??
    SHOT_NEWS[kind] ??
    shotResult;
  return tell({ projection, room, event, player });
}

/** A touch on the festival fish holds while that very fish swims. */
function endFestivalTouches(projection: MarlProjection, room: MarlRoomState): void {
  const session = ownSession(projection);
  // With no session of his own the player has no festival fish here, and the loop below then drops
  // all touches.
  const own = session === undefined ? undefined : marlOwnedTanabata(projection.sourceId, room, session);
  const { ownedRequests } = projection.memory;
  for (const fishId of ownedRequests.keys()) {
    if (own?.phase !== 'active' || own.bossFishId !== fishId) ownedRequests.delete(fishId);
  }
}

/** One list of players for every seat that was taken or left. */
function seatChanges(projection: MarlProjection, room: MarlRoomState): MirrorMarlMessage[] {
  const { seats } = projection.memory;
  // A seat that passes straight from one user to another is taken once and not left. A user who
  // moves causes two lists, one for the new seat and one for the old.
  const taken = room.players.filter(({ seat, userId }) => seats.get(seat) !== userId);
  for (const { seat, userId } of taken) seats.set(seat, userId);
  const left = [...seats.keys()].filter((seat) => room.players.every((player) => player.seat !== seat));
  for (const seat of left) seats.delete(seat);
  return [...taken, ...left].map(() => message('players', { role: roles(projection, room) }));
}

function forgetGone({ memory }: MarlProjection, room: MarlRoomState): void {
  const { announced, shots, grants } = memory;
  // Built anew from the fish still present, so an id that goes and comes back is announced again.
  memory.announced = new Set(room.fish.map(({ id }) => id).filter((id) => announced.has(id)));
  const sessions = new Set(room.players.map(({ sessionId }) => sessionId));
  // The session is what stands before the last colon of the key; the session itself may hold
  // colons.
  for (const key of shots.keys()) if (!sessions.has(key.slice(0, key.lastIndexOf(':')))) shots.delete(key);
  for (const sessionId of grants.keys()) if (!sessions.has(sessionId)) grants.delete(sessionId);
}
