/// <reference types="vite/client" />
import { startStage } from '../../../../engine/index';
import { KeelCorvoAdapter } from '../../../client/keel/corvo';
import { FakeGateway } from '../../../client/keel/testing/FakeGateway';
import { fakePlayer, FakeRoom } from '../../../client/keel/testing/FakeRoom';
import { CORVO_SOURCE_ID } from '../../../src/mirror-corvo/geometry';
import { RUNNING_TIME } from '../../../src/mirror-corvo/source';
import { mirrorCorvoWorld } from '../../../src/mirror-corvo/world/contract';
import type { AuthorityFish } from '../../../src/records/authority';
import { useBuiltPackage } from '../../room/built-package';
import { frameCost } from '../../../../engine/testing/frame-cost';
import { Room } from '../../room/Room';
import { loadCorvoRoomArt } from '../art/CorvoRoomArt';
import { CorvoNativeRoom } from './CorvoNativeRoom';
import { roomOptions } from './testing/room-options';

/**
 * The glob isn't eager: it gives a loader for each path, and nothing is read until one is called.
 */
const FILES = import.meta.glob('/dist/assets/games/21008/**/*');

const FRAME_MS = 1000 / 60;
const FISH = 70;
const KINDS = 17;
const LIFE_MS = RUNNING_TIME * 1000;
const MOTION = { speed: 1, reverse: false, mirror: false, invert: false, zLayer: 0, rowOffset: 0 };
/** The authority tells its state every so many frames. All seats fire with every fourth, and each shot flies for a second. */
const NEWS_EVERY = 3;
/**
 * 12 frames, so that a flight of 60 frames is exactly five volleys long.
 */
const SHOTS_EVERY = 4 * NEWS_EVERY;
const FLIGHT_FRAMES = 60;

/** A room with all seats taken, full of fish, shots and coins. */
async function fullRoom() {
  useBuiltPackage(CORVO_SOURCE_ID, FILES);
  const stage = await startStage({ autoStart: false });
  const table = new FakeRoom();
  table.players = [0, 1, 2, 3].map((seat) => fakePlayer(seat));
  // The clock is the table's own, which news() moves by one frame at a time. What the room shows
  // then doesn't depend on how fast the machine is.
  performance.now = () => table.at;
  const keel = new FakeGateway(CORVO_SOURCE_ID, {}, table.scope);
  const projection = new KeelCorvoAdapter(keel);
  keel.room = table.next(0);
  const art = await loadCorvoRoomArt();
  const options = roomOptions(table, keel, projection, { root: stage.root });
  const room = new Room(options, (each) => new CorvoNativeRoom(each, art));
  await room.enter();

  const paths = mirrorCorvoWorld().paths.map(({ id }) => id);
  let born = 0;
  const swim = (age: number): AuthorityFish => {
    born += 1;
    const bornAt = table.at - age;
    // Steps of 7 put fish that are born one after the other on paths that lie apart in the list,
    // while their symbols run through 1 to 17.
    const pathId = paths[(born * 7) % paths.length]!;
    return table.addFish(1 + (born % KINDS), { bornAt, expiresAt: bornAt + LIFE_MS, pathId, motion: MOTION });
  };
  // The ages are spread evenly over a life: fish 0 is newborn and fish 35 of 70 is halfway. They
  // so expire one by one and not all in the same frame.
  for (let i = 0; i < FISH; i++) swim((LIFE_MS * i) / FISH);

  let frame = 0;
  let volley = 0;
  const [power] = keel.selected.powers;
  const wager = { power, basisPower: power, extraBetMode: 1 };
  const fire = () => {
    volley += 1;
    for (const { sessionId, seat } of table.players) {
      const shot = { sessionId, seat, balanceUnits: '900000', ...wager };
      const turn = volley + seat;
      // The angle changes with each volley and seat, but the sign of y belongs to the seat: seats
      // 0 and 1 fire towards positive y, 2 and 3 towards negative.
      const direction = { x: Math.cos(turn), y: Math.abs(Math.sin(turn)) * (seat < 2 ? 1 : -1) };
      table.happen('launch', { ...shot, shotSeq: volley, direction } as never);
      // Volley 6 is the first that has something to land, namely volley 1.
      const landed = volley - FLIGHT_FRAMES / SHOTS_EVERY;
      if (landed < 1) continue;
      // The length is read anew for each seat, since a capture just before may have shortened the
      // list.
      const fish = table.fish[(landed * 11 + seat) % table.fish.length]!;
      // In each volley that lands exactly one of the four seats captures its fish, as one of four
      // successive sums is divisible by 4.
      const captured = (landed + seat) % 4 === 0;
      const hit = { fishId: fish.id, symbolId: fish.symbolId, captured, reward: captured ? '50000' : '0' };
      table.happen('impact', { ...shot, shotSeq: landed, ...hit } as never);
      if (captured) table.removeFish(fish);
    }
  };
  return {
    stage,
    /** What the authority tells isn't part of a frame; the fish, shots and coins that it brings are. */
    news(): number {
      table.at += FRAME_MS;
      frame += 1;
      if (frame % NEWS_EVERY > 0) return table.at;
      table.fish = table.fish.filter(({ expiresAt }) => expiresAt > table.at);
      // Refilled before the volley, so that the shots always find a full pond to hit.
      while (table.fish.length < FISH) swim(0);
      if (frame % SHOTS_EVERY === 0) fire();
      // Both gateways get the same state, the one the projection is about to read.
      const state = (options.gateway.room = keel.room = table.next(0));
      const { at, scope } = table;
      // The clock goes ahead of the messages that are dated by it.
      room.receive({ event: 'source.clock', body: { at, paused: false }, scope });
      room.receive({ event: 'mirrorCorvo', body: { messages: projection.receive(state) }, scope });
      return at;
    },
  };
}

/** Fish and flames are meshes of their own. */
export async function measureCorvoRoom(): Promise<Record<string, { ratio: number; limit: number }>> {
  const { stage, news } = await fullRoom();
  const ratio = await frameCost(stage, news, { inQuads: true });
  // The ratio and its limit are only handed back here; comparing them is left to the caller.
  return { 'whole frame of a full room of 21008': { ratio, limit: 0.6 } };
}
