/*
 * Runs the pelko game in a browser page against a simulated table, and checks both the messages
 * that the game sends and what the player sees. One page and one game are set up before the first
 * test and shared by the rest, so fish, points, seats and cannon that one test leaves behind are
 * what the next begins with, and the order of the tests matters. The usual step is to change the
 * table, let page.play carry that to the game, and wait until the game's own lists and panels
 * agree.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { Button, director, Label, Node, Vec2 } from '../../hosted/engine';
import { addNode } from '../../hosted/kit/nodes';
import { installVoskPelkoAdapter } from '../../v2/client/vosk-pelko-adapter/entry/install';
import { pelkoTable } from '../../v2/client/vosk-pelko-adapter/authority/testing/PelkoAtTable';
import { PELKO_BOSS_PATH } from '../../v2/src/vosk/paths/path-table';
import { PELKO_BOSS } from '../../v2/src/vosk/pelko-art/fish';
import { barePackage, canvas, HostedPage } from '../game/testing/HostedPage';
import { Fish1GameMain } from './main/GameMain';
import { registerPelko } from './modules';
import { Fish } from './sea/Fish';

/**
 * At five points to a coin this bank is worth 12 × 5 + 2 = 62 points, the number that the exchange
 * test expects.
 */
const BANK = { schema: 1, ratio: '1:5', bank: { wholeCoins: '12', remainderUnits: 2, version: 1 } };

let page: HostedPage;
let main: Fish1GameMain;

beforeAll(async () => {
  document.body.innerHTML = '<div id="GameDiv"><div><div id="GameCanvas"></div></div></div>';
  const files = barePackage({
    main: (bundle) => bundle.scene('scene/Launch', [canvas('Fish1GameMain')]),
    GameResources: () => {},
    Language_cn: () => {},
  });
  page = new HostedPage(38003, { files, register: registerPelko, install: installVoskPelkoAdapter }, pelkoTable());
  const init = page.table.adapter.init(page.table.room.next());
  const credit = init.members.find(({ seat }) => seat === init.ownSeat)!.balance;
  // The credit has to be that of the player's own seat, so it is taken from the same init that it
  // is sent with.
  page.say({ ...init, wdExchange: { ...BANK, credit } });
  // The scene is searched only after the game has reported itself ready, since the game's
  // component is found in the running scene.
  await vi.waitFor(() => expect(page.says('vosk.bridge.ready')).toHaveLength(1), 20_000);
  main = director.getScene()!.getComponentInChildren(Fish1GameMain)!;
});
afterAll(() => page.dispose());

const until = (check: () => void) => vi.waitFor(check, { timeout: 10_000, interval: 20 });
const sea = () => main._fishSystem._aryFishData.map(({ fishType }) => fishType);

test('a room with a bank begins with the exchange of coins into points', async () => {
  const panel = main._guiSystem._creditExchange;
  const button = (nth: number) => panel.node.getComponentsInChildren(Button)[nth]!;
  // An active panel may still be growing; the buttons are pressed once its scale has reached 1.
  await until(() => expect([panel.node.active, panel.node.scale.x]).toEqual([true, 1]));
  const [ten, hundred, , , all] = [0, 1, 2, 3, 4].map(button);
  ten!.click();
  // With 62 points in the bank ten can be taken, but a hundred cannot.
  expect([panel._exchange, hundred!.interactable]).toEqual([10, false]);
  all!.click();
  panel._enterGameBtn.emit(Node.EventType.TOUCH_START, { currentTarget: panel._enterGameBtn });
  await until(() => expect(page.says('vosk.intent.exchange')).toMatchObject([{ points: '62' }]));
  expect(all!.interactable).toBe(false);

  // The answer must name the operation that the game itself has begun, so its id is read from the
  // message that was sent.
  const { operationId } = page.says('vosk.intent.exchange')[0]!;
  const { protocol, gameType, gamePack, roomId, epoch, ownSeat } = page.table.adapter.init(page.table.room.next());
  // The bank after the exchange: its 62 points have become credit, and its version has gone from 1
  // to 2.
  const wdExchange = { ...BANK, bank: { wholeCoins: '0', remainderUnits: 0, version: 2 }, credit: '62' };
  const scope = { protocol, gameType, gamePack, roomId, epoch, ownSeat };
  page.say({ type: 'vosk.bridge.exchange', ...scope, operationId, wdExchange });
  await until(() => expect(panel.node.active).toBe(false));
});

const bullets = () => main._bulletSystem._aryBullets.length;

test('a player locks a fish, fires at it, and is paid for what the lightning takes along', async () => {
  const { table } = page;
  const path = { position: { x: 900, y: 500 } };
  const [lightning, other] = [table.addFish(22, path), table.addFish(3, path)];
  page.play();
  await until(() => expect(sea()).toEqual([22, 3]));

  main._gameLogic.lock(main._fishSystem.getFishById(lightning.id));
  Object.assign(main._fishSystem.getFishById(lightning.id)!.fishFlockUnit.position, path.position);
  // Each fish is now reported at one fixed point, so aiming does not depend on how far it has
  // swum.
  vi.spyOn(main._fishSystem, 'placeOf').mockReturnValue({ x: -60, y: -40 });
  // A press that is over before the next frame.
  const finger = { pointerId: 1, point: new Vec2(0, 0) };
  for (const type of [Node.EventType.TOUCH_START, Node.EventType.TOUCH_END]) main.stage.touch.emit(type, finger);
  // The press was at the middle of the screen, yet the shot names the locked fish as its target.
  await until(() => expect(page.says('vosk.intent.fire')).toMatchObject([{ target: { id: lightning.id } }]));

  // Only the lightning fish is captured, but the parts pay for both, so both must leave the sea.
  const parts = [lightning, other].map(({ id }) => ({ fishId: id, reward: '30000' }));
  table.capture(1, lightning, { parts });
  page.play();
  await until(() => expect(sea()).toEqual([]));
  expect(bullets()).toBe(0);
  // A message that the game could not handle would show here, even if the sea looks right.
  expect(page.says('vosk.bridge.error')).toEqual([]);
});

test('a shot that was on its way leaves the player the cannon that he has chosen since', () => {
  const { _model: model, _guiSystem: gui } = main;
  const [seat, before] = [model._playerTableId, model._weaponLevel];
  // Chosen after the shot below was fired: that shot still carries the old level in w and in si.a.
  model._weaponLevel = before + 1;
  const si = { x: 0, y: 0, a: `0_${before}_0_0`, c: false, f: false };
  model.serverResBack({ type: 14, sendObject: { s: seat, p: 100, id: 'late', w: before, l: -1, si } });
  // Draws the seats again, so that a level wrongly taken over from the late shot would be seen on
  // the cannon.
  gui.seat();
  expect(gui._cannonGuiCenter['cannons'][seat]!.level).toBe(before + 1);
  // The model is shared, so the old level is put back and the late shot's bullet is cleared away.
  model._weaponLevel = before;
  main._bulletSystem.cleanTable();
});

test('automatic fire leaves a fish alone that the authority refuses', async () => {
  const { _fishSystem: fish, _gameLogic: logic } = main;
  const swimming = [page.table.addFish(3), page.table.addFish(3)];
  page.play();
  await until(() => expect(sea()).toEqual([3, 3]));
  vi.spyOn(fish, 'placeOf').mockReturnValue({ x: -60, y: -40 });
  logic.setAutomatic([3]);
  // Each round reads the wanted fish anew and then drops the lock on it, as after a refusal. The
  // second round must choose the other fish, which gives two different ids.
  const ids = swimming.map(() => {
    const { id } = logic.wanted!.fish!;
    fish.removeFishAimLockByLockId(id);
    return id;
  });
  // Automatic fire ends before the fish are taken out, so it has nothing left to aim at.
  logic.setAutomatic([]);
  for (const each of swimming) page.table.room.removeFish(each);
  page.play();
  await until(() => expect(sea()).toEqual([]));
  expect(new Set(ids).size).toBe(2);
});

test.each(['automatic fire', 'a finger that stays down'])(
  '%s ends when the points run out, and the exchange opens',
  async (way) => {
    const { _gameLogic: logic, _guiSystem: gui, _fishSystem: fish } = main;
    const { table } = page;
    const [own] = table.room.players;
    const swimming = table.addFish(3);
    // Changes the balance at the table, not in the model, so the game learns of it the way it
    // would in play.
    const pay = (balanceUnits: string) => {
      Object.assign(own!, { balanceUnits });
      page.play();
    };
    pay('1000000');
    await until(() => expect(sea()).toEqual([3]));
    vi.spyOn(fish, 'placeOf').mockReturnValue({ x: -60, y: -40 });
    if (way === 'automatic fire') logic.setAutomatic([3]);
    else main.stage.touch.emit(Node.EventType.TOUCH_START, { pointerId: 1, point: new Vec2(0, 0) });
    // Without this the check for undefined further down would also pass if firing had never begun.
    expect(logic.wanted).toBeDefined();

    pay('0');
    const { node, _enterGameBtn: start } = gui._creditExchange;
    await until(() => expect([node.active, node.scale.x]).toEqual([true, 1]));
    // No TOUCH_END has been sent, so here it is the empty balance that ends the fire, not the
    // finger.
    expect(logic.wanted).toBeUndefined();
    // He may go on without points, to leave or to take a smaller cannon.
    start.emit(Node.EventType.TOUCH_START, { currentTarget: start });
    await until(() => expect(node.active).toBe(false));
    // Fish and points are put back as the next run of this test, and the tests after it, expect
    // them.
    table.room.removeFish(swimming);
    pay('1000000');
    await until(() => expect(sea()).toEqual([]));
  },
);

test('the dragon keeps his back up for the seats at the top, whichever side he looks in from', () => {
  expect(main.stage.isTurned).toBe(true);
  const way = { type: PELKO_BOSS, pathID: PELKO_BOSS_PATH, time: 0, createTime: 0 };
  const dragon = new Fish(main.stage, { id: 'dragon', ...way });
  // keepUpright flips the first child of the mesh, so the body is added there.
  const body = addNode(dragon.fishMesh, 'body');
  const backs = [
    { z: 0, w: 1 },
    { z: 1, w: 0 },
  ].map((turn) => {
    dragon.move(0);
    // Comes after move, which may set the mesh's own angle. With z 0 and w 1 the dragon is upright
    // and his body keeps scale 1; with z 1 and w 0 he is upside down, up is 1 - 2 = -1, and the
    // body is flipped to -1.
    dragon.fishMesh.setWorldRotation({ x: 0, y: 0, ...turn });
    dragon.keepUpright();
    // How far the body's top lies above its origin in the world; only the sign counts, so the
    // model's scale does not matter.
    return body.toWorld({ x: 0, y: 1, z: 0 }).y - body.toWorld({ x: 0, y: 0, z: 0 }).y;
  });
  dragon.fishMesh.destroy();
  expect(backs.map(Math.sign)).toEqual([1, 1]);
});

test('all learn who has caught the dragon, though he has left since', async () => {
  page.table.room.players.pop();
  page.table.addFish(3);
  page.play();
  // Waits until seat 1 is free in the model as well, or the name could still be read from the
  // seat.
  await until(() => expect([sea(), main._model._aryRoomInfo[1]]).toEqual([[3], null]));
  const [fish] = main._fishSystem._aryFishData;
  // The fish in the sea is of type 3; it is this row that calls the catch a dragon.
  const caught = { fid: fish!.id, ft: PELKO_BOSS, ws: 50 };
  // The show's steps come at once.
  const later = vi.spyOn(main, 'scheduleOnce').mockImplementation((step) => step());
  main._aniEffectViewSystem.hitFish({ s: 1, hf: { fid: fish!.id, bt: 0, d: true, kf: [caught] } });
  later.mockRestore();
  const words = main.stage.messages.getComponentsInChildren(Label).map(({ string }) => string);
  expect(words).toContain('Pla***');
});

test('fish swim on while the page is hidden, and ice holds those that were there', async () => {
  const { table } = page;
  table.addFish(3);
  page.play();
  await until(() => expect(sea()).toEqual([3]));
  const view = main._fishSystem;
  // The fish's live position, which move writes into, so later reads of it see each change.
  const { position } = view._aryFishData[0]!.fishFlockUnit;
  const clock = vi.spyOn(performance, 'now');
  const begin = performance.now();
  const goes = (seconds: number) => void clock.mockReturnValue(begin + seconds * 1000);
  goes(0);
  // The frame time handed over is 0 throughout, so any movement comes from the clock alone.
  view.renderFish(0);
  const { x } = position;
  goes(1);
  // No frame has come since.
  main.setStatus('frozen', Infinity);
  // The ice came at second 1, but the last frame was at second 0: the fish must first be brought
  // up to second 1 and then held there.
  const held = position.x;
  expect(held).not.toBe(x);
  goes(2);
  view.renderFish(0);
  expect(position.x).toBe(held);
  main.setStatus('calm', 0);
  goes(3);
  view.renderFish(0);
  expect(position.x).not.toBe(held);
  clock.mockRestore();
});
