/// <reference types="vite/client" />
import { startStage } from '../../../../engine/index';
import { fakePlayer } from '../../../client/keel/testing/FakeRoom';
import { FakeVoskTable } from '../../../client/keel/vosk/testing/FakeVoskTable';
import type { AuthorityProjectile } from '../../../src/records/authority';
import { rotationFor } from '../../../src/vosk/facing';
import { CALM_PATHS, QUICK_PATHS, VOSK_PATHS } from '../../../src/vosk/paths/path-table';
import { placeOnPath } from '../../../src/vosk/paths/path-point';
import { PELKO_BOSS, PELKO_FISH } from '../../../src/vosk/pelko-art/fish';
import { useBuiltPackage } from '../../room/built-package';
import { frameCost } from '../../../../engine/testing/frame-cost';
import type { NativeRoomOptions } from '../../room/native-room';
import { prepareVoskNativeRoom } from './prepare';

const GAME = 38003;
const FILES = import.meta.glob('/dist/assets/games/38003/**/*');

const FRAME_MS = 1000 / 60;
const FISH = 80;
const SHOTS = 24;
/** The authority tells its state every so many frames; two shots hit with each. */
const NEWS_EVERY = 3;

/** Small fish come in shoals. The great ones are models; the boss comes on a way of its own. */
const KINDS = PELKO_FISH.filter(({ type }) => type !== PELKO_BOSS).flatMap(({ type }) =>
  Array<number>(type < 9 ? 5 : 1).fill(type),
);
/**
 * The row is found by its index, so a symbolId has to be its kind's place in PELKO_FISH.
 */
const isBody = ({ symbolId }: { symbolId: number }) => PELKO_FISH[symbolId]!.clips !== undefined;
const PATHS = [...QUICK_PATHS, ...CALM_PATHS];

/** A room of game 38003 with all seats taken, full of fish, shots and coins. */
async function fullRoom() {
  useBuiltPackage(GAME, FILES);
  const stage = await startStage({ autoStart: false });
  const table = new FakeVoskTable(GAME);
  const { room: water, adapter, gateway } = table;
  water.players = [0, 1, 2, 3].map((seat) => fakePlayer(seat));
  // The room lives by the table's time, however fast its frames are taken.
  performance.now = () => water.at;

  let born = 0;
  // `share` is how much of its way a fish has already swum. With 0.25 of a path of 8000 ms it was
  // born 2000 ms ago and has 6000 ms left. The counter picks path and kind, so each run gets the
  // same fish.
  const swim = (share: number) => {
    born += 1;
    const pathId = PATHS[(born * 7) % PATHS.length]!;
    const { totalMs } = VOSK_PATHS.get(pathId)!;
    const bornAt = water.at - totalMs * share;
    table.addFish(KINDS[born % KINDS.length]!, { pathId, bornAt, expiresAt: bornAt + totalMs });
  };
  // Fish whose time is over go first, then new ones fill the pond up to FISH, and only then are
  // places worked out: so a newcomer also has its position and rotation before the state is told.
  const move = () => {
    water.fish = water.fish.filter(({ expiresAt }) => expiresAt > water.at);
    while (water.fish.length < FISH) swim(0);
    for (const fish of water.fish) {
      const { x, y, heading } = placeOnPath(VOSK_PATHS.get(fish.pathId)!, water.at - fish.bornAt);
      Object.assign(fish, { position: { x, y }, rotation: rotationFor(GAME, heading) });
    }
    water.projectiles = Array.from({ length: SHOTS }, (_, i) => shot(water.at, i));
  };
  // Spreads the first fish over their whole paths, from 0 to 79/80. With a share of 0 for all of
  // them they would start together at the beginnings of their ways.
  for (let i = 0; i < FISH; i++) swim(i / FISH);
  // Places the fish and makes the shots before the room enters, so that its first state is already
  // a full one.
  move();

  // The scope stays undefined until the room asks to enter: a room whose gateway has a scope
  // already refuses with VOSK_NATIVE_ROOM_STATE. The answer to the request is the table's first
  // state.
  const seat = { scope: undefined as typeof water.scope | undefined, request: async () => enter() };
  const enter = () => {
    seat.scope = water.scope;
    gateway.room = water.next(0);
    return { vosk: adapter.init(gateway.room) };
  };
  const options = { root: stage.root, gateway: seat, room: gateway.selected, closed() {}, status() {}, openRules() {} };
  const { create } = await prepareVoskNativeRoom(options.room as never);
  const room = create(options as unknown as NativeRoomOptions);
  await room.enter();

  let frame = 0;
  let hits = 0;
  // Strides through the fish by elevens and through the four seats in turn. Of eight hits the
  // first is a capture and the other seven are mere impacts, for which a launch is told first
  // under the same number.
  const hit = () => {
    const fish = water.fish[(hits * 11) % water.fish.length]!;
    const captured = hits % 8 === 0;
    const of = { sessionId: `session_${hits % 4}`, seat: hits % 4 };
    hits += 1;
    if (captured) table.capture(hits, fish, of);
    else {
      table.launch(hits, of);
      const { id: fishId, symbolId } = fish;
      water.happen('impact', { ...of, shotSeq: hits, captured, fishId, symbolId, reward: '0' });
    }
  };
  return {
    stage,
    // Taken once, when measureVoskRoom calls for it before the frames run; the number doesn't
    // follow the fish that come and go later.
    bodies: () => water.fish.filter(isBody).length,
    /** What the authority tells isn't part of a frame; the fish, shots and coins that it brings are. */
    news(): number {
      // Time goes on with each frame, but two of three return here with nothing else done. In the
      // third, move() comes before the hits, so that they choose among fish that are still there.
      water.at += FRAME_MS;
      frame += 1;
      if (frame % NEWS_EVERY > 0) return water.at;
      move();
      hit();
      hit();
      for (const packet of table.receive(0)) room.receive(packet);
      return water.at;
    },
  };
}

/** Each flies for a second, and another one follows. */
function shot(at: number, i: number): AuthorityProjectile {
  // Shots are staggered by 97 ms. For i = 3 at 5000 the round is floor(5291 / 1000) = 5, bornAt is
  // 5000 - 291 = 4709 and the shot has flown 291 ms. At a speed of 1000 a second that is also its
  // distance from the middle. The round is part of shotSeq, so the next shot of the same i gets a
  // number of its own, here 24 higher.
  const round = Math.floor((at + i * 97) / 1000);
  const bornAt = round * 1000 - i * 97;
  const direction = { x: Math.cos(i * 0.9), y: Math.sin(i * 0.9) };
  const flown = at - bornAt;
  return {
    sessionId: `session_${i % 4}`,
    seat: i % 4,
    shotSeq: 1_000_000 + round * SHOTS + i,
    nativeWeaponType: 2,
    position: { x: 960 + direction.x * flown, y: 540 + direction.y * flown },
    direction,
    speed: 1000,
    bornAt,
    at,
    expiresAt: bornAt + 1000,
  } as AuthorityProjectile;
}

export async function measureVoskRoom(): Promise<Record<string, { ratio: number; limit: number }>> {
  console.log = () => {};
  const { stage, news, bodies } = await fullRoom();
  return {
    'whole frame of a full room of 38003': { ratio: await frameCost(stage, news, { bodies: bodies() }), limit: 2.2 },
  };
}
