/*
 * Runs a real Battle on a browser stage and checks both what it shows and what it asks of its
 * driver. One view serves all tests, so it is cleared and its hooks are reset before each. `enter`
 * opens a room, `update` plays the driver's part after a change, and the intents write into `told`
 * in the order in which they arrive.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { stageIn } from '../../../client/src/ui/testStage';
import { SceneNode, type Stage } from '../../../engine/index';
import { bubble } from '../../../engine/node/events';
import { cannonPosition } from '../../src/combat/domain';
import { segmentHeading } from '../../src/presentation/shot-heading';
import { battleViewport } from '../battle-base/BattleLayout';
import type { BattleMember } from '../battle-base/records';
import { Battle } from './Battle';
import { BattleHeading } from './BattleHeading';
import type { BattleIntents } from './records';
import { alive, dragonSound, PymNativeCannon } from './testing/plain-pieces';

// The tests look at the view, not at the packs' art.
vi.mock('../pym/art/audio/sounds', () => import('./testing/plain-pieces'));
// Vitest lifts these calls above the imports, so Battle already gets the plain pieces although its
// import stands higher up.
vi.mock('../pym/cannons/PymNativeCannon', () => import('./testing/plain-pieces'));
vi.mock('../pym/controls', () => import('./testing/plain-pieces'));
vi.mock('../pym/magazines/Dragon7001Magazine', () => import('./testing/plain-pieces'));
vi.mock('../pym/money', () => import('./testing/plain-pieces'));
vi.mock('../pym/scene/shake/PymBackgroundLayer', () => import('./testing/plain-pieces'));
vi.mock('../pym/title/OmbrelRoomHud', () => import('./testing/plain-pieces'));

/**
 * In the room's units. With the credit scale of 100 that `enter` gives to a pack they read 1, 2
 * and 5; in the first generation they keep their values.
 */
const POWERS = [100, 200, 500];
const told: string[] = [];
let stage: Stage;
let battle: Battle;
let own: number;

const member = (seat: number, more: Partial<BattleMember> = {}): BattleMember => {
  return { seat, userId: `u${seat}`, sessionId: `s${seat}`, balance: '0', power: 200, ...more };
};

/** As the driver does after every change of the room. */
function update(selected = battle.table.selected, ...members: BattleMember[]) {
  // Seats that the caller leaves out get a default member, so the table is always full and the own
  // seat is always found.
  const others = [0, 1, 2, 3].filter((seat) => !members.some((each) => each.seat === seat));
  battle.update({ members: [...members, ...others.map((seat) => member(seat))] }, `u${own}`, 6, selected, 'me');
}

function enter(pack: number, seat = 0, selected = 200) {
  own = seat;
  battle.setPymSource(pack, pack ? 100 : 1);
  battle.open('room', POWERS, selected, '');
  update();
  // Opening a room can itself tell 'stop', as when the own seat differs from the last one.
  // Emptying the list leaves only what the test causes.
  told.length = 0;
}

beforeAll(async () => {
  stage = await stageIn(1280, 720);
  const intents: BattleIntents = {
    stop: () => told.push('stop'),
    onLeave: () => told.push('leave'),
    // The view only asks for a bet; it shows it once the driver updates the room. That happens
    // here within the call, so a test can read the new label right after the click.
    onPower: (bet) => {
      told.push(`bet ${bet}`);
      update(bet);
    },
    onMode: (mode) => told.push(mode),
  };
  battle = new Battle(stage.root, intents);
});
afterAll(() => stage.destroy());
beforeEach(() => {
  battle.clear();
  PymNativeCannon.changing = false;
  battle.canChangeBet = () => true;
  battle.pymPaidModeWeapon = () => 0;
  battle.pymControlsBlocked = () => false;
  dragonSound.mockClear();
});

/**
 * Measured from the cannon's point to the muzzle as it is really placed, so it tests the drawn
 * pose and not the angle stored in the station.
 */
const headingOf = (seat: number) => segmentHeading(cannonPosition(seat), battle.muzzleOrigin(seat));

test.each([0, 1, 2, 3])('from seat %d the own cannon stands below, and every cannon points along its shots', (seat) => {
  enter(7001, seat);
  const station = battle.ownStation!;
  expect(station.root.toStage({ x: 0, y: 0 }).y).toBe(660);
  const target = { x: 500, y: 340 };
  battle.aim(target);
  expect(headingOf(seat)).toBeCloseTo(segmentHeading(cannonPosition(seat), target));

  // Never the own seat: 0 pairs with 2, and 1 with 3. Only for another seat does a launch set the
  // shown bet and mode.
  const peer = (seat + 2) % 4;
  const from = cannonPosition(peer);
  // The first stretch of this flight has no length and so no direction, yet the cannon has to
  // point at the target.
  const projectiles = [{ id: 'p', startDelayMs: 0, flight: [from, from, target] }];
  battle.launch({ seat: peer, seq: 4, power: 500, pymMode: 'lock', at: 0, combat: { weaponId: 1, projectiles } });
  const fired = battle.stations.get(peer)!;
  expect(headingOf(peer)).toBeCloseTo(segmentHeading(from, target));
  // The room says 200 for this seat, so the 5 can only come from the launch: 500 / 100.
  expect(fired.native).toMatchObject({ state: { power: 5, powers: [1, 2, 5], mode: 'lock' } });
  expect([fired.power.text, fired.lastLaunch?.seq]).toEqual(['5', 4]);
  expect((fired.native as unknown as PymNativeCannon).attack).toHaveBeenCalledOnce();
});

// Rows with a `change` start from the middle bet of 200, where both buttons are open, so what
// closes them is the change alone.
test.each([
  { why: 'on the first bet of the first generation', pack: 0, selected: 100, minus: false, plus: true },
  { why: 'on its last', pack: 0, selected: 500, minus: true, plus: false },
  { why: 'on any bet of the second family', pack: 7003, selected: 500, minus: true, plus: true },
  { why: 'on a bet that the room lacks', pack: 7003, selected: 300, minus: false, plus: false },
  { why: 'under a dialog', pack: 7003, change: () => battle.setModal(true), minus: false, plus: false },
  { why: 'while leaving', pack: 7003, change: () => battle.setLeaving(true), minus: false, plus: false },
  {
    why: 'with free shots',
    pack: 7003,
    change: () => update(200, member(0, { magazine: { type: 5, remaining: 3, power: 1, cannonId: '1' } })),
    minus: false,
    plus: false,
  },
  {
    why: 'under an overlay',
    pack: 7003,
    // The view isn't told when a hook's answer changes. It compares the answer with that of its
    // last layout on each tick, so without the tick the buttons would stay open.
    change: () => {
      battle.pymControlsBlocked = () => true;
      battle.tick(0);
    },
    minus: false,
    plus: false,
  },
  {
    why: 'while the cannon changes',
    pack: 7003,
    change: () => {
      PymNativeCannon.changing = true;
      battle.tick(0);
    },
    minus: false,
    plus: false,
  },
])('$why the bet can go down: $minus, up: $plus', ({ pack, selected = 200, change, minus, plus }) => {
  enter(pack, 0, selected);
  // Has to follow `enter`, which ends any leaving and fills the seats with default members again.
  change?.();
  expect([battle.controls.minus.enabled, battle.controls.plus.enabled]).toEqual([minus, plus]);
});

test('a bet press ends the fire, asks, then shows; the first generation dips its cannon and waits for it', () => {
  enter(7001, 0, 500);
  const { plus } = battle.controls;
  bubble(plus.node, 'down');
  // The press alone already stops the fire, before the click chooses a bet. `splice` empties the
  // list, so the next check sees only the click.
  expect(told.splice(0)).toEqual(['stop']);
  plus.node.click();
  // Up from the last bet goes round to the first, 500 to 100, which the label shows as 1.
  expect(told).toEqual(['stop', 'bet 100']);
  expect([battle.ownStation!.power.text, dragonSound.mock.lastCall]).toEqual(['1', [1201]]);
  expect(battle.ownStation!.native).toMatchObject({ state: { power: 1 } });

  battle.clear();
  enter(0, 0, 100);
  // The second click comes while the cannon still changes and must not count; otherwise 'bet 500'
  // would follow.
  for (let presses = 0; presses < 2; presses++) plus.node.click();
  expect(told.filter((word) => word !== 'stop')).toEqual(['bet 200']);
  expect([battle.readyToFire, battle.ownStation!.power.text]).toEqual([false, 'x200']);
  // The view takes its time from `tick`, so a moment 400 ms ahead ends the change without any
  // waiting.
  battle.tick(performance.now() + 400);
  expect([battle.readyToFire, battle.controls.plus.enabled]).toEqual([true, true]);
});

test('news of a shot leaves the bet alone that the player has chosen since', () => {
  enter(7003, 0, 500);
  // The shot was fired with 100 in another mode, but for the own seat `launch` passes over both,
  // so the label stays at 500 / 100 = 5.
  battle.launch({ seat: 0, seq: 1, power: 100, pymMode: 'auto', at: 0, combat: { weaponId: 1, projectiles: [] } });
  expect(battle.ownStation).toMatchObject({ power: { text: '5' }, native: { state: { power: 5, mode: 'normal' } } });
});

test('an attack mode goes on and off by its button, and ends with a weapon that forbids it', () => {
  enter(7001);
  const { lock, auto } = battle.controls.modes;
  lock.node.click();
  expect([battle.pymMode, battle.ownStation!.native]).toMatchObject(['lock', { state: { mode: 'lock' } }]);
  lock.node.click();
  auto.node.click();
  expect(told).toEqual(['stop', 'lock', 'stop', 'normal', 'stop', 'auto']);
  expect(dragonSound.mock.calls).toEqual([[201], [202], [201]]);

  told.length = 0;
  battle.pymPaidModeWeapon = () => 12;
  // The tick notices that the bullet type went from 0 to 12 and stops the fire. `onModeLost` is
  // for free magazines only, so a paid weapon tells nothing more.
  battle.tick(0);
  expect(told).toEqual(['stop']);
  expect([lock.enabled, auto.enabled]).toEqual([true, false]);
});

test.each([
  { pack: 0, beside: 0 },
  { pack: 7004, beside: 0 },
  { pack: 7004, beside: 9 },
])("in pack $pack the room's name hides no cannon, with $beside more at each side", ({ pack, beside }) => {
  const parent = new SceneNode('screen');
  // With 9 more at each side the safe area runs from -9 over a width of 1298, and its middle is
  // still -9 + 649 = 640.
  new BattleHeading(parent).place(pack, battleViewport({ x: -beside, y: 0, width: 1280 + 2 * beside, height: 720 }));
  const { x, width } = parent.child('battle-heading')!;
  expect(x + width / 2).toBe(640);
});

test('coins fly to the money panel of the seat that they are for', () => {
  enter(7003, 3);
  const panels = { 3: [0, 634.5], 0: [398, 112], 1: [692, 112] };
  for (const [seat, [x, y]] of Object.entries(panels)) {
    // The position is given in `coinLayer`, which is flipped along with the field, so it is turned
    // into stage coordinates before it is compared.
    const target = battle.coinLayer.toStage(battle.creditCoinPosition(cannonPosition(Number(seat))));
    // The coin lies 18 across and 56 down in its panel, times the panel's scale: at 0.95 that
    // makes 17.1 and 53.2.
    expect(target.y - y!).toBeCloseTo(53.2);
    if (seat !== '3') expect(target.x - x!).toBeCloseTo(17.1);
  }
  // A point has to match a cannon's exactly; this one matches none and comes back unchanged.
  expect(battle.creditCoinPosition({ x: 240, y: 661 })).toEqual({ x: 240, y: 661 });
});

test('art that fails is reported once and costs nothing else', () => {
  const reported = vi.spyOn(console, 'error').mockImplementation(() => {});
  enter(7004);
  // Seat 1 is handled before seat 2, so the label on seat 2 proves that the update went on past a
  // failure. The second round repeats the same news, which must not be reported again.
  for (let times = 0; times < 2; times++) update(200, member(1, { power: 1300 }), member(2, { power: 500 }));
  expect(battle.stations.get(2)!.power.text).toBe('5');
  expect(reported).toHaveBeenCalledOnce();
  reported.mockRestore();
});

test('a seat taken by another session gets a station of its own, and a room leaves nothing behind', () => {
  const nodes = () => Array.from(stage.root.walk()).length;
  enter(7001);
  const [before, mine] = [battle.stations.get(2)!, battle.ownStation];
  // Same seat, other session: the old station has to go with all its nodes, while the own one
  // stays the same object.
  update(200, member(2, { sessionId: 'next' }));
  expect([before.root.destroyed, before.power.root.destroyed, battle.ownStation === mine]).toEqual([true, true, true]);

  battle.clear();
  // Counted after a first room has come and gone, so nodes that the view builds once and keeps
  // don't pass for leftovers. Any node lost per room would then add up over the twenty.
  const empty = nodes();
  for (let rooms = 0; rooms < 20; rooms++) {
    enter([0, 7001, 7003][rooms % 3]!);
    battle.clear();
  }
  expect([nodes(), alive.size, battle.root.visible, battle.pymMode]).toEqual([empty, 0, false, 'normal']);
});
