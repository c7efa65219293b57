/*
 * Runs the room model, the check of its init, the symbol rule and the bounding of aims on plain
 * records. The small builders below give valid records, with `fields` spread last, so that a case
 * states just what differs from the ordinary. A model starts from an init whose snapshot is at
 * 100, and then takes events and snapshots by their time and, for events, their id. Refusals are
 * tested by comparing the model's state before and after.
 */
import { expect, test } from 'vitest';
import { MIRROR7011_MULTIPLES } from '../world/multiples';
import { mirror7011BoundAim, Mirror7011RoomModel, mirror7011SymbolAllowed, validateMirror7011RoomInit } from './index';

const scope = { roomId: 'room_1', epoch: 2, sourceId: 7011 };
const fish = (id: string, fields: object = {}) => ({
  id,
  generation: 1,
  symbolId: 5,
  position: { x: 1, y: 2, z: 3 },
  rotationY: 0,
  ...fields,
});
/**
 * Takes a fish's pose, generation and symbol, and adds what a projectile has besides.
 */
const shot = (id: string, fields: object = {}) => ({ ...fish(id), seat: 0, shotSeq: 1, power: 10, ...fields });
const magazine = (remaining: number) => ({
  id: 'm1',
  ownerSeat: 0,
  bulletType: 5,
  power: 10,
  remaining,
  countUnit: 'shots',
  expectedRemainingReward: '40',
});
const battle = (at: number, fields: object = {}) => ({
  ...scope,
  schema: 'mirror7011-battle-v1',
  at,
  enabledBulletTypes: [0, 5],
  fish: [fish('a'), fish('b')],
  projectiles: [shot('s')],
  ...fields,
});
const news = (at: number, eventId: string, fields: object = {}) => ({
  ...scope,
  schema: 'mirror7011-event-v1',
  at,
  eventId,
  kind: 'impact',
  ...fields,
});
const hit = (fishId: string, fields: object = {}) => ({
  ...fish(fishId),
  fishId,
  captured: true,
  reward: '50',
  ...fields,
});
const init = (fields: object = {}) => ({
  roomId: 'room_1',
  epoch: 2,
  selfUserId: 'u1',
  selfSeat: 0,
  betCredits: [10, 20],
  fireIntervalMs: 166,
  snapshot: battle(100, { magazines: [magazine(4)] }),
  players: [{ userId: 'u1', seat: 0, walletCredit: 500 }],
  walletCredit: 500,
  amountScale: 10000,
  ...fields,
});
/**
 * A deep copy, so that later changes to the model's own maps and lists don't reach it. `seen` is
 * blanked: an event that comes too late leaves the rest as it was, though its id is remembered.
 */
const stateOf = (model: Mirror7011RoomModel) => structuredClone({ ...model, seen: undefined });

test('events change the room once, and late ones not at all', () => {
  const model = new Mirror7011RoomModel(init());
  // Fish a is captured and goes, b is hit too but `survives`, and c is new, which leaves b and c.
  // The removal of an unknown id does no harm.
  const captures = news(200, 'e1', {
    fish: [fish('c')],
    hits: [hit('a'), hit('b', { survives: true })],
    removedFishIds: ['nobody'],
    removedProjectileIds: ['s'],
    magazines: [magazine(3)],
  });
  expect(model.event(captures)).toBe(true);
  expect([[...model.fish.keys()], model.projectiles.size, model.at]).toEqual([['b', 'c'], 0, 200]);
  const before = stateOf(model);
  // The id alone makes this a repeat: its later time and other content don't help it.
  expect(model.event(news(300, 'e1', { removedFishIds: ['b'] }))).toBe(false);
  // 199 is before the room's 200. The answer is true because the id is new, yet neither the
  // removal nor the magazine is applied.
  expect(model.event(news(199, 'e2', { removedFishIds: ['b'], magazines: [magazine(9)] }))).toBe(true);
  // The late event still used up its id, so the same id is a repeat even with a time that would
  // do.
  expect(model.event(news(300, 'e2'))).toBe(false);
  expect(model.snapshot(battle(199, { background: 3 }))).toBe(false);
  expect(stateOf(model)).toEqual(before);
  // The memory of ids is bounded: after 4096 newer ones e1 is forgotten, and counts as new again.
  for (let id = 0; id < 4096; id += 1) model.event(news(200, `next_${id}`));
  expect(model.event(news(200, 'e1'))).toBe(true);
});

test('a snapshot takes the place of all but what it leaves out', () => {
  const model = new Mirror7011RoomModel(init());
  // A snapshot of the very time that the room has, 100, is still taken; the test above shows that
  // an older one isn't.
  expect(model.snapshot(battle(100, { background: 2, fish: [], bulletIntervals: { 0: 150 } }))).toBe(true);
  // Magazines left out of the snapshot are emptied, whereas players and wallet, which come as
  // separate arguments, stay when they aren't given.
  expect(model).toMatchObject({ background: 2, magazines: [], walletCredit: 500, players: [{ seat: 0 }] });
  // The background falls back to 1 when it is left out, but the bullet intervals stay as they
  // were.
  model.snapshot(battle(101), [], 7);
  expect(model).toMatchObject({ background: 1, walletCredit: 7, players: [], bulletIntervals: { 0: 150 } });
  // `toMatchObject` would let further keys pass, so they are compared by themselves.
  expect(Object.keys(model.bulletIntervals)).toEqual(['0']);
  model.dispose();
  expect(() => model.snapshot(battle(102))).toThrow('MIRROR7011_DISPOSED');
});

// Several rows pair a good change, such as an emptied fish list, with a bad field. They would fail
// if the model applied the first part before it had checked the rest.
test.each([
  [battle(200, { epoch: 1 }), 'AUTHORITY_SCOPE'],
  [battle(200.5), 'AT'],
  [battle(200, { background: 4 }), 'BACKGROUND'],
  [battle(200, { fish: Array.from({ length: 2001 }, () => fish('a')) }), 'STATE_SIZE'],
  [battle(200, { fish: [fish('a', { position: { x: 100_000, y: 0, z: 0 } })] }), 'POSE'],
  [battle(200, { fish: [fish('a', { symbolId: 105 })] }), 'SOURCE_FISH_ONLY'],
  [battle(200, { projectiles: [shot('s', { seat: 3 })] }), 'PROJECTILE'],
  [battle(200, { enabledBulletTypes: [6] }), 'BULLET_TYPES'],
  [battle(200, { background: 2, fish: [], magazines: [magazine(-1)] }), 'MAGAZINES'],
  [battle(200, { background: 2, fish: [], bulletIntervals: { 0: 49 } }), 'BULLET_INTERVAL'],
  [battle(200, { background: 2, fish: [], bulletIntervals: { '': 200 } }), 'BULLET_INTERVAL'],
  [battle(200, { background: 2, bulletIntervals: { 0: 99 }, sourceStates: [{}] }), 'SOURCE_STATE'],
  [news(200, 'x'.repeat(201)), 'EVENT_ID'],
  [news(200, 'e', { kind: 'other' }), 'EVENT_KIND'],
  [news(200, 'e', { hits: [hit('a', { reward: '-5' })] }), 'HIT'],
  [news(200, 'e', { removedFishIds: ['a'], range: {} }), 'RANGE_AUTHORITY'],
  [news(200, 'e', { removedFishIds: ['a'], magazines: [magazine(-1)] }), 'MAGAZINES'],
])('what is refused changes nothing: %#, %s', (record, code) => {
  const model = new Mirror7011RoomModel(init());
  const before = stateOf(model);
  // Events are told from snapshots by their `eventId`, which the snapshots here lack.
  const give = () => ('eventId' in record ? model.event(record) : model.snapshot(record));
  expect(give).toThrow(`MIRROR7011_${code}`);
  expect(stateOf(model)).toEqual(before);
  // Nor is a refused event taken for a repeat when it comes again.
  expect(model.event(news(200, 'e'))).toBe(true);
});

// Each row spoils one field of a valid init, or adds one that mustn't be there; the constructor
// itself throws.
test.each([
  [{ roomId: '' }, 'ROOM_SCOPE'],
  [{ selfSeat: 3 }, 'SEAT'],
  [{ betCredits: [100, 100] }, 'BETS'],
  [{ fireIntervalMs: 49 }, 'INTERVAL'],
  [{ walletCredit: -1 }, 'WALLET_CREDIT'],
  [{ players: [{ seat: 3 }] }, 'PLAYERS'],
  [{ accessToken: 'x' }, 'SECRET_IN_BRIDGE'],
])('no room begins with %o', (fields, code) => {
  expect(() => new Mirror7011RoomModel(init(fields))).toThrow(`MIRROR7011_${code}`);
});

test("the init's bets are its own", () => {
  const given = init();
  const { betCredits } = validateMirror7011RoomInit(given);
  // Pushing to the given list after the check must not reach the checked init, which would
  // otherwise gain a bet that was never checked.
  given.betCredits.push(1);
  expect(betCredits).toEqual([10, 20]);
});

test('the symbols of fish', () => {
  const after = MIRROR7011_MULTIPLES.length;
  // Values on both sides of each limit: the table's indexes pass up to its last, as do 100 to 104
  // at both ends, while fractions and text are refused.
  const known = [-1, 0, after - 1, after, 99, 100, 104, 105, 200, 1.5, '5'].filter(mirror7011SymbolAllowed);
  expect(known).toEqual([0, after - 1, 100, 104, 200]);
});

const bounds = { left: -100, right: 100, top: -50, down: 50 };
// An aim beyond the bounds is shortened along its line from the origin, not clamped on each axis:
// (200, 40) is halved to (100, 20). At a corner the nearer limit decides: (-400, -100) is cut to a
// quarter, as x asks, and not to half, as z would. Height is kept and doesn't count as distance,
// and an origin on the edge is still inside.
test.each([
  ['inside', { x: 0, z: 0 }, { x: 30, y: 7, z: 40 }, { x: 30, y: 7, z: 40 }],
  ['beyond the right edge', { x: 0, z: 0 }, { x: 200, y: 7, z: 40 }, { x: 100, y: 7, z: 20 }],
  ['beyond a corner', { x: 0, z: 0 }, { x: -400, y: 7, z: -100 }, { x: -100, y: 7, z: -25 }],
  ['along an edge', { x: 0, z: 50 }, { x: 300, y: 7, z: 50 }, { x: 100, y: 7, z: 50 }],
  ['too near', { x: 0, z: 0 }, { x: 1, y: 70, z: 0 }, undefined],
  ['from outside', { x: 0, z: 51 }, { x: 30, y: 7, z: 40 }, undefined],
  ['nowhere', { x: 0, z: 0 }, { x: NaN, y: 7, z: 40 }, undefined],
])('an aim %s', (_, origin, target, aim) => {
  expect(mirror7011BoundAim(origin, target, bounds)).toEqual(aim);
});
