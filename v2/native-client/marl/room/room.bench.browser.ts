/// <reference types="vite/client" />
import { startStage } from '../../../../engine/index';
import { fakePlayer } from '../../../client/keel/testing/FakeRoom';
import { MarlTable } from '../../../client/keel/marl/testing/MarlTable';
import { marlWorld } from '../../../src/mirror-marl/world/contract';
import { useBuiltPackage } from '../../room/built-package';
import { frameCost } from '../../../../engine/testing/frame-cost';
import { Room } from '../../room/Room';
import { MarlVexaArt } from '../art/MarlVexaArt';
import { MarlNativeBattle } from './MarlNativeBattle';
import { roomOptions } from './testing/room-options';

/**
 * All seats, fish and shots below belong to this one game, whose built assets the glob on the next
 * line lists.
 */
const GAME = 5009;
const FILES = import.meta.glob('/dist/assets/games/5009/**/*');

const FRAME_MS = 1000 / 60;
const FISH = 80;
const KINDS = 25;
const SHOTS = 24;
/**
 * Eighty fish living 20 seconds each means about four expire a second, besides those that are
 * captured.
 */
const LIFE_MS = 20_000;
/** The authority tells its state every so many frames; two shots hit with each. */
const NEWS_EVERY = 3;

/** A room of game 5009 with all seats taken, full of fish, shots and coins. */
async function fullRoom() {
  useBuiltPackage(GAME, FILES);
  const stage = await startStage({ autoStart: false });
  const table = new MarlTable(GAME);
  table.players = [0, 1, 2, 3].map((seat) => fakePlayer(seat));
  // Whatever reads performance.now from here on gets the table's time, which news moves by one
  // frame per call, so motion doesn't depend on how fast the machine runs.
  performance.now = () => table.at;
  const art = await MarlVexaArt.open(GAME);
  const { prepareMarlNativeRoom } = await import('./index');
  const options = roomOptions(table, stage.root);
  await prepareMarlNativeRoom(options.room);
  const room = new Room(options, (each) => new MarlNativeBattle(each, art));
  await room.enter();
  await art.files.bringLate();

  const paths = marlWorld(GAME).paths.map(({ id }) => id);
  let born = 0;
  // A positive age sets the birth back, so the fish starts part of the way through its life. The
  // counter gives each fish its own id and spreads paths and kinds: the first fish has born = 1
  // and symbol 1 + 1 % 25 = 2.
  const swim = (age: number) => {
    born += 1;
    const pathId = paths[(born * 7) % paths.length]!;
    const life = { bornAt: table.at - age, expiresAt: table.at - age + LIFE_MS, pathId, radius: 40 };
    table.swim(`fish_${born}`, 1 + (born % KINDS), life);
  };
  // The ages lie 20000 / 80 = 250 ms apart, so the fish expire one by one rather than all in the
  // same frame.
  for (let i = 0; i < FISH; i++) swim((LIFE_MS * i) / FISH);

  const shoot = () => {
    table.projectiles = Array.from({ length: SHOTS }, (_, i) => {
      // Each shot lives in cycles of 1000 ms, shifted by 97 ms per index. With the table at 5000,
      // shot 1 was born at 5000 - 97 = 4903 and is called shot_1_5; birth and id stay the same
      // until the next cycle begins.
      const bornAt = table.at - ((table.at + i * 97) % 1000);
      const turn = i * 0.9;
      return {
        id: `shot_${i}_${Math.floor((table.at + i * 97) / 1000)}`,
        sessionId: `session_${i % 4}`,
        position: { x: 640 + Math.cos(turn) * 300, y: 360 + Math.sin(turn) * 200 },
        direction: { x: Math.cos(turn), y: Math.sin(turn) },
        speed: 600,
        bornAt,
        expiresAt: bornAt + 1000,
      };
    }) as unknown as typeof table.projectiles;
  };

  let frame = 0;
  let hits = 0;
  return {
    stage,
    /** What the authority tells isn't part of a frame; the fish, shots and coins that it brings are. */
    news(): number {
      table.at += FRAME_MS;
      frame += 1;
      // Two calls out of three move the clock alone; the third goes on to change the table and
      // tell the room.
      if (frame % NEWS_EVERY > 0) return table.at;
      table.fish = table.fish.filter(({ expiresAt }) => expiresAt > table.at);
      while (table.fish.length < FISH) swim(0);
      shoot();
      for (let i = 0; i < 2; i++) {
        // The step of 11 moves the hits about among the fish. One hit in eight captures, and with
        // 20 tellings a second and two hits in each that makes five captures a second.
        const fish = table.fish[(hits * 11) % table.fish.length]!;
        const sessionId = `session_${hits % 4}`;
        const captured = hits % 8 === 0;
        hits += 1;
        const hit = { sessionId, seat: hits % 4, shotSeq: hits, fishId: fish.id, symbolId: fish.symbolId };
        table.happen('impact', { ...hit, captured, reward: captured ? '50000' : '0' });
        if (captured) table.removeFish(fish);
      }
      // Collected after the hits have happened, so that this telling can carry them.
      const messages = table.told(0);
      const { at, scope } = table;
      room.receive({ event: 'source.clock', body: { at, paused: false }, scope });
      room.receive({ event: 'mirrorMarl', body: { at, messages }, scope });
      return at;
    },
  };
}

export async function measureMarlRoom(): Promise<Record<string, { ratio: number; limit: number }>> {
  console.log = () => {};
  const { stage, news } = await fullRoom();
  // So cheap a frame is 2.7 or 3.1 by chance: the limit is for what goes wrong.
  return { 'whole frame of a full room of 5009': { ratio: await frameCost(stage, news), limit: 3.5 } };
}
