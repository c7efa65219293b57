/*
 * Drives fire through a fake battle on a fake clock and checks the requests, texts and failures
 * that the battle gathers. Each test starts in room 7001 with an empty sea and one finger down, so
 * asking is enough for a shot unless something stands in the way. battle.answer decides how the
 * authority replies, and swapping it between shots plays refusals and late answers.
 */
import { letGo, lift, press } from '../../../src/hand/hand';
import { beforeEach, expect, test, vi } from 'vitest';
import { DomainError } from '../../../src/primitives';
import { state } from '../../main';
import { askForAim, setPymMode } from '../controls/attack-mode';
import { driver } from '../driver';
import { install } from '../room/install';
import { FakeBattle, fishRecord, snapshotOf } from '../testing/fake-battle';
import { fire } from './fire';
import { pickPymTarget } from './lock-target';

let battle: FakeBattle;

/** Asks for a shot, and hears the answer. */
const shoot = async () => {
  fire();
  // Advancing by 0 ms runs the waiting promise callbacks, so a reply that is ready has been dealt
  // with before the test goes on.
  await vi.advanceTimersByTimeAsync(0);
};

/** Lets the cannon's interval pass. */
const wait = () => vi.advanceTimersByTime(300);

beforeEach(() => {
  // The clock is faked before the battle is built, so that the tests move time by hand from the
  // start.
  vi.useFakeTimers({ now: 1_000_000 });
  battle = new FakeBattle(7001);
  install(snapshotOf(7001, []));
  press(state.hand, 1, { x: 640, y: 300 }, performance.now());
});

test('a held cannon fires at its own pace, and a refused shot keeps its number', async () => {
  await shoot();
  await shoot();
  wait();
  battle.answer = () => Promise.reject(new DomainError('FIRE_TOO_FAST'));
  await shoot();
  wait();
  battle.answer = () => ({});
  await shoot();
  // Four calls make three requests, because the second comes with no time passed. The refused shot
  // doesn't raise state.seq, so 2 is asked for again.
  expect(battle.requests.map(({ body }) => body.seq)).toEqual([1, 2, 2]);
  expect(battle.failures).toEqual([]);
});

test('a short press waits for a late answer, and until the cannon is ready', async () => {
  const play = async () => {
    for (let frame = 0; frame < 3; frame++, wait()) await shoot();
  };
  let answer = (_: object) => {};
  // Until `answer` is called the request stays open and driver.busy keeps further shots back.
  battle.answer = () => new Promise((done) => (answer = done));
  await shoot();
  lift(state.hand, 1);
  press(state.hand, 1, { x: 640, y: 300 }, performance.now());
  lift(state.hand, 1);
  await play();
  answer({});
  await vi.advanceTimersByTimeAsync(0);
  // An undefined attempt means that the cannon isn't ready. start then holds the press instead of
  // using it up, which has to last for the three frames that follow.
  const early = vi.spyOn(driver.fireCadence, 'tryStart').mockReturnValue(undefined);
  await play();
  early.mockRestore();
  await shoot();
  // One request from before the late answer and one for the short press, however many frames have
  // asked.
  expect(battle.requests).toHaveLength(2);
});

test.each([
  { why: 'nobody holds the cannon', change: () => letGo(state.hand) },
  { why: 'the line is down', change: () => (state.ws = { readyState: 3 } as never) },
  { why: 'a tide runs', change: () => (state.worldState!.tideEndsAt = Date.now() + 1000) },
  { why: 'a bonus game plays', change: () => (battle.scene.parts.packBonus = { blocking: true } as never) },
  { why: 'the menu is open', change: () => (driver.pymOriginalMenu = { isOpen: true, dispose() {} } as never) },
  { why: 'no fish is locked', change: () => (state.hand.isLocking = true) },
  {
    why: 'a free weapon is on its way',
    // With remaining 0 packShot no longer takes the magazine for free shots; the check for a
    // weapon in flight is what stops a paid one.
    change: () =>
      (state.room!.members[0]!.magazine = { type: 1, remaining: 0, inFlight: true, power: 1, cannonId: '1' }),
  },
])('no shot leaves while $why', async ({ change }) => {
  // The finger is down and the room is ready already, so a missing request comes from this change
  // alone.
  change();
  await shoot();
  expect(battle.requests).toEqual([]);
});

// The rows follow the branches of `refused`: a timeout lets go and logs a text, a code in ENDS
// lets go and fails, those in WAITS do nothing, and a code in no list only fails.
test.each([
  { code: 'REQUEST_TIMEOUT', held: false, texts: 1, failures: 0 },
  { code: 'INSUFFICIENT_COINS', held: false, texts: 0, failures: 1 },
  { code: 'WEAPON_OVERHEATED', held: true, texts: 0, failures: 0 },
  { code: 'FREE_WEAPON_IN_FLIGHT', held: true, texts: 0, failures: 0 },
  { code: 'BET_NOT_ALLOWED', held: true, texts: 0, failures: 1 },
])('after $code the cannon is held: $held', async ({ code, held, texts, failures }) => {
  battle.answer = () => Promise.reject(new DomainError(code));
  await shoot();
  expect([state.hand.finger === 1, battle.texts.length, battle.failures.length]).toEqual([held, texts, failures]);
});

test('who has to aim a free weapon is asked until he has fired that one', async () => {
  askForAim();
  await shoot();
  expect(driver.isAimAsked).toBe(false);
  state.room!.members[0]!.magazine = { type: 2, remaining: 5, power: 1, cannonId: '1' };
  wait();
  await shoot();
  // The first request had bulletType 0, so send left the question open. Type 2 is a free weapon's,
  // and its accepted shot leads to aimFound.
  expect(driver.isAimAsked).toBeUndefined();
});

test('when the authority refuses a locked fish, the player locks another one', async () => {
  install(snapshotOf(7001, [fishRecord('far', 'dragon7001_3'), fishRecord('near', 'dragon7001_3')]));
  for (const { node, data } of driver.fish.values()) {
    node.at(data.id === 'near' ? 610 : 560, 300).visible = true;
    // Unscaled, the pictures reach from x 530 to 690 for near and from 480 to 640 for far. The
    // pick at 612 falls on both, the one at 500 on far alone.
    node.draw.rect(-80, -40, 160, 80, { fill: '#ffffff' });
  }
  setPymMode('lock');
  expect(pickPymTarget(battle.scene, { x: 612, y: 310 })?.data.id).toBe('near');
  await shoot();
  expect(battle.requests[0]!.body).toMatchObject({ targetFishId: 'near', targetGeneration: 1, pymMode: 'lock' });
  wait();
  battle.answer = () => Promise.reject(new DomainError('PYM_LOCK_TARGET_UNAVAILABLE'));
  await shoot();
  wait();
  battle.answer = () => ({});
  await shoot();
  pickPymTarget(battle.scene, { x: 500, y: 310 });
  await shoot();
  // The second 'near' is the refused shot. hands.refuse sets that fish aside, so the next call
  // sends nothing until the player picks far.
  expect(battle.requests.map(({ body }) => body.targetFishId)).toEqual(['near', 'near', 'far']);

  // The great frost cannon passes through small fish.
  battle.scene.parts.specials = { selected: 13 } as never;
  wait();
  battle.answer = () => Promise.reject(new DomainError('PYM_LOCK_TARGET_UNAVAILABLE'));
  await shoot();
  wait();
  await shoot();
  // The refused shot is the fourth request. Weapon 13 can't hit this species, so loseTarget logs
  // its one text, and the last call finds no fish to fire at.
  expect([battle.requests.length, battle.texts.length]).toEqual([4, 1]);
});

test('automatic fire pressed in a tide leaves no button lit, and the lock waits for what comes after it', () => {
  state.worldState!.tideEndsAt = Date.now() + 1000;
  const after = (mode: 'auto' | 'lock') => {
    battle.scene.view.setPymMode(mode);
    setPymMode(mode);
    return [battle.scene.view.pymMode, state.hand.isAutomatic, state.hand.isLocking];
  };
  // In a tide setPymMode takes automatic fire back to normal, but lets the lock stand although no
  // shot can leave yet.
  expect([after('auto'), after('lock')]).toEqual([
    ['normal', false, false],
    ['lock', false, true],
  ]);
});
