/*
 * Plays game 14003 in a real browser page against a simulated table, and checks both what the game
 * shows and what it tells the page. A test changes the table's room, calls play to bring the
 * change to the game, and polls until the game has followed. One page serves all tests, so fish,
 * modes and recorded messages carry over from one to the next. That is why many tests empty the
 * sea at their end, and some clear the recorded messages before they count shots.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { nodeNamed, setBox } from '../../hosted/kit/nodes';
import { VOSK_LOCK_UNAVAILABLE } from '../../v2/src/vosk/bridge';
import { toRadians } from '../../v2/src/vosk/numbers';
import { director, Label, Node, Vec2 } from '../../hosted/engine';
import { BONUS } from './bonus/codes';
import { SecretPackManager } from './bonus/SecretPackManager';
import { AutoShootManager } from './hand/AutoShootManager';
import { fishAt, lockableFish } from './hand/lockable-fish';
import { ShootManager } from './hand/ShootManager';
import { TouchManager } from './hand/TouchManager';
import { SoundPanel } from './hud/SoundPanel';
import type { GameMain } from './main/GameMain';
import { startBonus } from './main/shots';
import { model } from './room/GameModel';
import { HEIGHT, Layers, WIDTH } from './room/Layers';
import type { Fish } from './sea/Fish';
import { FishManager } from './sea/FishManager';
import { BulletManager } from './shots/BulletManager';
import { HostedPage } from './testing/HostedPage';

let page: HostedPage;

beforeAll(async () => {
  page = new HostedPage(14003);
  page.enter();
  await vi.waitFor(() => expect(page.says('vosk.bridge.ready')).toHaveLength(1), 20_000);
});
afterAll(() => page.dispose());

/**
 * Looked up anew at each call, by class name, so it works only once the page has entered its
 * scene.
 */
const main = () => director.getScene()!.getComponentInChildren('QuillvaneGameMain') as unknown as GameMain;
/**
 * Polls every 20 ms for up to 10 seconds, since the game follows a change only in later frames. If
 * the time runs out, the last failed expectation is what the test reports.
 */
const until = (check: () => void) => vi.waitFor(check, { timeout: 10_000, interval: 20 });

/** A finger on the sea, as the engine tells of it. */
const touch = (type: string, pointerId = 1, point = new Vec2(576, 900)) =>
  Layers.getInstance().touch.emit(type, { pointerId, point });
const { TOUCH_START, TOUCH_END } = Node.EventType;

test('without coins the cannon stops, until its player wants a shot again', async () => {
  const modes = AutoShootManager.getInstance();
  // The answer carries the sequence of the shot it refuses, which ties the refusal to that shot.
  const refuse = (sequence: unknown) =>
    page.say({ type: 'vosk.bridge.intent-error', code: 'INSUFFICIENT_COINS', requestSequence: sequence });
  modes.setAutoMode(true);
  await until(() => expect(page.says('vosk.intent.fire')).toHaveLength(1));
  refuse(page.says('vosk.intent.fire')[0]!.sequence);
  await until(() => expect(modes.isAutoMode).toBe(false));
  // A coin is 10,000 units, as 1234000 units show as 123.4 further down. One unit is therefore
  // 0.0001 coins, too little for a shot.
  page.table.room.players[0]!.balanceUnits = '1';
  page.play();
  await until(() => expect(model.creditOf(0)).toBeLessThan(1));
  modes.setAutoMode(true);
  await until(() => expect(modes.isAutoMode).toBe(false));
  // Still only the first shot: the second attempt ended in the game itself, without asking the
  // table.
  expect(page.says('vosk.intent.fire')).toHaveLength(1);
  page.table.room.players[0]!.balanceUnits = '1000000';
  // Later tests expect an exact number of fire messages, so the ones from here have to go.
  page.told.length = 0;
});

test('a long fish is touched from head to tail, though shots hit only its middle', async () => {
  page.table.addFish(26);
  page.play();
  const seen = () => FishManager.getInstance().all.find(({ type }) => type === 26);
  await until(() => expect(seen()).toBeDefined());
  const dragon = seen()!;
  const picture = dragon.node.findByName('fish')!;
  // A fixed size makes the limits known: 600 wide around the middle reaches from -300 to 300, so
  // 290 is inside and 310 outside.
  setBox(picture, [600, 200]);
  // The point starts in the picture's own coordinates and goes through the world to those of the
  // fish's parent, so the check holds however the fish is turned.
  const isTouched = (x: number) =>
    fishAt([dragon], dragon.node.parent!.fromWorld(picture.toWorld(new Vec2(x, 0)))) === dragon;
  expect([-310, -290, 290, 310].map(isTouched)).toEqual([false, true, true, false]);
  page.table.room.fish = [];
  page.play();
  await until(() => expect(seen()).toBeUndefined());
});

// The list of fish and the wave event may come together or one without the other, and the fish
// must make way properly in each case.
test.each([
  { told: 'with its fish', isListed: true, isTold: true },
  { told: 'before its fish are listed', isListed: false, isTold: true },
  { told: 'by its fish alone', isListed: true, isTold: false },
])('fish swim head first, also as they make way for a wave that is told $told', async ({ isListed, isTold }) => {
  const { table } = page;
  const { room } = table;
  // Born 5000 before the room's present time, so it is already on its way when first seen.
  const { id } = table.addFish(3, { bornAt: room.at - 5000 });
  page.play();
  const seen = () => FishManager.getInstance().all.find(({ type }) => type === 3);
  await until(() => expect(seen()).toBeDefined());
  const { node } = seen()!;
  /** 1 if it moves to where its head is, -1 if to its tail. */
  const headFirst = async (far: number) => {
    // Takes the two numbers, not the position object, so that the start stays fixed while the node
    // moves.
    const { x, y } = node.position;
    const way = () => ({ x: node.position.x - x, y: node.position.y - y });
    // Over a very short way the direction would be mostly rounding, so it is measured only after a
    // minimum distance.
    await until(() => expect(Math.hypot(way().x, way().y)).toBeGreaterThan(far));
    // The picture's head points opposite to its angle, hence the half turn. At an angle of 180
    // degrees the head is at a full turn, which is to the right; for a fish moving right the
    // cosine is then 1.
    const head = toRadians(node.children.at(-1)!.angle) + Math.PI;
    return Math.cos(head - Math.atan2(way().y, way().x));
  };
  // One digit of precision allows a difference below 0.05, which is a deviation of about 18
  // degrees.
  expect(await headFirst(5)).toBeCloseTo(1, 1);

  room.fish = room.fish.filter((fish) => fish.id !== id);
  const vosk = { schema: 1, sourceSymbolId: 1, ruleVersion: 'rule', sourceFormationId: 0 };
  // The wave's fish is born 3000 after the present, so the old fish still has time to make way.
  if (isListed) table.addFish(1, { pathId: 700_000, bornAt: room.at + 3000, vosk });
  if (isTold) room.happen('vosk-wave', { phase: 'started', sourceFormationId: 0 });
  page.play();
  // A longer way than before, so that the direction is that of making way and not of the swim that
  // preceded it.
  expect(await headFirst(300)).toBeCloseTo(1, 1);
  room.fish = [];
  page.play();
  await until(() => expect(seen()).toBeUndefined());
});

test('from a wave a fish that is only coming in draws back, and one that is caught stays where it is', async () => {
  const { table } = page;
  // Born only 50 before now, so it has barely begun its path when the wave starts.
  table.addFish(3, { bornAt: table.room.at - 50 });
  table.addFish(26);
  page.play();
  const manager = FishManager.getInstance();
  await until(() => expect(manager.all).toHaveLength(2));
  const [coming, caught] = manager.all as [Fish, Fish];
  const [from, held] = [coming.getPosition()!, caught.getPosition()!];
  // The catch has to come before the wave begins, because only then is there a caught fish for the
  // wave to pass over.
  manager.hitFish(caught.fishID, true, 20);
  manager.startFishComing({ index: 0, fishList: [] });
  // This is the node's live object: the wait below reads it repeatedly and would never end on a
  // copy.
  const { position } = coming.node;
  await until(() => expect(Math.hypot(position.x - from.x, position.y - from.y)).toBeGreaterThan(600));
  // Distance alone would also fit a fish that swam on across the sea. Being outside its edges
  // shows that it drew back.
  const isInSea = position.x > 0 && position.x < WIDTH && position.y > 0 && position.y < HEIGHT;
  expect([isInSea, caught.getPosition()]).toEqual([false, held]);
  table.room.fish = [];
  page.play();
  await until(() => expect(manager.all).toEqual([]));
});

test('a player fires, catches a fish, and picks a purse', async () => {
  const { table } = page;
  const [small, purse] = [table.addFish(3), table.addFish(27)];
  page.play();
  await until(() => expect(FishManager.getInstance().all.map(({ type }) => type)).toEqual([3, 27]));

  touch(TOUCH_START);
  // The pattern is an array of one, so it matches only while exactly one shot has been sent.
  await until(() => expect(page.says('vosk.intent.fire')).toMatchObject([{ rotation: 90, weaponLevel: -1 }]));
  touch(TOUCH_END);
  table.launch(1);
  page.play();
  await until(() => expect(BulletManager.getInstance().totalBulletScriptList).toHaveLength(1));

  table.capture(2, small);
  table.capture(3, purse, { sourceFeature: 'Secret' });
  // At 10,000 units to a coin this is the 123.4 that is expected below.
  table.room.players[0]!.balanceUnits = '1234000';
  page.play();
  await until(() => expect(FishManager.getInstance().all).toEqual([]));
  expect([model.creditOf(0), model.getPlayerData(0)!.state]).toEqual([123.4, BONUS.SECRET]);

  const pack = SecretPackManager.getInstance();
  pack.ifClickFlag = true;
  // The buttons count from 0, so the fourth one sends choice 3.
  pack.btnEnd(pack.crabBtnArr[3]!);
  await until(() => expect(page.says('vosk.intent.special')).toMatchObject([{ op: 'choose', choice: 3 }]));
  // Compared as a sorted set, since the order of the prizes is left open. Sorting as numbers
  // matters: as text, 10 would come before 2.
  expect(pack.scoreArr.map(({ string }) => Number(string)).sort((a, b) => a - b)).toEqual([2, 4, 6, 8, 10]);
  expect(page.says('vosk.bridge.error')).toEqual([]);
});

test.each([BONUS.LASER, BONUS.BOMB, BONUS.LIGHTNING])(
  'no purse tells the prize of bonus game %d before its end',
  async (code) => {
    const balance = () => nodeNamed(Layers.getInstance().seats, 'balance')!.getComponent(Label)!.string;
    // What was won before is on show by now.
    await until(() => expect(balance()).toBe(`${model.creditOf(0)}`));
    const before = balance();
    // Differs for each bonus code, so every run sees a new balance and cannot pass on the number
    // of the run before.
    const after = 200 + code;
    const seats = main().playerInfoUI;
    const show = seats.updatePureCreditBySeat.bind(seats);
    // Another event of the same state tells the balance before the game is heard of.
    vi.spyOn(seats, 'updatePureCreditBySeat').mockImplementationOnce((seat) => {
      show(seat);
      seats.playSeatBonusAnimationOn(0, code);
    });
    page.table.room.players[0]!.balanceUnits = `${after}0000`;
    page.play();
    await until(() => expect(model.creditOf(0)).toBe(after));
    // The model already has the new credit while the seat still shows the old one. Only the end of
    // the bonus game lets it through.
    expect(balance()).toBe(before);
    main()._onGetEndGame({ s: 0, b: code, w: -1, p: 0, fs: [] });
    await until(() => expect(balance()).toBe(`${after}`));
  },
);

test('fish that a lightning has caught stay under its lights, and the player keeps his cannon', async () => {
  const caught = page.table.addFish(3);
  page.play();
  await until(() => expect(FishManager.getInstance().all).toHaveLength(1));
  const [fish] = FishManager.getInstance().all;
  const { weaponLevel } = model.getPlayerData(0)!;
  // The message names a weapon level one higher than the player's, to show that the game does not
  // take it over.
  main()._onGetEndGame({ s: 0, b: BONUS.LIGHTNING, w: weaponLevel + 1, p: 0, fs: [{ id: fish!.fishID, r: 3 }] });
  expect(model.getPlayerData(0)!.weaponLevel).toBe(weaponLevel);
  const light = fish!.getPosition();
  // Real time passes here, in which a fish that is still swimming would have moved.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(fish!.getPosition()).toEqual(light);
  page.table.room.removeFish(caught);
  page.play();
  await until(() => expect(FishManager.getInstance().all).toEqual([]));
});

test('a net opens over the fish that was hit, though its bullet was never seen to fly', async () => {
  const fish = page.table.addFish(3);
  page.play();
  await until(() => expect(FishManager.getInstance().all).toHaveLength(1));
  // Noted before the capture, because the fish may be gone by the time the net opens.
  const { x, y } = FishManager.getInstance().all[0]!.node.position;
  const net = () => nodeNamed(Layers.getInstance().strikes, 'net')!;
  // No launch comes before this capture, so there is no bullet from which the net could take its
  // place.
  page.table.capture(20, fish);
  page.play();
  await until(() => expect(net()).toBeDefined());
  const { position } = net();
  // The fish swims on until the capture arrives, so the net may lie a little way from the noted
  // point.
  expect(Math.hypot(position.x - x, position.y - y)).toBeLessThan(60);
});

test('automatic fire takes the next fish when the authority refuses the best one, and leaves none locked', async () => {
  const modes = AutoShootManager.getInstance();
  const [small, great] = [page.table.addFish(3), page.table.addFish(12)];
  page.play();
  // Both fish must be lockable before automatic fire begins, or the small one might be chosen
  // first for lack of another.
  await until(() => expect([...lockableFish.next(undefined)]).toHaveLength(2));
  page.told.length = 0;
  // Frees the cannon from a lock that a bonus game in an earlier test may have left.
  ShootManager.getInstance().unlockShootByBonus();
  modes.setAutoMode(true);
  modes.setLockMode(true);
  const shots = () => page.says('vosk.intent.fire');
  await until(() => expect(shots()).toMatchObject([{ target: { id: great.id } }]));
  const { sequence, target } = shots()[0]!;
  // Names the refused target too, so the next shot has to go to the other fish.
  page.say({ type: 'vosk.bridge.intent-error', code: VOSK_LOCK_UNAVAILABLE, requestSequence: sequence, target });
  await until(() => expect(shots()[1]).toMatchObject({ target: { id: small.id } }));
  modes.setAutoMode(false);
  // Lock mode is the player's choice and stays on, but no single fish remains locked once
  // automatic fire ends.
  expect([modes.isLockMode, modes.getLockFish()]).toEqual([true, undefined]);
});

test.each([
  { when: 'behind a panel that the player has opened', halt: () => new SoundPanel(Layers.getInstance().panels).open() },
  { when: 'by itself after the game was halted', halt: () => director.pause() },
])('nothing fires $when', ({ halt }) => {
  const modes = AutoShootManager.getInstance();
  modes.setAutoMode(true);
  // No matching end follows, so the game itself has to forget the finger when it is halted.
  touch(TOUCH_START);
  halt();
  director.resume();
  // Checked at once, without polling: no frame can run between the halt and this line, so
  // everything must have been reset by then.
  expect([modes.isAutoMode, modes.getLockFish(), TouchManager.getInstance().isDown]).toEqual([false, undefined, false]);
});

test('a laser that is over before it was fired gives the cannon back', async () => {
  const { table } = page;
  const { room } = table;
  const shooter = ShootManager.getInstance();
  const carrier = table.addFish(28);
  page.play();
  const grant = table.grant({ type: 'free-magazine', nativeWeaponType: 128, remaining: 1 });
  table.capture(4, carrier, { sourceFeature: 'Laser', reward: '0', grant });
  page.play();
  await until(() => expect(shooter.isWaitingForShoot).toBe(true));
  // The feature vanishes and is listed as completed though no shot was fired, so only the room's
  // state can tell the game to stop waiting.
  room.features = [];
  room.family.completedFeatures = [{ grantId: 'grant_1', sessionId: 'session_0', paidUnits: '100000' }];
  page.play();
  await until(() => expect([shooter.isWaitingForShoot, shooter.isBonusLock]).toEqual([false, false]));
});

test('a won laser waits for a press of its own, which locks no fish', async () => {
  // Messages are recorded but not sent, so nothing answers the laser and it stays in its waiting
  // state.
  const asked = vi.spyOn(main(), 'sendMessage').mockReturnValue(undefined);
  // This finger is down before the laser is won. Lifting it later must not count as the laser's
  // shot.
  touch(TOUCH_START, 2);
  startBonus(main(), 0, 0, { b: BONUS.LASER, r: 0 });
  // Drops the messages sent while the bonus began, so that the checks below see only what the
  // fingers caused.
  asked.mockClear();
  await new Promise((resolve) => setTimeout(resolve, 300));
  touch(TOUCH_END, 2);
  expect([ShootManager.getInstance().isWaitingForShoot, asked.mock.calls]).toEqual([true, []]);
  const modes = AutoShootManager.getInstance();
  modes.setLockMode(true);
  // This test adds no fish of its own and needs one that earlier tests left in the sea.
  const at = FishManager.getInstance().all[0]!.getPosition()!;
  const tapFish = () => {
    touch(TOUCH_START, 3, new Vec2(at.x, at.y));
    touch(TOUCH_END, 3);
  };
  tapFish();
  const rotation = ShootManager.getInstance().calculateTolmoRotation(0, at);
  // Exactly one Start, aimed at the tapped fish: in lock mode the same tap would otherwise be one
  // that picks a target.
  await until(() => expect(asked.mock.calls).toMatchObject([['Start', { r: rotation }]]));
  expect(modes.getLockFish()).toBeUndefined();
  // Many tap twice.
  tapFish();
  main()._onGetEndGame({ s: 0, b: BONUS.LASER, w: -1, p: 0, fs: [] });
  expect(modes.getLockFish()).toBeUndefined();
});

test('a countdown tells when a won laser goes off by itself, as long as it waits', async () => {
  vi.spyOn(main(), 'sendMessage').mockReturnValue(undefined);
  const modes = AutoShootManager.getInstance();
  const left = () => nodeNamed(Layers.getInstance().seats, 'time')!.getComponent(Label)!.string;
  startBonus(main(), 0, 0, { b: BONUS.LASER, r: 0 });
  // Accepts 10 to 20, as some seconds may pass before the first look.
  await until(() => expect(left()).toMatch(/^(1\d|20)$/));
  modes.setAutoMode(true);
  // Automatic mode shortens the wait to at most 5 seconds, even when it is switched on during the
  // countdown.
  await until(() => expect(left()).toMatch(/^[1-5]$/));
  modes.setAutoMode(false);
  // The shot ends the wait, and the countdown has to go with it.
  ShootManager.getInstance().shootSpecial(90);
  await until(() => expect(left()).toBe(''));
});
