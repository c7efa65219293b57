/*
 * Puts together the full state envelope of a room from the shared rows, the shots and the features
 * in memory. It isn't a pure read: header advances the revision in memory, and scene also replaces
 * the set of shown fish. Build an envelope once, therefore, and in the order in which it is to go
 * out.
 */
import type { AuthorityFish } from '../../../../src/records/authority';
import { keelVoskProps } from '../../../../src/vosk/props';
import type { VoskEnvelopeHeader, VoskMember, VoskScene } from '../../../../src/vosk/records';
import { keelVoskRoomState } from '../../../../src/vosk/room-state';
import { shotKey } from '../../../../src/projection/shot-key';
import type { VoskMemory } from '../memory';
import type { VoskRoomState } from '../room-state';
import { listedFish } from './listed-fish';
import type { StateRows } from './state-rows';
import { sceneProjectile } from './projectile';

/** What every envelope begins with. Each takes the next revision. */
export function header(memory: VoskMemory, room: VoskRoomState, members: VoskMember[]): VoskEnvelopeHeader {
  const { sourceId } = memory;
  // Counted up before it is read, so a revision of 7 in memory makes this envelope 8.
  memory.revision += 1;
  return {
    protocol: 1,
    gameType: sourceId,
    gamePack: `vosk${sourceId}-v1`,
    roomId: room.roomId,
    epoch: room.epoch,
    revision: memory.revision,
    members,
  };
}

export interface SceneOptions {
  /** Fish that aren't in the room any more but still have a part in what comes next. */
  leaving?: readonly AuthorityFish[];
  /** Shots whose launch is still to be told. */
  without?: ReadonlySet<string>;
}

/** The whole room at the time of a state. */
export function scene(
  memory: VoskMemory,
  room: VoskRoomState,
  rows: StateRows,
  { leaving = [], without }: SceneOptions = {},
): VoskScene {
  const { sourceId, reveals, gateway } = memory;
  const { at } = room;
  const fields = keelVoskRoomState(sourceId, room);
  const start = header(memory, room, rows.membersAfter());
  // Shots are matched by session and sequence number together, as two players may use the same
  // number.
  const shots = without
    ? room.projectiles.filter(({ sessionId, shotSeq }) => !without.has(shotKey(sessionId, shotSeq)))
    : room.projectiles;
  // Leaving fish pass the same listing rules as the others. They go into a new array, because
  // rows.fish is shared with other envelopes.
  const fish = leaving.length > 0 ? [...rows.fish, ...listedFish(memory, room, leaving)] : rows.fish;
  // Replaces the former set, leaving fish included, so memory matches what this envelope shows.
  memory.shownFish = new Set(fish.map(({ id }) => id));
  // Without an own player in the room, the props of 38003 are worked out from an empty record.
  const own = room.players.find(({ sessionId }) => sessionId === gateway.scope?.sessionId);
  return {
    ...start,
    type: 'vosk.authority.state',
    fish,
    projectiles: memory.faults.spareEach(shots, (shot) => sceneProjectile(memory, room, shot)),
    sessions: rows.sessions,
    specialProjectiles: reveals.lightningFlights(at),
    ...fields,
    ...(sourceId === 38003 && {
      props: Object.fromEntries(keelVoskProps(own ?? {}).map(({ type, count }) => [type, count])),
    }),
    at,
  };
}
