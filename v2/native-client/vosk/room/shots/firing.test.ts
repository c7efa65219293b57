import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import type { VoskSourceId } from '../../../../src/vosk/products';
import { VOSK_GAMES } from '../../games';
import { enterRoom } from '../testing/openRoom';

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

// These are the games' own pauses, before the gun compares them with the room's interval and takes
// the longer one.
test.each([
  [14003, 0, 2, 250],
  [38001, 0, 4, 125],
  [38002, 5, 4, 105],
  [38002, 6, 4, 1000],
] as const)('game %i lets weapon %i fire at speed %i every %i ms', (game, level, speed, ms) => {
  expect(VOSK_GAMES[game].shotMs(level, speed)).toBe(ms);
});

test('a held finger fires at its own pace, and each shot waits for the answer to the last', async () => {
  const played = await enterRoom(14003);
  played.touch('down', 900, 600);
  await played.settle();
  expect(played.last('room.fire')).toMatchObject({ roomId: 'room_1', seq: 1, cannonId: '-1', aimX: 900, aimY: 600 });
  played.touch('move', 1000, 600);
  // Twenty frames of 50 ms make 1000 ms: five more shots at 200 ms, after the one at the touch.
  // Settling in each frame lets the answer in, which moves the sequence on.
  for (let frame = 0; frame < 20; frame++) {
    played.pass(50);
    await played.settle();
  }
  // The room's weapon is ready after 200 ms.
  expect([played.count('room.fire'), played.last('room.fire')!.seq]).toEqual([6, 6]);
  expect(played.last('room.fire')).toMatchObject({ aimX: 1000 });
  played.touch('up', 1000, 600);
  played.pass(1000);
  expect(played.count('room.fire')).toBe(6);
});

test.each([
  ['FIRE_TOO_FAST', { told: [], goesOn: true }],
  ['INSUFFICIENT_COINS', { told: ['余额不足'], goesOn: false }],
])('a shot that is refused as %s', async (code, { told, goesOn }) => {
  const played = await enterRoom(14003);
  played.refusals['room.fire'] = code;
  played.touch('down', 900, 600);
  await played.settle();
  expect([played.told, played.battle.hand.finger !== undefined]).toEqual([told, goesOn]);
  delete played.refusals['room.fire'];
  played.pass(1000);
  played.touch('down', 900, 600);
  // The gun stores a number only once its request has succeeded, so the shot after a refusal asks
  // with 1 again.
  await played.settle();
  // Its number was never used, and its words have gone.
  expect(played.last('room.fire')!.seq).toBe(1);
  expect(played.told.at(-1) ?? '').toBe('');
});

// Both go from -1 to 4. One more step finds no weapon in 14003 and changes nothing; in 38001 index
// 6 of 6 wraps to 0, level -1, and the step back wraps to 4.
test.each<[VoskSourceId, number, number[]]>([
  [14003, -1, [0, 1, 2, 3, 4, 4, 3]],
  [38001, -1, [0, 1, 2, 3, 4, -1, 4]],
])('the weapons of game %i end, or begin again', async (game, first, levels) => {
  const played = await enterRoom(game);
  const { gun, weapon } = played.battle;
  expect(weapon.level).toBe(first);
  const seen: number[] = [];
  for (const delta of [1, 1, 1, 1, 1, 1, -1] as const) {
    await gun.changeWeapon(delta);
    seen.push(weapon.level);
  }
  expect(seen).toEqual(levels);
  played.refusals['room.equip'] = 'FREE_BET_LOCKED';
  // The request throws before the weapon is changed, so the level stays. The room's run turns the
  // rejection into words for the player, where awaiting it would fail the test.
  played.battle.run(gun.changeWeapon(-1));
  await played.settle();
  expect([weapon.level, played.told]).toEqual([levels.at(-1), ['当前武器被奖励锁定']]);
});

test.each([
  { game: 14003, automatic: false },
  { game: 38001, automatic: true },
] as const)('another weapon of game $game ends the press, and leaves automatic fire $automatic', async (each) => {
  const played = await enterRoom(each.game);
  const { hand, gun } = played.battle;
  played.touch('down', 900, 600);
  hand.isAutomatic = true;
  await played.settle();
  await gun.changeWeapon(1);
  expect([hand.finger, hand.isAutomatic]).toEqual([undefined, each.automatic]);
});

test('news of shots that left before a change don’t take the weapon back', async () => {
  const played = await enterRoom(14003);
  const { battle } = played;
  const [own] = battle.seats.members;
  await battle.gun.changeWeapon(1);
  battle.installPlayers([{ ...own!, weaponLevel: -1 }]);
  expect([battle.weapon.level, battle.seats.own!.weaponLevel]).toEqual([0, 0]);
  // The limit itself counts: exactly 1000 ms after the change, a row is believed again.
  vi.advanceTimersByTime(1000);
  battle.installPlayers([{ ...own!, weaponLevel: 3 }]);
  expect(battle.weapon.level).toBe(3);
});

test('free bullets are fired with the weapon that they are for', async () => {
  const { battle } = await enterRoom(38002);
  const state = { eventId: 1, stage: 1, kind: 'FreeBullets', phase: 'shooting', weaponId: 7 };
  battle.games.accept(state as VoskSceneFeature);
  battle.installPlayers(battle.seats.members);
  expect([battle.weapon.level, battle.weapon.isRange]).toEqual([7, true]);
});

test('the controls work while a shot is under way', async () => {
  const played = await enterRoom(14003);
  const { battle, gateway } = played;
  let answer = () => {};
  const { request } = gateway;
  // Holds back the shot alone: the real request is put back before the buttons are pressed, and
  // runs for the shot only when answer is called.
  gateway.request = (method, body) => new Promise((done) => (answer = () => done(request(method, body))));
  played.touch('down', 900, 600);
  played.touch('up', 900, 600);
  gateway.request = request;
  const press = (caption: string) => [...played.root.walk()].find(({ name }) => name === caption)!.click();
  press('＋');
  press('锁定');
  // Both presses wait behind the shot, and take effect in turn once it is answered.
  expect([battle.weapon.level, battle.hand.isLocking]).toEqual([-1, false]);
  answer();
  await played.settle();
  expect([battle.weapon.level, battle.hand.isLocking]).toEqual([0, true]);
});

test('a tap while a free shot still flies has its shot once that has landed', async () => {
  const played = await enterRoom(38001);
  const shooting = { eventId: 1, kind: 'FreeBullets', phase: 'shooting', remainingShots: 5 };
  const shotsAfter = async (stage: number, pendingShots: number) => {
    played.battle.games.accept({ ...shooting, stage, pendingShots } as VoskSceneFeature);
    for (let i = 0; i < 20; i++) played.pass(50);
    await played.settle();
    return played.count('room.vosk.action');
  };
  await shotsAfter(1, 1);
  played.touch('down', 960, 600);
  played.touch('up', 960, 600);
  // The calls must run in this order. With one shot pending the tap is kept and nothing is sent;
  // with none pending it becomes the single action.
  expect([await shotsAfter(2, 1), await shotsAfter(3, 0)]).toEqual([0, 1]);
});
