/*
 * Plays game 38002 in a hosted page against a fake table. A test changes the table or calls the
 * game's own handlers, has page.play() send the next state where needed, and waits until the game
 * shows the result or the page reports it. One page serves all the tests, so fish, balances and
 * bonus games carry over and their order matters.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { RedEnvelopeUI } from './bonus/RedEnvelopeUI';
import { BONUS } from './bonus/codes';
import { director, Label } from '../../hosted/engine';
import { nodeNamed } from '../../hosted/kit/nodes';
import { fishAt } from './hand/lockable-fish';
import { ShootManager } from './hand/ShootManager';
import type { CourtMain } from './main/CourtMain';
import { placeOnPath } from '../../v2/src/vosk/paths/path-point';
import { VOSK_PATHS, WD_BOSS_PACE, WD_BOSS_PATHS } from '../../v2/src/vosk/paths/path-table';
import { model } from './room/GameModel';
import { Layers } from './room/Layers';
import { BOSS } from './sea/CourtFishManager';
import { FishManager } from './sea/FishManager';
import { HostedPage } from './testing/HostedPage';

let page: HostedPage;

beforeAll(async () => {
  page = new HostedPage(38002);
  page.enter();
  // Loading takes a while, so this waits longer than until does.
  await vi.waitFor(() => expect(page.says('vosk.bridge.ready')).toHaveLength(1), 20_000);
});
afterAll(() => page.dispose());

/**
 * State reaches the game through messages and frames, so checks are repeated every 20 ms until
 * they hold, for ten seconds at most.
 */
const until = (check: () => void) => vi.waitFor(check, { timeout: 10_000, interval: 20 });

test('a set of fish is read with its member, and three red envelopes hold the prize', async () => {
  const { table } = page;
  const vosk = { schema: 1, sourceSymbolId: 19, ruleVersion: 'rule-1', setFishId: 7 };
  // Takes the third and fourth fish, both of type 18; the first two only have to appear in the
  // sea.
  const [, , envelope, plain] = [table.addFish(19, { vosk }), ...[3, 18, 18].map((type) => table.addFish(type))];
  page.play();
  const sea = () => FishManager.getInstance().all.map(({ type, option }) => [type, option.setFishID]);
  await until(() =>
    expect(sea()).toEqual([
      [19, 7],
      [3, undefined],
      [18, undefined],
      [18, undefined],
    ]),
  );

  // One that pays at once goes without a game.
  table.capture(1, plain!);
  // The same type of fish as the plain one, but the feature named here opens the game with the
  // three prizes.
  table.capture(2, envelope!, { sourceFeature: 'RedEnvelope' });
  page.play();
  const ui = RedEnvelopeUI.getInstance();
  await until(() => expect(ui.scoreArray).toHaveLength(3));
  // Four fish less the two captured.
  expect(sea()).toHaveLength(2);
  // Three cards are clicked, yet the page sends a single choice, that of the first card.
  for (const card of [4, 0, 2]) ui._onRedEnvelopeClick({ target: ui.redEnvelopeOne[card]!.node });
  await until(() => expect(page.says('vosk.intent.special')).toMatchObject([{ op: 'choose', choice: 4 }]));
  const opened = ui.redEnvelopeOne.filter(({ isOpen }) => isOpen).map(({ scoreLabel }) => Number(scoreLabel.string));
  // The amounts are decimal fractions, so their sum is compared with a tolerance.
  expect(opened.reduce((sum, amount) => sum + amount, 0)).toBeCloseTo(10, 4);
  expect(page.says('vosk.bridge.error')).toEqual([]);
});

test('a large fish is touched wherever it is seen', async () => {
  page.table.addFish(17);
  page.play();
  await until(() => expect(FishManager.getInstance().all.some(({ type }) => type === 17)).toBe(true));
  const fish = FishManager.getInstance().all.find(({ type }) => type === 17)!;
  const { x, y } = fish.node.position;
  // A touch 130 to the right of the fish's centre still finds it.
  expect(fishAt([fish], { x: x + 130, y })).toBe(fish);
});

test('the boss swims where the authority has him, and strikes at him stay in the pond', async () => {
  const { table } = page;
  // Skips the first path, because pathIndex 1 below means the second.
  const [, way] = WD_BOSS_PATHS.map((id) => VOSK_PATHS.get(id)!);
  // The boss swims WD_BOSS_PACE times as fast as the path's own time, so each path takes him that
  // much less.
  const pathDurationsMs = WD_BOSS_PATHS.map((id) => VOSK_PATHS.get(id)!.totalMs / WD_BOSS_PACE);
  table.room.fish = [];
  // The fish is added with the first path while the lifecycle puts him on the second; the position
  // is expected on the second.
  const boss = table.addFish(BOSS, { pathId: WD_BOSS_PATHS[0]! });
  const times = { warningAt: 1, spawnAt: 2, entryEndsAt: 3, endsAt: 4 };
  const course = { phase: 'active', pathIndex: 1, pathElapsedMs: 9000, pathDurationsMs };
  const bossLifecycle = { cycleId: 'boss_1', sourceId: 38002, origin: 'natural', fishId: boss.id, ...times, ...course };
  table.room.family.vosk = { schema: 1, ruleVersion: 'rule-1', bossLifecycle };
  page.play();
  const shown = () => FishManager.getInstance().all.find(({ type }) => type === BOSS)!;
  await until(() => expect(shown()).toBeDefined());
  // He goes on for a tenth of a second by himself.
  const { x, y } = placeOnPath(way!, 9000 * WD_BOSS_PACE);
  const { position } = shown().node;
  expect(Math.hypot(position.x - x, position.y - y)).toBeLessThan(60);

  const main = director.getScene()!.getComponentInChildren('WDGameMain') as unknown as CourtMain;
  // Drops earlier messages, so the shot below is the only one that can match.
  page.told.length = 0;
  // Lies outside the pond on both axes: 2100 comes back as 1920 and -40 as 0.
  main.sendSpShoot(90, { x: 2100, y: -40 });
  await until(() => expect(page.says('vosk.intent.fire')).toMatchObject([{ aimX: 1920, aimY: 0 }]));
});

test('what a strike has won shows, though its player strikes on', async () => {
  const main = director.getScene()!.getComponentInChildren('WDGameMain') as unknown as CourtMain;
  const balance = () => nodeNamed(Layers.getInstance().seats, 'balance')!.getComponent(Label)!.string;
  const strike = (w: number) => main._onSpin2({ id: 0, s: 0, wt: 6, r: 90, x: 900, y: 500, w, hs: [] });
  const before = balance();
  strike(23);
  // Units are ten-thousandths of a point: 1230000 makes 123.
  page.table.room.players[0]!.balanceUnits = '1230000';
  page.play();
  await until(() => expect(model.creditOf(0)).toBe(123));
  // The model already has 123 here, but the label still shows the old 100.
  expect([before, balance()]).toEqual(['100', '100']);
  // Keeps striking every 100 ms while the test waits, so the new balance has to show without a
  // pause between strikes.
  const others = setInterval(() => strike(0), 100);
  await until(() => expect(balance()).toBe('123'));
  clearInterval(others);
});

test('who leaves takes along the lights of his free bullets', async () => {
  const { table } = page;
  const { room } = table;
  const isLit = () => nodeNamed(Layers.getInstance().seats, 'lights') !== undefined;
  const free = { type: 'free-magazine', nativeWeaponType: 2, lockedWeapon: 3, itemKind: 'FreeBullets' };
  table.grant({ ...free, sessionId: 'session_1', seat: 1 });
  page.play();
  await until(() => expect(isLit()).toBe(true));
  // The next state has only the first player left and no features.
  Object.assign(room, { players: [room.players[0]], features: [] });
  page.play();
  await until(() => expect(isLit()).toBe(false));
});

test('free bullets right after another bonus game keep the cannon', async () => {
  const main = director.getScene()!.getComponentInChildren('WDGameMain') as unknown as CourtMain;
  const { table } = page;
  // The end of one bonus game and the grant of the next come with no pause between them.
  main._onGetEndGame({ s: 0, b: BONUS.RED_ENVELOPE, w: 1, p: 1, fs: [] });
  table.grant({ type: 'free-magazine', nativeWeaponType: 2, lockedWeapon: 3, itemKind: 'FreeBullets' });
  page.play();
  const cannon = () => [main.customBonusGameType, ShootManager.getInstance().isBonusLock];
  await until(() => expect(cannon()).toEqual([2, false]));
  // The other game gives the cannon back a moment later.
  await new Promise((resolve) => setTimeout(resolve, 1000));
  // Looked at once after a full second, because until would have passed before the other game
  // could interfere.
  expect(cannon()).toEqual([2, false]);
});

test('a free bullet that can’t leave yet is asked for again, and the player can fire as soon as they are over', async () => {
  const main = director.getScene()!.getComponentInChildren('WDGameMain') as unknown as CourtMain;
  // The choice of the red envelope is still under way.
  expect(main.sendMessage!('FreeShoot', { r: 90, l: 0 })).toBe(false);
  // Ends the game that held the free bullet back.
  main._onGetEndGame({ s: 0, b: 2, w: 1, p: 1, fs: [] });
  // The limit is one second instead of ten, since the lock has to go promptly.
  await vi.waitFor(() => expect(ShootManager.getInstance().isBonusLock).toBe(false), { timeout: 1000 });
});

test('a backpack whose list didn’t come in time stays closed when a later one does', () => {
  const main = director.getScene()!.getComponentInChildren('WDGameMain') as unknown as CourtMain;
  const { backpack } = main.achievementMsg;
  // Hands over an empty list and tells whether the backpack has opened.
  const take = () => {
    backpack.take([]);
    return backpack.node.active;
  };
  // The backpack is wanted both times. With activeTip in between, the list leaves it closed;
  // without it, the list opens it.
  backpack.isWanted = true;
  main.achievementMsg.activeTip();
  expect(take()).toBe(false);
  backpack.isWanted = true;
  expect(take()).toBe(true);
});
