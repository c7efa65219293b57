/*
 * Plays short scenes in a room whose authority is a fake table, and checks the shots that leave,
 * the texts told to the player and the nodes in the layers. Each test gets a freshly entered room
 * under faked timers, so time moves only when the test lets it pass. The usual order is to change
 * the table or touch the pond, to let passes go by, and then to look. Answers to shots are taken
 * over through onFire where a test needs them late or refused.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SceneNode } from '../../../../engine/index';
import { bubble } from '../../../../engine/node/events';
import { corvoBulletSpeed } from '../../../src/mirror-corvo/cannon';
import { BOSS_CONTRACT, GAUSS_CONTRACT, SCOPE_CONTRACT } from '../../../src/mirror-corvo/room-state';
import { PlayedRoom } from './testing/openRoom';

let played: PlayedRoom;

beforeEach(async () => {
  // Only these are faked. Promises still settle by themselves, which the tests with late answers
  // rely on.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance', 'Date'] });
  // Stubbed so that tests can count the errors that the room reports instead of throwing.
  vi.stubGlobal('reportError', vi.fn());
  played = new PlayedRoom();
  // Set before entering, so that the room's first state already has a scene.
  played.table.family = { corvoPresentation: { sequence: 1, backgroundId: 1, extraBetEnabled: true } };
  await played.enter();
  await played.pass();
});
afterEach(() => {
  played.room.dispose();
  vi.useRealTimers();
});

const flying = () => played.battle.pond.layers.shots.children.length;

test('a held finger fires at the pace of the room, and only what the authority takes is seen', async () => {
  played.touch('down', 120, 400);
  for (let i = 0; i < 10; i++) await played.pass();
  played.touch('up', 120, 400);
  // More than one shows that holding repeats the shot; fewer than five, that not every one of the
  // ten passes fires.
  expect(played.shots.length).toBeGreaterThan(1);
  expect(played.shots.length).toBeLessThan(5);
  // The touch at x 120 lies straight above the cannon, hence the angle of 0.
  expect(played.shots[0]).toMatchObject({
    bulletID: 'n1',
    bulletType: '1',
    fortAngle: expect.closeTo(0),
    lockFishID: '',
  });
  expect(flying()).toBe(played.shots.length);

  played.keel.onFire = () =>
    Promise.reject(Object.assign(new Error('INSUFFICIENT_COINS'), { code: 'INSUFFICIENT_COINS' }));
  // A refused shot must add nothing to the layer, and the code of its error has to reach the
  // player as a text.
  const before = flying();
  played.touch('down', 120, 400);
  await played.pass(300);
  expect([flying(), played.told.at(-1)]).toEqual([before, '余额不足，操作失败']);
});

/** Shots that leave within half a second. */
async function shotsNow(): Promise<number> {
  const { length } = played.shots;
  for (let i = 0; i < 10; i++) await played.pass();
  return played.shots.length - length;
}

test('a locked fish is followed until it goes or is refused; then the player touches the pond anew', async () => {
  const lock = async () => {
    // Born six seconds ago, so that it has already come some way along its path and can be
    // touched.
    const fish = played.table.addFish(4, { pathId: 9002, bornAt: played.table.at - 6000 });
    await played.pass();
    // Takes the first actor of the shoal, so no other fish may be in the pond when this is called.
    const { x, y } = played.battle.pond.view.point([...played.battle['shoal'].actors.values()][0]!.center!);
    played.touch('down', x, y);
    expect(await shotsNow()).toBeGreaterThan(1);
    expect(played.shots.at(-1)!.lockFishID).toBe(fish.id);
    return fish;
  };
  played.battle['toggleMode']('lock');
  const fish = await lock();
  // A second fish is there when the locked one goes. The finger is still down, yet no shot may
  // turn to the newcomer by itself, and the mode stays on.
  played.table.addFish(4, { pathId: 9001, bornAt: played.table.at - 6000 });
  played.table.removeFish(fish);
  await played.pass();
  expect([await shotsNow(), played.battle['aim'].mode]).toEqual([0, 'lock']);

  // The newcomer has to go, or lock() would touch it in place of its own fish.
  played.table.fish = [];
  await played.pass();
  await lock();
  const code = 'MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE';
  played.keel.onFire = () => Promise.reject(Object.assign(new Error(code), { code }));
  // One shot goes out and is refused; after that none follows, though the finger was never lifted.
  expect(await shotsNow()).toBe(1);
  expect(played.told.at(-1)).toBe('锁定目标已离开，请重新选择。');
});

test('when all fish flee, automatic fire rests until the next touch', async () => {
  played.battle['toggleMode']('auto');
  played.touch('down', 300, 300);
  // The finger is up again before the shots are counted, so those that follow are the automatic
  // ones.
  played.touch('up', 300, 300);
  expect(await shotsNow()).toBeGreaterThan(1);
  const events = [{ kind: 'getaway', sequence: 2, at: played.table.at }];
  // The scene moves from sequence 1 to 2 and brings the getaway as an event of that number.
  const scene = { sequence: 2, backgroundId: 1, extraBetEnabled: true, getawaySequence: 2, events };
  played.table.family = { corvoPresentation: scene };
  await played.pass();
  expect(await shotsNow()).toBe(0);
  played.touch('down', 300, 300);
  expect(await shotsNow()).toBeGreaterThan(1);
});

test('a fish that can not swim is left out, told once, and costs no other', async () => {
  // On a path that doesn't tell how they lie, only the gauss fish stands upright.
  const paths = played.battle.pond.art.paths as Map<number, object>;
  // A copy of path 9000 without its axes, put among the room's own paths under a free number.
  paths.set(77, { ...paths.get(9000), id: 77, axes: undefined });
  played.table.addFish(1, { pathId: 77 });
  const sound = [played.table.addFish(2, { pathId: 9000 }), played.table.addFish(203, { pathId: 77 })];
  await played.pass();
  // A second pass shows that the error isn't reported again with each frame.
  await played.pass();
  expect([...played.battle['shoal'].actors.keys()]).toEqual(sound.map(({ id }) => id));
  expect(reportError).toHaveBeenCalledOnce();
});

const BUDGET = { totalBudget: '900', budgetRemaining: '900', unusedRefundPerShot: '30' };

// The grant's count comes under either name. Without the news, the room has to learn of the cannon
// from the table's features alone.
test.each([
  { count: 'freeCount', isTold: true },
  { count: 'remaining', isTold: true },
  { count: 'freeCount', isTold: false },
])(
  'a gauss cannon fires its own shots and goes, with "$count" in its record, and with news of it: $isTold',
  async ({ count, isTold }) => {
    // With isTold false this tells nothing, and the later calls need no condition of their own.
    const happen = (fields: object) => isTold && played.table.happen('impact', fields);
    const [bet] = played.battle.pond.bets;
    const gauss = {
      contract: GAUSS_CONTRACT,
      grantId: 'g1',
      power: bet,
      basisPower: bet,
      extraBetMode: 1,
      ...BUDGET,
      freeCount: 30,
      baseFreeCount: 30,
      triggerCount: 0,
      maxRetriggers: 4,
      expiresAt: played.table.at + 60_000,
    };
    // First blanks the freeCount that comes with the spread, then writes 30 under the name being
    // tested. For "remaining" the record is left with freeCount undefined and remaining 30.
    const grant = { type: 'free-magazine', sessionId: 'session_0', ...gauss, freeCount: undefined, [count]: 30 };
    played.table.features = [grant as never];
    const won = { ...gauss, phase: 'grant', effectId: 'g1:0', addedFreeCount: 30 };
    happen({ captured: true, reward: '500', gauss: won });
    await played.pass();
    played.touch('down', 300, 300);
    // The cannon changes before it fires.
    for (let i = 0; i < 30; i++) await played.pass();
    played.touch('down', 300, 300);
    await played.pass(300);
    // The free shot costs what the grant was won with, here the room's first bet.
    expect(played.shots.at(-1)).toMatchObject({ bulletType: '3', totalBet: bet });
    expect(played.battle.seats.own!.type).toBe(4);

    // What he wins now hangs at the same place, and is to be read.
    played.battle['awards'].medal('medalD', 0, 500, 1, 'idle');
    const drawn = [...played.room.layer.walk()];
    const freeShots = drawn.indexOf(played.battle.seats.plateOf(0)['free']);
    // What comes later in the walk is drawn later, so the medal must have the higher index to lie
    // over the count.
    expect(drawn.findIndex(({ name }) => name === 'medal')).toBeGreaterThan(freeShots);

    const end = { ...gauss, phase: 'finish', effectId: 'g1:1', hitRewardUnits: '0', unmatchedRewardUnits: '900' };
    // The grant disappears together with the news of its end. When nothing is told, its absence
    // alone has to bring the normal cannon back.
    played.table.features = [];
    happen({ captured: false, reward: '900', gauss: end });
    for (let i = 0; i < 60; i++) await played.pass();
    expect(played.battle.seats.own!.type).toBe(1);
    expect(played.battle['gauss'].isChanging).toBe(false);
    // The medal hung by hand above has to be gone by now, too.
    expect(played.battle['medals']['medals'].size).toBe(0);
  },
);

test('no more free shots are fired than there are, however old the state is that counts them', async () => {
  const [bet] = played.battle.pond.bets;
  const grant = { contract: GAUSS_CONTRACT, grantId: 'g1', power: bet, basisPower: bet, ...BUDGET, freeCount: 2 };
  played.table.features = [{ type: 'free-magazine', sessionId: 'session_0', ...grant } as never];
  // Each answer is dated five seconds ahead, so the states that arrive meanwhile are older than
  // the shots and still count two as free. The room has to subtract its own shots.
  played.keel.onFire = () => ({ at: played.table.at + 5000 });
  await played.pass();
  played.touch('down', 300, 300);
  for (let i = 0; i < 20; i++) await played.pass(100);
  // Exactly two in twenty passes with the finger down: no third free shot, and no paid one in its
  // place.
  expect(played.shots.map((shot) => shot?.bulletType)).toEqual(['3', '3']);
});

/**
 * Gives seat 0 a lightning grant that lasts until expiresAt, and lets the room hear of it.
 */
async function winLightning(expiresAt: number) {
  const [bet] = played.battle.pond.bets;
  const grant = { active: true, grantId: 'l1', power: bet, basisPower: bet, extraBetMode: 1, expiresAt };
  const row = {
    sessionId: 'session_0',
    seat: 0,
    enabled: true,
    bankUnits: '0',
    bonusCumulativeRate: 0,
    bonusRateBase: 1,
  };
  // Added to the family, not put in its place, so that the scene set before entering remains.
  Object.assign(played.table.family, { lightningStates: [{ ...row, grant }] });
  await played.pass();
}

test('a lightning grant whose time has run out does not block the cannon', async () => {
  await winLightning(1);
  played.touch('down', 120, 400);
  await played.pass(300);
  // Only the first shot is checked. The rest are compared with themselves, since their number
  // doesn't matter here.
  expect(played.shots).toMatchObject([{ bulletType: '1' }, ...played.shots.slice(1)]);
});

test('with the lock on, no paid shots follow the beam to its fish', async () => {
  await winLightning(played.table.at + 1000);
  played.battle['toggleMode']('lock');
  played.table.addFish(4, { pathId: 9002, bornAt: played.table.at - 6000 });
  await played.pass();
  const { x, y } = played.battle.pond.view.point([...played.battle['shoal'].actors.values()][0]!.center!);
  played.touch('down', x, y);
  // A single pass between down and up, enough for the beam to be asked for.
  await played.pass();
  played.touch('up', x, y);
  // A long wait with the finger up: if the lock had kept the beam's fish as its target, paid shots
  // would show by now.
  for (let i = 0; i < 100; i++) await played.pass();
  expect(played.shots.map((shot) => shot?.bulletType)).toEqual(['4']);
});

/**
 * The stage is left out altogether when there is none, and not sent as undefined; stage 0 is kept.
 */
const part = (fish: { id: string; symbolId: number }, reward: string, stage?: number) => ({
  fishId: fish.id,
  symbolId: fish.symbolId,
  reward,
  ...(stage !== undefined && { stage }),
});

test.each([
  { why: 'the lion', symbolId: 200, stages: 1 },
  { why: 'the bear', symbolId: 201, stages: 3 },
  { why: 'the whale', symbolId: 202, stages: 3 },
  { why: 'the whale without stages', symbolId: 202, stages: 0 },
])('$why takes others with it, one after the other, and the pond is clear again', async ({ symbolId, stages }) => {
  const swims = { pathId: 9002, bornAt: played.table.at - 6000 };
  const leader = played.table.addFish(symbolId, swims);
  const victims = [1, 2, 3].map((symbol) => played.table.addFish(symbol, swims));
  await played.pass();
  // With three stages the victims get 0, 1 and 2, with one stage all get 0, and without stages
  // none has one.
  const stageOf = (i: number) => (stages ? Math.min(i, stages - 1) : undefined);
  // The parts add up to the reward told below: 50 for the leader and three times 10 make 80.
  const parts = [part(leader, '50'), ...victims.map((fish, i) => part(fish, '10', stageOf(i)))];
  const blast = (index: number) => ({
    index,
    center: { x: 400, y: 200 },
    fishIds: victims.filter((_, i) => stageOf(i) === index).map(({ id }) => id),
  });
  // For 0 stages the plan is the number 0, and spreading that adds no fields. The whale then comes
  // without any word of stages.
  const plan = stages && { stageCount: stages, stages: Array.from({ length: stages }, (_, i) => blast(i)) };
  const special = { contract: SCOPE_CONTRACT, effectId: 'scope_1', symbolId, totalMultiple: 8, parts, ...plan };
  played.table.happen('impact', { fishId: leader.id, captured: true, reward: '80', special } as never);
  played.table.removeFish(leader, parts);
  await played.pass();
  // The lion's victims go at once with it, while the bear and the whale leave all three swimming
  // after the first pass.
  expect(played.battle['shoal'].actors.size).toBe(symbolId === 200 ? 0 : 3);
  for (let i = 0; i < 140; i++) await played.pass();
  expect(played.battle['shoal'].actors.size).toBe(0);
  // Hidden nodes may stay in the layer; only what can still be seen counts as left over.
  expect(played.battle.pond.layers.effects.children.filter(({ visible }) => visible)).toEqual([]);
  expect(reportError).not.toHaveBeenCalled();
});

test('presses on the controls wait for the answer of the shot that is under way', async () => {
  let answer = () => {};
  // Firing puts the promise's resolver into answer, so the shot stays under way until the test
  // calls it.
  played.keel.onFire = () => new Promise((resolve) => (answer = () => resolve({})));
  played.touch('down', 120, 400);
  await played.pass();
  played.touch('up', 120, 400);
  const { bets } = played.battle.pond;
  for (const caption of ['增加押注', '增加押注', '额外押注×3', '闪电炮']) played.press(caption);
  await played.pass();
  // None of the presses has taken effect yet: the stake is still the lowest bet.
  expect(played.battle['wager'].stake).toBe(bets[0]);
  answer();
  await played.pass();
  // Then they count in full: two steps up from bets[0] give bets[2], and the extra bet makes it
  // three times as much.
  expect(played.battle['wager'].stake).toBe(bets[2]! * 3);
});

test('a quick hit opens its net where the shot has come to, also when it is told before the shot is answered', async () => {
  const net = vi.spyOn(played.battle.pond, 'effect');
  // Turns the y of each net, which runs down in the plane, into its height above the cannon's
  // base.
  const heights = () =>
    net.mock.calls.filter(([name]) => name === 'net').map(([, { at }]) => 540 - at.y - played.base.y);
  let answer = () => {};
  // firedAt is declared one line further down. That works because the resolver reads it only when
  // answer() is called.
  played.keel.onFire = () => new Promise((resolve) => (answer = () => resolve({ at: firedAt })));
  const firedAt = played.table.at;
  played.touch('down', 120, 400);
  await played.pass();
  played.touch('up', 120, 400);
  // The hit is dated 300 ms after the shot, but told while the shot still has no answer.
  played.table.happen('impact', { shotSeq: 1, captured: false, at: firedAt + 300 } as never);
  await played.pass();
  // Without the answer it isn't known when the shot left, so no net may open yet.
  expect(heights()).toEqual([]);
  answer();
  await played.pass();
  // The shot went straight up for 0.3 seconds. A precision of -2 allows a difference of just under
  // 50 units.
  expect(heights()).toEqual([expect.closeTo(corvoBulletSpeed(1) * 0.3, -2)]);
});

test('the shots of whoever takes a seat are seen, though they are numbered as those of the player before him', async () => {
  const { players } = played.table;
  // Launches a shot from seat 1 and takes it away again, and gives back how many were seen after
  // each step: [1, 0] when all is well.
  const fire = async (sessionId: string) => {
    const shot = { sessionId, seat: 1, shotSeq: 1 };
    played.table.happen('launch', { ...shot, power: 1000, direction: { x: 0, y: 1 } });
    await played.pass();
    const seen = flying();
    played.table.happen('remove', shot);
    await played.pass();
    return [seen, flying()];
  };
  expect(await fire('session_1')).toEqual([1, 0]);
  const [own, other] = players;
  // The seat is empty for one pass, so that the room sees the first player go before the next one
  // comes.
  played.table.players = [own!];
  await played.pass();
  played.table.players = [own!, { ...other!, sessionId: 'session_2', userId: 'user_2', displayId: '102' }];
  await played.pass();
  // The same seat and the same shotSeq 1 as before. The new shot must not be taken for the one
  // that is already gone.
  expect(await fire('session_2')).toEqual([1, 0]);
});

/**
 * Captures a boss that evolves before it pays 800 units. It ends without a pass, so each test
 * decides how long the growing has gone on.
 */
const growingBoss = async () => {
  const fish = played.table.addFish(104, { pathId: 9002, bornAt: played.table.at - 6000 });
  await played.pass();
  const boss = { contract: BOSS_CONTRACT, symbolId: 104, extraOdds: 0, evoOdds: 4, captured: true, phase: 'evolution' };
  played.table.happen('impact', { fishId: fish.id, captured: true, reward: '800', boss } as never);
  played.table.removeFish(fish);
};

test('a player who may not leave while his boss pays can fire again afterwards', async () => {
  let refuse = () => {};
  // Leaving stays undecided until the test calls refuse().
  played.keel.leave = () => new Promise((_, reject) => (refuse = () => reject(new Error('NOT_NOW'))));
  await growingBoss();
  for (let i = 0; i < 20; i++) await played.pass();
  played.room.exit();
  // Long enough for the boss to be done, so that only the pending leave can still hold the cannon
  // back.
  for (let i = 0; i < 100; i++) await played.pass();
  refuse();
  await played.pass();
  played.touch('down', 300, 300);
  await played.pass(300);
  expect(played.shots.length).toBeGreaterThan(0);
});

test('the balance tells what a boss pays only after he has grown', async () => {
  const { balance } = played.battle.seats.plateOf(0);
  const show = vi.spyOn(balance, 'show');
  await growingBoss();
  // The table already has the 800 units, but the plate must go on showing the old balance while
  // the boss grows.
  played.table.players[0]!.balanceUnits = '1000800';
  for (let i = 0; i < 20; i++) await played.pass();
  expect(show.mock.lastCall).toEqual(['100.0000']);
  for (let i = 0; i < 40; i++) await played.pass();
  // 1000800 units are written as 100.0800, once the growing is over.
  expect(show.mock.lastCall).toEqual(['100.0800']);
});

test('a boss that grows before it pays lets the own cannon rest, and a finger held meanwhile fires afterwards', async () => {
  await growingBoss();
  for (let i = 0; i < 20; i++) await played.pass();
  // The finger goes down while the boss grows and isn't lifted, so the shots at the end come from
  // this same touch.
  played.touch('down', 300, 300);
  await played.pass(300);
  expect(played.shots).toEqual([]);
  for (let i = 0; i < 80; i++) await played.pass();
  expect(played.shots.length).toBeGreaterThan(0);
  expect(reportError).not.toHaveBeenCalled();
});

test('a player need not wait in a room that rests: its menu leads out', async () => {
  played.room.receive({ event: 'maintenance', body: {} });
  played.press('菜单');
  played.press('离开');
  // Moves the clock by nothing, but lets what the presses have started settle.
  await vi.advanceTimersByTimeAsync(0);
  expect(played.told.at(-1)).toBe('closed ');
});

test('a press beside the menu closes it, one that slides off a button there does not', () => {
  played.press('菜单');
  const menu = played.battle.pond.layers.menu.child('system-menu')!;
  // Sends the up to the node where the finger went down, then the click to the menu that holds it,
  // as when a finger slides off before it is lifted.
  const release = (pressed: SceneNode) => {
    bubble(pressed, 'up');
    bubble(menu, 'click');
    return played.battle.hud.isMenuOpen;
  };
  // The order matters: the first release has to leave the menu open, or the second would have
  // nothing to close.
  expect([release(menu.child('bar')!), release(menu)]).toEqual([true, false]);
});

test('leaving waits for what is under way, and closes the room', async () => {
  await played.room.leave();
  // The logout is the last thing asked of the authority, and the room tells that it is closed
  // after it.
  expect([played.asked.at(-1)!.command, played.told.at(-1)]).toEqual(['EV_GS_LOGOUT', 'closed ']);
});
