import { Decoder } from '@msgpack/msgpack';
import { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { decodeFrame, encodeFrame } from '../../v2/keel-client/wire-v4';
import { SOURCES } from '../../v2/src/primitives/sources';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { CrowdedRoom } from './crowded-room';
import { ScriptedClient } from './scripted-client';

const STATES = 12;
const ROUNDS = 120;

type Figures = Record<string, { ratio: number; limit: number }>;

/**
 * How many times as long the second work takes as the first. They take turns, and the best round of each counts: the
 * machine does other things too.
 */
async function compare(first: () => void, prepare: () => Promise<() => void>): Promise<number> {
  const best = [Infinity, Infinity];
  for (let round = 0; round < ROUNDS; round++) {
    const works = [first, await prepare()];
    for (const [index, work] of works.entries()) {
      const start = performance.now();
      work();
      best[index] = Math.min(best[index]!, performance.now() - start);
    }
  }
  return best[1]! / best[0]!;
}

/** From a socket's bytes to the installed state and its delivery, against the decoder alone. */
export async function measureIntake(): Promise<Figures> {
  const room = new CrowdedRoom(7001);
  const packets = Array.from({ length: STATES }, (_, index) => {
    const message = { event: 'room', body: room.next() };
    return encodeFrame({ seq: FIRST_STATE + index, messages: [message] }).slice();
  });
  const decoder = new Decoder();
  const decode = () => packets.forEach((bytes) => decoder.decode(bytes));
  const ratio = await compare(decode, async () => {
    const take = await enterRoom(room);
    return () => packets.forEach(take);
  });
  return { 'a room state from bytes to delivery / decoding': { ratio, limit: 1.5 } };
}

/** The replies to "auth", "enter" and "snapshot" come before. */
const FIRST_STATE = 4;

/** Takes messages without the family's part: the state is handed on as it is. */
async function enterRoom(room: CrowdedRoom): Promise<(bytes: Uint8Array) => void> {
  const receive = (state: AuthorityRoomState) => [{ event: 'state', body: state }];
  const client = new ScriptedClient(room, async () => () => ({ methods: {}, receive }));
  const { connection, gateway, authority } = client;
  await connection.open();
  await gateway.request('room.enter', room.gateway.selected);
  authority.socket.send = () => {};
  return (bytes) => {
    client.take(bytes);
    if (client.delivered !== gateway.room) throw new Error('The state was not delivered.');
  };
}

/** What each game's projection makes of a state, against reading the state's bytes. */
export async function measureProjections(): Promise<Figures> {
  const figures: Figures = {};
  for (const sourceId of Object.values(SOURCES)) {
    const { gateway, states } = crowdedStates(sourceId);
    const [first, ...others] = states.map(decodeFrame) as AuthorityRoomState[];
    // What came before the entry isn't told.
    const entry = { ...first!, events: [] };
    const project = await fetchProjection(sourceId);
    const decode = () => states.slice(1).forEach((bytes) => decodeFrame(bytes));
    const ratio = await compare(decode, async () => {
      gateway.room = entry;
      const family = project(gateway, () => {});
      family.admission?.(entry);
      family.receive(entry, entry);
      return () => {
        for (const state of others) {
          gateway.room = state;
          family.receive(state, state);
        }
      };
    });
    figures[`projection of ${sourceId} / decoding`] = { ratio, limit: 1 };
  }
  return figures;
}

function crowdedStates(sourceId: number) {
  const room = new CrowdedRoom(sourceId);
  return { gateway: room.gateway, states: Array.from({ length: STATES }, () => encodeFrame(room.next()).slice()) };
}
