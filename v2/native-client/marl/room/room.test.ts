/*
 * These tests play a whole room against a fake table: they touch the stage, let time pass and read
 * which commands went out. Most enter through enterTable, while those that must change the art or
 * the world first build a PlayedRoom and enter by themselves. pass moves the room on, settle lets
 * asynchronous work finish, and many tests need both before a result can be seen. Refusals are set
 * by command name and last until they are deleted.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { hitTest } from '../../../../engine/hit-test';
import { bubble } from '../../../../engine/node/events';
import { MENU_TOGGLE } from '../../../src/mirror-marl/art/seats';
import { shield } from '../../kit/controls/presses';
import { WHEEL_COVERS } from '../features/stage2/visual';
import { SETTINGS } from '../texts';
import { fakePlayer } from '../../../client/keel/testing/FakeRoom';
import { enterTable, PlayedRoom } from './testing/openTable';

beforeEach(() => {
  // The clock starts from a fixed time and stands still unless a test moves it, so counts of shots
  // don't depend on the machine.
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockReturnValue();
});
afterEach(() => vi.useRealTimers());

test('a player gets his seat, fires as fast as the room lets him, and leaves', async () => {
  const played = await enterTable(5005);
  // The order matters as well as the set: these four commands make up the whole entry, and nothing
  // else may be asked before the first touch.
  expect(played.asked.map(({ command }) => command)).toEqual(['1/0', '21/0', '21/2', '21/4']);
  expect(played.bodies('21/0')).toEqual([{ type: 1 }]);

  played.touch('down', 640, 200);
  // Twelve steps of 50 ms hold the finger down for 600 ms, in which three or four shots must go
  // out.
  for (let i = 0; i < 12; i++) {
    await played.settle();
    played.pass(50);
  }
  played.touch('up', 640, 200);
  const shots = played.bodies('21/8');
  expect(shots.length).toBeGreaterThan(2);
  expect(shots.length).toBeLessThan(5);
  // A shot aimed at a point names fish 0, unlike a locked one, which carries the number of its
  // fish.
  expect(shots[0]).toMatchObject({ bulletid: '1', fishid: '0' });

  await played.room.leave();
  expect(played.told.at(-1)).toBe('closed ');
});

test('a leave that fails lets the player try again', async () => {
  const played = await enterTable(5005);
  played.refusals['21/12'] = 'REQUEST_TIMEOUT';
  await expect(played.room.leave()).rejects.toThrow('REQUEST_TIMEOUT');
  // Without this the second leave would be refused as well.
  delete played.refusals['21/12'];
  await played.room.leave();
  expect(played.told.at(-1)).toBe('closed ');
});

test('whoever has asked to go already can ask again in the sound panel when he has to stay', async () => {
  const played = await enterTable(5005);
  const { sounds, layers } = played.battle.table;
  played.refusals['21/12'] = 'REQUEST_TIMEOUT';
  // The first request to go isn't awaited: it is still under way or has failed when the panel asks
  // again.
  played.room.exit();
  sounds.openPanel(layers.scene, () => played.room.leave());
  const press = async () => {
    // The label only carries the text; its parent takes the click. The tree is searched anew for
    // each press, so a panel that was rebuilt in between would still be found.
    const out = [...layers.scene.walk()].find((node) => 'text' in node && node.text === SETTINGS.backOrOut[1]);
    bubble(out!.parent!, 'click', {});
    await played.settle();
  };
  await press();
  expect(played.told.at(-1)).toBe('REQUEST_TIMEOUT');
  delete played.refusals['21/12'];
  await press();
  expect(played.told.at(-1)).toBe('closed ');
});

test('a receipt that is refused again and again does not stop fire', async () => {
  const played = await enterTable(5005);
  const { gun, port } = played.battle.table;
  const stopped = vi.spyOn(gun, 'stop');
  played.refusals['21/45'] = 'REFUSED';
  // The caller does learn of the refusal, but the gun must not be stopped by it.
  await expect(port.inTurn(21, 45, {})).rejects.toThrow('REFUSED');
  expect(stopped).not.toHaveBeenCalled();
});

test('the menu stays within reach while a wheel fills the screen', async () => {
  const { layers } = (await enterTable(5005)).battle.table;
  // A shield as large as a wheel's lies in the wheels layer, so the hit test below would return it
  // if that layer took touches before the menu.
  shield(layers.wheels.add(new SceneNode('wheel')), WHEEL_COVERS);
  const toggle = [...layers.scene.walk()].find(({ name }) => name === MENU_TOGGLE)!;
  // What is hit is a child of the toggle, hence the look at the parent's name.
  expect(hitTest(layers.scene, toggle.toStage({ x: 0, y: 0 }))?.parent?.name).toBe(MENU_TOGGLE);
});

test('the buttons of the menu are there only while it is open', async () => {
  const played = await enterTable(5005);
  const nodes = [...played.battle.table.layers.menus.walk()];
  const isShown = (name: string) => {
    // A node counts as shown when it and all its ancestors are visible. A name that isn't in the
    // tree would also give true, so the names asked for must exist.
    for (let node = nodes.find((each) => each.name === name); node; node = node.parent) if (!node.visible) return false;
    return true;
  };
  const toggle = nodes.find(({ name }) => name === MENU_TOGGLE)!;
  const shown = [isShown('exitBtnNode')];
  for (let twice = 0; twice < 2; twice++) {
    // Looked up before each press, because another child may be the visible one once the menu has
    // opened.
    const touch = toggle.children.findLast(({ visible }) => visible)!;
    bubble(touch, 'click', {});
    shown.push(isShown('exitBtnNode'));
    // Closing takes some frames: right after the second press the button is still shown, and after
    // six passes it is gone. That gives false, then true and true for opening, then true and false
    // for closing.
    for (let i = 0; i < 6; i++) played.pass();
    shown.push(isShown('exitBtnNode'));
  }
  expect([shown, isShown(MENU_TOGGLE)]).toEqual([[false, true, true, true, false], true]);
});

test('a neighbour’s bet stays when somebody comes', async () => {
  const played = await enterTable(5005);
  const { table, battle } = played;
  const { powers } = played.room.options.room;
  const { bets } = battle.table;
  const [, neighbour] = table.players;
  // The neighbour sits on seat 1 and shoots with the third power, which is how the room learns his
  // bet.
  const shot = { sessionId: neighbour!.sessionId, seat: 1, shotSeq: 1, direction: { x: 0, y: 1 } };
  table.happen('launch', { ...shot, betUnits: String(powers[2]), power: powers[2] });
  played.pass();
  expect(bets.of(neighbour!.displayId)).toBe(powers[2]);
  table.players = [...table.players, fakePlayer(2)];
  played.pass();
  // The newcomer, 102, begins at the lowest power, while the neighbour keeps the one he fired
  // with.
  expect([neighbour!.displayId, '102'].map((uid) => bets.of(uid))).toEqual([powers[2], powers[0]]);
});

test('the mark of a free seat lies as the game has drawn it', async () => {
  const played = new PlayedRoom(5005);
  // Seats 2 and 3 are drawn upside down. Placing the marks may change their size but must not lose
  // the sign of the vertical scale.
  const marks = [0, 1, 2, 3].map((seat) => new SceneNode(`seat ${seat}`).scale(1, seat < 2 ? 1 : -1));
  // Has to be replaced before the room is entered, which is why this test doesn't use enterTable.
  Object.assign(played.battle.table.art, { waitingSeats: async () => marks });
  await played.room.enter();
  played.pass();
  expect(marks.map(({ scaleY }) => Math.sign(scaleY))).toEqual([1, 1, -1, -1]);
});

test('a fish of the authority’s own is seen as its kind looks', async () => {
  const played = await enterTable(5005);
  const { table, battle } = played;
  // Symbol 10007 has no look of its own here; the kind "guest" leads to that of symbol 15.
  Object.assign(table.gateway.game.presentation, { specialVisuals: { guest: 15 } });
  const life = { bornAt: table.at - 6000, radius: 80 };
  table.swim('fish_7', 10_007, { kind: 'guest', ...life });
  played.pass();
  // The first pass tells the room of the fish, and the wait lets its picture load before the
  // second pass draws it.
  await played.settle();
  played.pass();
  expect(battle.table.world.fishScreen('fish_7')).toBeDefined();
});

test('a world that differs from the authority’s costs no seat', async () => {
  const played = new PlayedRoom(5005);
  const { world } = played.battle.table.art;
  // One seat is moved by a single unit, the smallest whole difference that entry must notice.
  const seats = world.cannon.seats.map((seat, i) => (i === 2 ? { ...seat, x: seat.x + 1 } : seat));
  Object.assign(played.battle.table.art, { world: { ...world, cannon: { ...world.cannon, seats } } });
  // Art and port get the same altered world, so they agree with each other and differ from the
  // authority alone.
  Object.assign(played.battle.table.port, { world: played.battle.table.art.world });
  await expect(played.room.enter()).rejects.toThrow('MIRROR_MARL_WORLD_AUTHORITY_MISMATCH');
  // The check comes before the command that takes a seat, so a refused player leaves none
  // occupied.
  expect(played.bodies('21/0')).toEqual([]);
});

test('quick presses change the bet one after the other, and the label follows the authority', async () => {
  const played = await enterTable(5005);
  const { table } = played.battle;
  const { powers } = played.room.options.room;
  expect(table.bets.power).toBe(powers[0]);
  // The bet is already the lowest, so this press sends nothing. The two after it send the second
  // and the third power in turn, though neither answer has come yet.
  table.changeBet(-1);
  table.changeBet(1);
  table.changeBet(1);
  await played.settle();
  expect(played.bodies('21/10')).toEqual([{ multi: powers[1] }, { multi: powers[2] }]);
  expect(table.bets.power).toBe(powers[2]);
  // What was fired on and on has to be asked for anew.
  played.touch('down', 640, 200);
  await played.settle();
  // Automatic fire is on when the bet goes down. The change puts the gun back to normal, so the
  // second that follows adds no shot to the one fired by touch.
  table.gun.setMode('auto');
  table.changeBet(-1);
  await played.settle();
  played.pass(1000);
  await played.settle();
  expect([played.bodies('21/8').map(({ multi }) => multi), table.gun.mode]).toEqual([[powers[2]], 'normal']);
});

test('a lock follows its fish, and a touch beside all fish keeps it', async () => {
  const played = await enterTable(5005);
  const { table } = played.battle;
  // Born six seconds ago, so that the fish is already under way on its path and can be touched.
  played.table.swim('fish_7', 15, { bornAt: played.table.at - 6000, radius: 80 });
  played.pass();
  await played.settle();
  played.pass();
  table.gun.setMode('lock');
  const { x, y } = table.world.fishScreen('fish_7')!;
  played.touch('down', x, y);
  played.touch('up', x, y);
  expect(played.room.hand.fish?.id).toBe('fish_7');
  expect(played.bodies('21/8').at(-1)).toMatchObject({ fishid: '7' });
  // No fish swims at this point, and the lock must survive the touch.
  played.touch('down', 640, 30);
  expect(played.room.hand.fish?.id).toBe('fish_7');
  // Once the fish has left the table, the next pass must clear the lock.
  played.table.fish = [];
  played.pass();
  expect(table.gun.lockTarget).toBeUndefined();
});

test('automatic fire goes where the player points, unless he has chosen kinds of fish', async () => {
  const played = await enterTable(5005);
  const { gun } = played.battle.table;
  const shots = async () => {
    played.pass(1000);
    await played.settle();
    return played.bodies('21/8').length;
  };
  // No fish of kind 15 is in the room, so automatic fire has nothing to aim at and waits.
  gun.setAutomaticTargets([15]);
  expect(await shots()).toBe(0);
  // Choosing the mode by itself drops the chosen kinds, and one shot goes out without any fish.
  // The counts are totals since entry.
  gun.setMode('auto');
  expect(await shots()).toBe(1);
});

test('a command stops fire, but for automatic fire that a show holds back', async () => {
  const played = await enterTable(5005);
  const { gun, port, claims } = played.battle.table;
  const command = () => port.sourceAction(21, 19, {});
  gun.setAutomaticTargets([15]);
  // While a show holds fire back, the same command must leave the automatic mode on; once the mock
  // is restored, it ends it.
  const show = vi.spyOn(claims, 'holdsFire', 'get').mockReturnValue(true);
  await command();
  expect(gun.mode).toBe('auto');
  show.mockRestore();
  await command();
  expect(gun.mode).toBe('normal');
  played.touch('down', 640, 200);
  await played.settle();
  // The finger is still down here. Neither the passing time nor the move may start fire again, so
  // the single shot from before stays the only one.
  await command();
  played.pass(1000);
  played.touch('move', 600, 200);
  played.pass(1000);
  expect(played.bodies('21/8')).toHaveLength(1);
});

test('a part that fails neither ends the connection nor keeps the others from drawing', async () => {
  const report = vi.fn();
  vi.stubGlobal('reportError', report);
  const played = await enterTable(5005);
  const draw = vi.fn();
  // Drawing this part throws. It is added ahead of the working one, so the working one is reached
  // only if the error is caught for each part.
  const broken = { draw: () => played.battle.table.art.clip('nothing').node.child('x')!.at(1, 1), follow: () => null! };
  played.battle.table.parts.add(broken, { draw });
  expect(() => played.pass()).not.toThrow();
  expect(draw).toHaveBeenCalled();
  // A single pass makes a single report: the error is passed on, not swallowed.
  expect(report).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});

test('automatic fire leaves a refused fish alone for a moment', async () => {
  const played = await enterTable(5005);
  const { table, battle } = played;
  for (const id of ['fish_7', 'fish_8']) table.swim(id, 15, { bornAt: table.at - 6000, radius: 80 });
  played.pass();
  await played.settle();
  const refusals = ['MIRROR_MARL_LOCK_TARGET_UNAVAILABLE'];
  // The list holds one refusal and pop takes it away, so the first shot fails and all later ones
  // succeed.
  table.gateway.onFire = () => (refusals.length > 0 ? Promise.reject(new Error(refusals.pop())) : {});
  battle.table.gun.setAutomaticTargets([15]);
  // Two seconds of fire: the refused fish 7 must not be tried again within them, while fish 8
  // keeps being shot at.
  for (let i = 0; i < 20; i++) {
    played.pass(100);
    await played.settle();
  }
  const [first, ...others] = played.bodies('21/8').map(({ fishid }) => fishid);
  expect([first, new Set(others)]).toEqual(['7', new Set(['8'])]);
});
