/*
 * Follows roar awards from the event to the effects: how they are read, which are let through by
 * the fence, and what the fake game is asked to play. The tests share one valid event and change
 * single fields of it.
 */
import { expect, test } from 'vitest';
import { FakePelkoGame } from '../../renderer/testing/FakePelkoGame';
import { PelkoRoarDisplayFence, pelkoRoarAward } from './award';
import { createPelkoRoarRewardFx } from './reward-fx';

const EVENT = {
  sourceId: 38003,
  roomId: 'room_1',
  seat: 1,
  at: 5,
  sessionId: 'session_1',
  roarWaveId: 'wave_1',
  roarWaveOrdinal: 3,
  originFishId: 'fish_1',
  reward: '007',
};
const MEMBERS = new Map([[1, {}]]);
const SESSIONS = [{ seat: 1, sessionId: 'session_1' }];
const award = (fields: object = {}) => pelkoRoarAward({ ...EVENT, ...fields }, 'room_1', MEMBERS, SESSIONS);

test('a roar pays a player who sits there', () => {
  // The reward '007' is all digits and reads as 7.
  expect(award()).toMatchObject({ fishId: 'fish_1', seat: 1, ordinal: 3, amount: 7 });
  expect(() => award({ roomId: 'room_2' })).toThrow('PELKO_ROAR_SCOPE');
  expect(() => award({ sessionId: 'session_2' })).toThrow('PELKO_ROAR_SESSION');
  // Two session rows for one seat are refused, even when they are alike.
  expect(() => pelkoRoarAward(EVENT, 'room_1', MEMBERS, [...SESSIONS, ...SESSIONS])).toThrow('PELKO_ROAR_SESSION');
  // The last of these is 2 to the power of 53, one more than the largest safe integer.
  for (const reward of ['7.5', '', '9007199254740992']) expect(() => award({ reward })).toThrow('PELKO_ROAR_POINTS');
});

test('each award is shown once, and none of a roar that is over', () => {
  const fence = new PelkoRoarDisplayFence();
  const shown = [
    {},
    {},
    { roarWaveId: 'wave_2' },
    { roarWaveOrdinal: 4, reward: '0' },
    { roarWaveOrdinal: 4 },
    { roarWaveId: 'wave_3' },
  ].map((fields) => fence.take(award(fields)));
  // The second is a repeat, and the third is another wave of the same ordinal. The fourth pays
  // nothing but still uses up its key, so the fifth is a repeat. The sixth has ordinal 3 after 4
  // was seen.
  expect(shown).toEqual([true, false, true, false, false, false]);
});

test('digits jump, money flies from the boss’s mouth, and a roar is heard once', () => {
  const game = new FakePelkoGame();
  const show = createPelkoRoarRewardFx(game.main, game.registry, 0);
  game.fish.add({ id: 'fish_1', type: 21 });
  show(award());
  // The same roar pays the own seat as well: a second pair of effects, but no second sound.
  show({ ...award(), seat: 0 });
  const digits = { command: 2, other: { showNumber: 7, x: 7, y: 8 } };
  expect(game.effects).toMatchObject([
    digits,
    { command: 1, other: { isPlayer: false, playerIndex: 1, x: 30, y: 40 } },
    { command: 2 },
    { command: 1, other: { isPlayer: true } },
  ]);
  expect(game.sounds).toEqual(['sounds/moneydrop']);
  // Nothing flies from a boss who is gone.
  game.effects.length = 0;
  game.fish.removeFishById('fish_1');
  show({ ...award(), ordinal: 4 });
  // The digits need no boss and still come. Without money the new roar isn't heard either, so the
  // count stays at 1.
  expect([game.effects, game.sounds.length]).toEqual([[digits], 1]);
});
