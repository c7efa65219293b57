/*
 * Drives the pool star effects with hand-set times and a port whose actors do nothing but report
 * their disposal. Sounds, disposals and arrivals go into the one list `heard`, so a test can check
 * their order as well as their number. Each test starts from a fresh instance that is already
 * configured for the player's room; `observe` brings stars in, and `tick` moves the flights on.
 */
import { beforeEach, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { OmbrelPoolStar } from '../../../src/records/pym-capture';
import type { PymParticleSource } from '../art';
import { OmbrelPoolStarEffects, type PoolStarPort } from './OmbrelPoolStarEffects';

/**
 * `flyTime` plus `delayEndTime` of the config below.
 */
const FLIGHT_MS = 900;

const config = {
  flyTime: 800,
  delayEndTime: 100,
  startScale: 1,
  endScale: 0.5,
  isTwiceBezier: true,
  moduleLimit: 2,
  enableRecycleLimit: true,
  centerOffsets: [0, 0],
  centerOffsets1: [0, 0],
};
const entry = { id: 1, flag: true, strategy: 'WealthWay', elapsedTime: 0 };
const varying = ['lifespan', 'speed', 'emitAngle', 'startAlpha', 'endAlpha', 'startRotation', 'endRotation'];
/**
 * Gives `speed` and `speedVariance` and so on, as the trail reads these in pairs.
 */
const numbers = [...varying, 'startSize', 'endSize'].flatMap((name) => [name, `${name}Variance`]);
const point = { x: 0, y: 0 };
const particle = {
  row: { id: 3, jsonName: 'Flying_Coins', scale: 1 },
  texture: { width: 8, height: 8 },
  config: {
    ...Object.fromEntries(numbers.map((name) => [name, 1])),
    ...Object.fromEntries(['start', 'end'].flatMap((when) => ['Red', 'Green', 'Blue'].map((c) => [when + c, 255]))),
    ...Object.fromEntries(
      ['radial', 'tangential'].flatMap((way) => ['', 'Variance'].map((end) => [`${way}Acceleration${end}`, 0])),
    ),
    emitterType: 0,
    duration: -1,
    blendFactorSource: 'one',
    blendFactorDestination: 'oneMinusSourceAlpha',
    maxParticles: 8,
    gravity: point,
    emitter: point,
    emitterVariance: point,
  },
} as unknown as PymParticleSource;

/**
 * The revision tells the stars apart. 5 and 3 make 8, so the sums hold unless a test changes them.
 */
const star = (revision: number, more: Partial<OmbrelPoolStar> = {}): OmbrelPoolStar => ({
  schema: 'ombrel-pool-star-v1',
  adaptation: 'committed-paid-accrual-first-contact-v1',
  eventId: `star:${revision}`,
  sourceId: 7003,
  roomId: 'room',
  epoch: 1,
  sessionId: 'mine',
  shotSeq: revision,
  revision,
  before: '5',
  after: '8',
  delta: '3',
  fishId: 'fish_1',
  generation: 1,
  symbolId: 3,
  originX: 600,
  originY: 300,
  at: 0,
  messageKind: 'MN_043',
  showStar: true,
  ...more,
});

let heard: unknown[];
let stars: OmbrelPoolStarEffects;

beforeEach(() => {
  heard = [];
  const port: PoolStarPort = {
    tables: () => ({
      PoolStarSet: [{ id: 3, MN_043: JSON.stringify([entry]) }],
      PoolStar: [{ id: 1, componentName: 'WealthWayFXPoolStarComponent', resType: 2, resID: 9001 }],
      PoolStarConfig: [config],
      MovieClipData: [{ id: 9001, jsonName: 'Wild_Coins' }],
    }),
    particleSource: () => particle,
    // `actor` below takes the place of the real one, so no movie may be asked for.
    movie: () => expect.unreachable(),
    sound: (id) => void heard.push(id),
    actor: (_, __, ___, key) => ({
      node: new SceneNode(key),
      tick: () => {},
      dispose: () => void heard.push(`end ${key}`),
    }),
  };
  const options = { target: () => point, origin: () => point, onArrive: () => void heard.push('arrives') };
  stars = new OmbrelPoolStarEffects(new SceneNode(), options, port);
  // Revision 10 is the baseline, so 11 is the first that can fly.
  stars.configure({ packId: 7003, roomId: 'room', epoch: 1, sessionId: 'mine' }, 10);
});

test('stars that follow each other closely fly as one', () => {
  for (const [i, at] of [0, 200, 400].entries()) expect(stars.observe(star(11 + i), at)).toBe(true);
  expect(stars.active).toBe(1);
  stars.tick(599);
  expect(stars.active).toBe(1);
  // The first start put the next one off to 600. By then the star of 400 has replaced that of 200,
  // which makes two coalesced stars and one more flight.
  stars.tick(600);
  expect(stars.active).toBe(2);
  stars.tick(FLIGHT_MS);
  expect(heard).toEqual([4023, 4023, 'end star:11', 4024, 'arrives']);
  expect(stars.evidence).toMatchObject({ emitted: 2, coalesced: 2, arrived: 1 });
});

test('a flight that a stalled page has missed ends silently', () => {
  stars.observe(star(11), 0);
  // The flight ended at 900, and 600 ms after that is just late enough: it counts as stale, with
  // neither sound nor arrival.
  stars.tick(FLIGHT_MS + 600);
  expect(heard).toEqual([4023, 'end star:11']);
});

// The same hit is known by its event id and the same growth by its revision; either is enough. The
// wrong sum is 5 and 3 against 9.
test.each<{ why: string; next: OmbrelPoolStar; counted: keyof OmbrelPoolStarEffects['evidence'] }>([
  { why: "another player's", next: star(12, { sessionId: 'other' }), counted: 'ignored' },
  { why: 'already in the pot at the entry', next: star(10), counted: 'stale' },
  { why: 'the same hit again', next: star(12, { eventId: 'star:11' }), counted: 'duplicates' },
  { why: 'the same growth again', next: star(11, { eventId: 'other' }), counted: 'duplicates' },
  { why: 'sums that are wrong', next: star(12, { after: '9' }), counted: 'unsupported' },
  { why: 'a fish without a star', next: star(12, { showStar: false }), counted: 'ignored' },
  { why: 'a fish that the pack has none for', next: star(12, { symbolId: 4 }), counted: 'unsupported' },
])('no star for $why', ({ next, counted }) => {
  stars.observe(star(11), 0);
  expect(stars.observe(next, 1000)).toBe(false);
  expect(stars.evidence).toMatchObject({ emitted: 1, [counted]: 1 });
});

test('a star that is long forgotten never comes again', () => {
  // These are 4097 stars, one more than are remembered. Revision 11 drops out and becomes the
  // floor, so it is refused as stale and not as a duplicate.
  for (let revision = 11; revision <= 11 + 4096; revision++) stars.observe(star(revision), 0);
  expect(stars.observe(star(11), 0)).toBe(false);
  expect(stars.evidence.stale).toBe(1);
});
