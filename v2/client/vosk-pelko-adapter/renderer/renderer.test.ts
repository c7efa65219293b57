/*
 * Runs the renderer's driver against FakePelkoGame and checks what arrives in the game's model,
 * pointer, cannons and props. enter() builds the driver over the game's main and registry, lets it
 * enter a room of the test table, and hands back both together with helpers. The tests then push
 * the authority's word in through source, syncSessions or projectiles, or act as the game itself
 * would, and read the outcome from what the fake has recorded. Time moves only when a test calls
 * wait or a timer.
 */
import { describe, expect, test, vi } from 'vitest';
import { pelkoTable } from '../authority/testing/PelkoAtTable';
import type { ProjectilePose } from '../syncs/shots/projectile-pose';
import { createPelkoRenderer } from './create-renderer';
import { FakePelkoGame } from './testing/FakePelkoGame';

/**
 * A bank of 3 whole coins beside a seat that has 100, so that a test can tell which of the two the
 * model was given.
 */
const EXCHANGE = {
  schema: 1,
  ratio: '1:5',
  bank: { wholeCoins: '3', remainderUnits: 0, version: 0 },
  credit: '100',
} as const;

/**
 * The fields are laid over the table's own init, so a test names only what differs.
 */
function enter(fields: object = {}) {
  const table = pelkoTable();
  const init = { ...table.adapter.init(table.room.next()), ...fields };
  const game = new FakePelkoGame();
  let now = 1000;
  const driver = createPelkoRenderer(init, game.main, game.registry, () => now);
  // Taken once the driver is built but before it enters, so the values are those the driver has
  // put in place by then. The last test relies on that to see that they are gone again.
  const own = Object.getOwnPropertyDescriptors(game.model);
  driver.enter(init);
  const balance = (s: number, p: number) => driver.source({ opcode: 9, payload: { s, p } });
  const wait = (ms: number) => (now += ms);
  return { game, driver, own, balance, wait };
}

test('the game learns who plays, and at what', () => {
  const { game } = enter();
  const { model, setting, players, credits } = game;
  expect(model).toMatchObject({ _uid: 100, _loginName: 'Player 0', _base: '1:1', _exchangeRatio: 1, _balance: 100 });
  expect(model._aryScorePool).toEqual([[1], [2], [3], [4], [5]]);
  expect([setting.UserID, [...players], credits.get(1)]).toEqual([
    100,
    [
      [0, 100],
      [1, 101],
    ],
    100,
  ]);
  // The ratio 1:5 makes a coin worth 0.2, and the balance comes from the bank's 3 coins instead of
  // the seat's 100.
  expect(enter({ wdExchange: EXCHANGE }).game.model).toMatchObject({ _base: '1:5', _exchangeRatio: 0.2, _balance: 3 });
});

test('nobody but the authority writes the game’s model', () => {
  const { game, driver } = enter();
  const { model, messages } = game;
  // Entering has already sent messages, so only the difference from here on counts.
  const count = messages.length;
  // Called outside the gate's pass, this comes to nothing: seat 0 keeps its 100 and no opcode is
  // recorded.
  model.serverResBack({ type: '9', sendObject: { s: 0, p: 9999 } });
  expect(() => driver.source({ opcode: 9, payload: { s: 9, p: 1 } })).toThrow('PELKO_NUMBER');
  expect([messages.length, game.credits.get(0)]).toEqual([count, 100]);
});

describe('the pointer knows what the player has left', () => {
  test('for a shot, or nothing', () => {
    const { game, balance } = enter();
    game.bullets.cost = 30;
    // Each balance is sent first and the pointer read after it. At a cost of 30, 80 is passed on,
    // 29 becomes 0, and 30 still pays for one shot.
    const given = [80, 29, 30].map((credit) => (balance(0, credit), game.clickCredit));
    expect(given).toEqual([80, 0, 30]);
    // Another seat's balance must not reach the pointer of the game's own player.
    balance(1, 5);
    expect(game.clickCredit).toBe(30);
  });

  test('unless clicks are off, or the exchange is open', () => {
    const { game, driver, balance } = enter({ wdExchange: EXCHANGE });
    const mouse = game.main._gameLogic._mouseBehavior!;
    mouse.blockALL!();
    balance(0, 50);
    expect(game.clickCredit).toBe(0);
    // Unblocking syncs by force, so the 50 that came in meanwhile shows without a new balance.
    mouse.unBlockALL!();
    expect(game.clickCredit).toBe(50);
    driver.wdExchange(EXCHANGE, 'open');
    expect([game.clickCredit, driver.canFire()]).toEqual([0, false]);
  });
});

describe('props run as long as the authority says', () => {
  const session = (seat: number, fields: object) => ({
    seat,
    props: [{ type: 3 as const, count: 2, cooldownUntil: 0, activeUntil: 0, ...fields }],
  });

  test('from the middle on, for who comes later', () => {
    const { game, driver } = enter();
    const { model } = game;
    // At 10,000, seat 0 has 3 seconds of cooldown left and seat 1 has 2 seconds of its running
    // prop, which is what the model must count down.
    driver.syncSessions([session(0, { cooldownUntil: 13_000 }), session(1, { activeUntil: 12_000 })], 10_000);
    expect([model._props[3], model._propRunData[3]]).toMatchObject([{ count: 2 }, { time: 3, isRunning: true }]);
    expect(model._useCrazyProp).toEqual({ index: 1, open: true });
    expect(model._otherPlayerUseProp).toMatchObject([{ table: 1, time: 2 }]);
    // The same cooldown told again a second later must not start the prop anew, so usePropByTime
    // stays at one call.
    driver.syncSessions([session(0, { cooldownUntil: 13_000 })], 11_000);
    expect(model.usePropByTime).toHaveBeenCalledTimes(1);
    // The fake's own timer returns false, so true can only come from the driver's. Seat 1's 2
    // seconds outlast 1.9 and are over after 0.2 more.
    expect([model.playerUsePropTimer!(1.9), model._useCrazyProp.open]).toEqual([true, true]);
    expect([model.playerUsePropTimer!(0.2), model._useCrazyProp]).toEqual([false, { index: 1, open: false }]);
  });

  test('however late the page learns of it', () => {
    const { game, driver, wait } = enter();
    // Sets the clocks apart: the page is at 1,000 when the authority is at 10,000. After the wait
    // of 2,000 the authority's time is 12,000.
    driver.syncSessions([], 10_000);
    wait(2000);
    const use = { p: 3, s: 0, pt: 30_000, st: 10_000 };
    // The use began at 10,000, so 2 of its 30 seconds have passed. It is active until 15,000,
    // which leaves 3 seconds: 2.9 are not enough to end it, 3.1 are.
    driver.source({ opcode: 19, payload: use, authority: { at: 10_000, activeUntil: 15_000 } });
    expect(game.model._propRunData[3]).toMatchObject({ time: 30, timeCount: 2 });
    game.model.playerUsePropTimer!(2.9);
    expect(game.model._useCrazyProp).toBeUndefined();
    game.model.playerUsePropTimer!(0.2);
    expect(game.model._useCrazyProp).toEqual({ index: 0, open: false });
  });
});

test('a cannon turns to what its shot is locked on', () => {
  const { game, driver } = enter();
  const cannons = game.main._guiSystem._cannonGuiCenter!;
  game.fish.add({ id: 'fish_1', type: 3 });
  game.fish._aryFishData[0]!.fishMesh.setPosition(70, 80);
  const shot = { nativeId: 'shot_1', nativeTarget: 'fish_1', lockMode: 'pelko-homing', seat: 1, weaponLevel: 2 };
  const flight = {
    position: { x: 0, y: 0 },
    direction: { x: 1, y: 0 },
    speed: 900,
    at: 5,
    bornAt: 5,
    aim: { x: 3, y: 4 },
  };
  driver.projectiles([{ ...shot, ...flight, free: false } as unknown as ProjectilePose], false);
  // The launch carries the shot's nativeId as its sn and names no seat, so the seat and the target
  // can only come from the projectile given before.
  game.bullets.beforeaddBullets({ sn: 'shot_1', info: { actionId: 'a', isCrazy: false } });
  expect(cannons.changeBulletStyle).toHaveBeenCalledWith(1, 3);
  expect(cannons.rotationCannon).toHaveBeenCalledWith(1, 70, 80);
  // The muzzle is at (960, 640) on the stage and the bullets' space begins at (960, 540), which
  // leaves (0, 100).
  expect(game.bullets.added[0]!.emitter2D).toEqual({ x: 0, y: 100 });
});

test('points change between the pointer, the paths and the stage', () => {
  const { driver } = enter();
  const point = { x: 10, y: 20 };
  // The pointer's node begins at (960, 500), so (10, 20) lies at (970, 520) on the stage, and
  // toMouse takes the same amount off again.
  expect(driver.toPath!(point)).toEqual({ x: 970, y: 520 });
  expect(driver.toMouse!(driver.toPath!(point))).toEqual(point);
  expect(driver.toLockPath!(point)).toEqual(point);
});

test('afterwards the game has all its members back, and is closed', () => {
  const { game, driver, own } = enter({ wdExchange: EXCHANGE });
  const { main, model } = game;
  driver.dispose();
  // A second dispose must do nothing more, which the single call of unscheduleAllCallbacks shows.
  // A reward that comes afterwards leaves no effect.
  driver.dispose();
  driver.roarReward({ fishId: 'fish_1', seat: 0, ordinal: 1, key: 'a', amount: 5 });
  expect([game.clickCredit, game.effects, main.node!.isValid]).toEqual([0, [], false]);
  expect(main.unscheduleAllCallbacks).toHaveBeenCalledTimes(1);
  for (const name of ['serverResBack', 'setRoomCredit', 'playerUsePropTimer'] as const) {
    expect(model[name]).not.toBe(own[name]!.value);
  }
  // updateFish belongs to the fake's class, so giving it back means that no own property of that
  // name stays on the object.
  expect(Object.keys(game.fish)).not.toContain('updateFish');
  expect(vi.isMockFunction(model.setRoomCredit)).toBe(true);
});
