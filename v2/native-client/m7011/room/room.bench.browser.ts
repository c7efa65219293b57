/// <reference types="vite/client" />
import { startStage } from '../../../../engine/index';
import { FakeSea } from '../../../client/keel/m7011/testing/FakeSea';
import { fakePlayer } from '../../../client/keel/testing/FakeRoom';
import { MIRROR7011_PATHS, OMBREL_PATHS } from '../../../src/mirror7011/world/paths';
import { poseOn } from '../../../src/mirror7011/world/route';
import type { AuthorityFish } from '../../../src/records/authority';
import { useBuiltPackage } from '../../room/built-package';
import { frameCost } from '../../../../engine/testing/frame-cost';
import { enterSea } from './testing/enter-sea';

const GAME = 7011;
const FILES = import.meta.glob('/dist/assets/games/7011/**/*');

const FRAME_MS = 1000 / 60;
const FISH = 60;
const KINDS = 19;
const SHOTS = 15;
const SEATS = [0, 1, 2];
const LIFE_MS = 20_000;
/** The authority tells its state every so many frames; two shots hit with each. */
const NEWS_EVERY = 3;

/**
 * Ordinary fish keep off the boss's paths, so the room is filled from the remaining ones.
 */
const ways = [...MIRROR7011_PATHS.keys()].filter((id) => !OMBREL_PATHS.includes(id));

/** A room of game 7011 with all seats taken, full of fish, shots and coins. */
async function fullRoom() {
  useBuiltPackage(GAME, FILES);
  const stage = await startStage({ autoStart: false });
  const sea = new FakeSea();
  const { room: table } = sea;
  table.players = SEATS.map((seat) => fakePlayer(seat));
  // Whatever reads performance.now from here on gets the sea's time, which news() moves by a
  // sixtieth of a second per call. Ages and clips thus advance equally on a slow and a fast
  // machine.
  performance.now = () => table.at;
  const { follow } = await enterSea(sea, stage.root);

  // The share of its life that has passed says how far along the path a fish is. The path's z
  // becomes the flat y of the record, and the path's y becomes the height.
  const pose = ({ pathId, bornAt }: AuthorityFish) => {
    const { position, rotationY } = poseOn(MIRROR7011_PATHS.get(pathId)!, (table.at - bornAt) / LIFE_MS);
    return { position: { x: position.x, y: position.z }, heightY: position.y, rotationY };
  };
  let born = 0;
  const swim = (age: number) => {
    born += 1;
    // Steps of 7 spread neighbouring births over different paths.
    const pathId = ways[(born * 7) % ways.length]!;
    sea.addFish(born % KINDS, { pathId, bornAt: table.at - age, expiresAt: table.at - age + LIFE_MS });
  };
  // The first fish get staggered ages, so they don't all expire at once: with 60 fish and 20,000
  // ms, number 30 starts at an age of 10,000.
  for (let i = 0; i < FISH; i++) swim((LIFE_MS * i) / FISH);

  const shoot = () => {
    table.projectiles = Array.from({ length: SHOTS }, (_, i) => {
      // Each shot lives for a second and is then replaced by one with a new id, shifted by 97 ms
      // from its neighbour. At 5000 shot 1 has beat 5, was born at 4903 and expires at 5903.
      const beat = Math.floor((table.at + i * 97) / 1000);
      const turn = i * 0.4;
      return {
        id: `shot_${i}_${beat}`,
        sessionId: `session_${i % SEATS.length}`,
        seat: i % SEATS.length,
        shotSeq: beat * SHOTS + i,
        power: 1000,
        position: { x: 490 + Math.cos(turn) * 300, y: 100 - Math.sin(turn) * 200 },
        direction: { x: Math.cos(turn), y: -Math.sin(turn) },
        speed: 600,
        bornAt: beat * 1000 - i * 97,
        expiresAt: beat * 1000 - i * 97 + 1000,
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
      if (frame % NEWS_EVERY > 0) return table.at;
      // Expired fish go before the gaps are filled, and newcomers get their pose in the same
      // round. The hits below therefore find a full list to choose from.
      table.fish = table.fish.filter(({ expiresAt }) => expiresAt > table.at);
      while (table.fish.length < FISH) swim(0);
      for (const fish of table.fish) Object.assign(fish, pose(fish));
      shoot();
      for (let i = 0; i < 2; i++) {
        const fish = table.fish[(hits * 11) % table.fish.length]!;
        const seat = hits % SEATS.length;
        // The first hit captures, and so does every eighth after it; the next news replaces the
        // fish that was removed.
        const captured = hits % 8 === 0;
        hits += 1;
        const { id: fishId, symbolId, position } = fish;
        const hit = {
          seat,
          sessionId: `session_${seat}`,
          shotSeq: hits,
          fishId,
          symbolId,
          position,
          nativeWeaponType: 0,
        };
        table.happen('impact', { ...hit, captured, reward: captured ? '50000' : '0' });
        if (captured) table.removeFish(fish);
      }
      // The room follows after all changes of this round, so it sees fish, shots and hits of the
      // same moment.
      follow();
      return table.at;
    },
  };
}

/** It consists of models. */
export async function measureM7011Room(): Promise<Record<string, { ratio: number; limit: number }>> {
  console.log = () => {};
  const { stage, news } = await fullRoom();
  const ratio = await frameCost(stage, news, { inQuads: true });
  return { 'whole frame of a full room of 7011': { ratio, limit: 0.25 } };
}
