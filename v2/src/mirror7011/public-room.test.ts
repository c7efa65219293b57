/*
 * Guards the border between a room's private data and what presentations get. Complete records are
 * given extra private or unusable values, and the tests expect the same records back without them.
 * The last tests hand `publicPlayers` bad and good lists of members.
 */
import { expect, test } from 'vitest';
import { publicPlayers } from './public-players';
import { publicEvent, publicSnapshot } from './public-room';
import type { Mirror7011Battle, Mirror7011BattleEvent, Mirror7011Fish, Mirror7011Projectile } from './records';

const position = { x: 1, y: 2, z: 3 };
const fish: Mirror7011Fish = {
  id: 'fish_1',
  generation: 1,
  symbolId: 5,
  pathId: 1,
  bornAt: 10,
  expiresAt: 20,
  position,
  rotationY: 0,
  multiple: 10,
};
const projectile: Mirror7011Projectile = {
  id: 'shot_1',
  shotSeq: 1,
  seat: 0,
  bornAt: 10,
  position,
  direction: { x: 0, z: 1 },
  speed: 100,
  power: 50,
  rotationY: 0,
};
/**
 * Spread into both the battle and the event, so that they agree on room, epoch and time.
 */
const scope = { roomId: 'room_1', epoch: 1, sourceId: 7011, at: 15 } as const;
const battle: Mirror7011Battle = {
  schema: 'mirror7011-battle-v1',
  ...scope,
  background: 1,
  fireIntervalMs: 200,
  enabledBulletTypes: [0, 5],
  fish: [fish],
  projectiles: [projectile],
  disabledSpecials: [300],
  contract: 'c',
  targetRtpBps: 9650,
};
/**
 * Has only what an event needs; the tests add hits and shots to it.
 */
const event: Mirror7011BattleEvent = { schema: 'mirror7011-event-v1', eventId: 'source_1', kind: 'impact', ...scope };
/** A record with private fields, at its top and in its place. */
const told = <Row extends { position: object }>(row: Row): Row => ({
  ...row,
  sessionId: 's',
  position: { ...row.position, owner: 's' },
});

test('a battle is shown without what is private, on every level', () => {
  // The two are caught differently. A session id left in would make the final secret check throw,
  // but that check doesn't know `balance`, so only the list of permitted fields keeps it out.
  const private_ = { sessionId: 's', balance: '7' };
  const shown = publicSnapshot({
    ...battle,
    ...private_,
    fish: [told(fish)],
    projectiles: [told(projectile)],
    bulletIntervals: { 0: 200, 6: 200, 9: 0 },
  });
  // Of the three intervals only type 0 stays: 6 isn't a type that the game's frames know, and 9
  // has an interval of 0 ms.
  expect(shown).toEqual({ ...battle, bulletIntervals: { 0: 200 } });
});

test('an event tells of shots that the game knows, and of survivors only', () => {
  const hit = { fishId: 'fish_1', generation: 1, symbolId: 5, captured: true, reward: '5', position };
  const hits = [told({ ...hit, survives: false }), told({ ...hit, survives: true })];
  const shown = publicEvent({ ...event, hits, impactShot: { bulletType: 9, power: 0 } });
  // `survives: false` is dropped, so the first hit equals the plain one. The shot keeps its type
  // but loses its power of 0.
  expect(shown).toEqual({ ...event, hits: [hit, { ...hit, survives: true }], impactShot: { bulletType: 9 } });
  // An unknown bullet type removes the whole shot, not just its type.
  expect(publicEvent({ ...event, impactShot: { bulletType: 6 } })).toEqual(event);
});

const player = (seat: number, fields: object = {}) => ({ userId: `user_${seat}`, seat, balance: '5', ...fields });

// The fourth player is refused by the length of the list, before seats are compared. The inexact
// balance is 2^53 + 1, the first whole number that Number can't hold.
test.each([
  ['a fourth player', [0, 1, 2, 1].map((seat) => player(seat)), 'PLAYERS'],
  ['a fourth seat', [player(3)], 'PLAYERS'],
  ['one player in two seats', [player(0), player(1, { userId: 'user_0' })], 'PLAYERS'],
  ['a leading zero', [player(0, { balance: '01' })], 'PLAYERS'],
  ['a balance that is not exact', [player(0, { balance: String(2n ** 53n + 1n) })], 'WALLET_CREDIT'],
  ['no bet', [player(0, { power: 0 })], 'POWER'],
])('players with %s are refused', (_, members, code) => {
  expect(() => publicPlayers(members)).toThrow(`MIRROR7011_${code}`);
});

test('players are shown with their credit', () => {
  // The session id isn't refused here: the players are rebuilt without it before the secret check
  // runs.
  const members = [player(0, { sessionId: 's' }), player(1, { power: 50 })];
  expect(publicPlayers(members)).toEqual([
    { userId: 'user_0', seat: 0, walletCredit: 5 },
    { userId: 'user_1', seat: 1, walletCredit: 5, power: 50 },
  ]);
});
