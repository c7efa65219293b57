/*
 * Plays scripted moments against a hand on a simulated clock and compares the shots it fires,
 * written as one string. Small helpers turn calls on the hand into moments, and `play` runs them
 * frame by frame before it asks for the aim and records a shot. The last two tests do without that
 * loop's shots and ask directly whether a press still counts after a pause or a long wait.
 */
import { expect, test } from 'vitest';
import * as hands from './hand';
import type { Hand, Quarry } from './hand';
import { APP_HANDS, BATTLE_HAND, PAGE_HANDS, type HandRules } from './rules';

/**
 * Moments between two frames take effect in the next: a press at 5 and its lift at 6 both happen
 * at 20.
 */
const FRAME = 20;
/**
 * A multiple of `FRAME`, so that steady fire falls on exact frames: 0, 200, 400.
 */
const INTERVAL = 200;
/**
 * Not played itself: steady fire from 0 has its last shot at 800.
 */
const END = 1000;

/** A sea with fish of two kinds, each until its time. */
const FISH: readonly (Quarry & { readonly until: number; readonly x: number })[] = [
  { id: 'carp1', kind: 'carp', until: 500, x: 1 },
  { id: 'ray', kind: 'ray', until: Infinity, x: 2 },
  { id: 'carp2', kind: 'carp', until: Infinity, x: 3 },
];
const [CARP1, RAY] = FISH;

/**
 * `what` is given the time of the frame that runs it, not its own `at`. Functions that take only
 * the hand fit as well.
 */
type Moment = readonly [at: number, what: (hand: Hand, now: number) => void];

const down =
  (finger: number, x = 50) =>
  (hand: Hand, now: number) =>
    void hands.press(hand, finger, { x, y: 0 }, now);
const up = (finger: number) => (hand: Hand) => void hands.lift(hand, finger);
const to = (finger: number, x: number) => (hand: Hand) => void hands.move(hand, finger, { x, y: 0 });
/**
 * The lock goes on first, because `choose` treats a missing fish differently while it is on.
 */
const lock = (fish: Quarry | undefined) => (hand: Hand) => {
  hand.isLocking = true;
  hands.choose(hand, fish);
};
/**
 * Leaves the lock as it is; without a fish this is a touch into the water.
 */
const touch = (fish: Quarry | undefined) => (hand: Hand) => hands.choose(hand, fish);
/**
 * The fish is left alone for 1000 ms from this frame: a ray refused at 300 is fired at again at
 * 1300.
 */
const refuse = (fish: Quarry | undefined) => (hand: Hand, now: number) => hands.refuse(hand, fish!, now);
const automatic = (hand: Hand) => void (hand.isAutomatic = true);
/** Plays the moments, and gives the shots: when, and where to. */
function play(rules: HandRules, moments: readonly Moment[], end = END): string {
  const hand = hands.newHand(rules, { x: 0, y: 0 });
  const shots: string[] = [];
  // A copy, since the loop empties it and the table's own list must stay whole.
  const left = [...moments];
  for (let now = 0; now < end; now += FRAME) {
    // A fish is gone in the very frame of its `until`: carp1 has no place at 500, so the shot due
    // at 600 goes to carp2.
    const place = ({ id }: Quarry) => {
      const fish = FISH.find((each) => each.id === id);
      return fish && now < fish.until ? { x: fish.x, y: 0 } : undefined;
    };
    // Without a last fish all are offered, in the order of the list. The last one itself is among
    // its kind, so a lone ray can be taken up again.
    const next = (last: Quarry | undefined) => FISH.filter(({ kind }) => !last || kind === last.kind);
    // Moments of one frame run in their listed order. Only the first is looked at, so the list
    // must be sorted by time.
    while (left.length > 0 && left[0]![0] <= now) left.shift()![1](hand, now);
    // Asked in every frame, even when no shot is due, because this call also moves the hand on
    // from a fish that has gone. With 21008 the press thus ends at 500, and nothing is fired at
    // 600.
    const aim = hands.aim(hand, { place, next }, now);
    // A press that comes too early stays owed: made at 60 and lifted at 80, it is served at 200.
    if (!aim || !hands.isDue(hand, now)) continue;
    // Starts the interval and marks the press as served. Without it a shot would be due in each
    // frame.
    hands.fired(hand, now, INTERVAL);
    shots.push(`${now}:${aim.fish?.id ?? aim.at.x}`);
  }
  return shots.join(' ');
}

// prettier-ignore
test.each<{ why: string; rules: HandRules; moments: readonly Moment[]; end?: number; shots: string }>([
  { why: 'a finger that rests fires on and on', rules: APP_HANDS[14003], moments: [[0, down(1)], [450, up(1)]], shots: '0:50 200:50 400:50' },
  { why: 'a press between two frames has its shot', rules: APP_HANDS[21008], moments: [[5, down(1)], [6, up(1)]], shots: '20:50' },
  { why: 'a short press waits until the cannon is ready', rules: APP_HANDS[14003], moments: [[0, down(1)], [10, up(1)], [60, down(1, 60)], [80, up(1)]], shots: '0:50 200:60' },
  { why: 'a short press waits for a slow cannon too, and for one that counts from the answer', rules: APP_HANDS[38002], moments: [[0, down(1)], [10, up(1)], [60, down(1, 60)], [70, up(1)], [100, (hand, now) => hands.waitAnew(hand, now, 700)]], shots: '0:50 800:60' },
  { why: 'a short press whose shot was refused as too early has another', rules: APP_HANDS[14003], moments: [[0, down(1)], [10, up(1)], [60, hands.fireAgain]], shots: '0:50 200:50' },
  { why: 'but not when somebody has ended it meanwhile', rules: APP_HANDS[14003], moments: [[0, down(1)], [10, up(1)], [40, hands.letGo], [60, hands.fireAgain]], shots: '0:50' },
  { why: 'a second finger neither steers nor ends the press', rules: BATTLE_HAND, moments: [[0, down(1)], [100, down(2, 90)], [110, to(2, 80)], [150, up(2)], [300, to(1, 70)], [500, up(1)]], shots: '0:50 200:50 400:70' },
  { why: 'a press that somebody ends is over, until a finger comes down anew', rules: APP_HANDS[14003], moments: [[0, down(1)], [100, hands.letGo], [150, to(1, 70)], [500, up(1)], [600, down(1)], [610, up(1)]], shots: '0:50 600:50' },
  { why: 'the lock fires by itself, and goes on to the next of the kind', rules: BATTLE_HAND, moments: [[0, lock(CARP1)]], shots: '0:carp1 200:carp1 400:carp1 600:carp2 800:carp2' },
  { why: 'the lock waits until the player has chosen a fish', rules: APP_HANDS[21008], moments: [[0, lock(undefined)], [300, touch(RAY)]], shots: '300:ray 500:ray 700:ray 900:ray' },
  { why: 'a refused fish is left alone, and the next of its kind followed', rules: APP_HANDS[7011], moments: [[0, lock(CARP1)], [100, refuse(CARP1)]], shots: '0:carp1 200:carp2 400:carp2 600:carp2 800:carp2' },
  { why: 'the refusal of another one changes nothing; the only one is tried again after a second', rules: APP_HANDS[7011], moments: [[0, lock(RAY)], [100, refuse(CARP1)], [300, refuse(RAY)]], end: 1600, shots: '0:ray 200:ray 1300:ray 1500:ray' },
  { why: 'elsewhere the lock lets go of it, and the player chooses anew', rules: BATTLE_HAND, moments: [[0, lock(CARP1)], [100, refuse(RAY)], [300, refuse(CARP1)], [600, touch(RAY)]], shots: '0:carp1 200:carp1 600:ray 800:ray' },
  { why: 'a lock that takes no other fish waits for its own', rules: APP_HANDS[5009], moments: [[0, lock(RAY)], [100, refuse(RAY)]], end: 1400, shots: '0:ray 1100:ray 1300:ray' },
  { why: 'where the press ends with the locked fish, nothing is fired after it', rules: APP_HANDS[21008], moments: [[0, lock(CARP1)], [0, down(1)], [700, down(1, 60)]], shots: '0:carp1 200:carp1 400:carp1 700:60 900:60' },
  { why: 'with the lock on, the water is no target there', rules: APP_HANDS[38001], moments: [[0, lock(undefined)], [0, down(1)]], shots: '' },
  { why: 'where the player holds the trigger, the lock only aims', rules: APP_HANDS[14003], moments: [[0, lock(RAY)], [300, down(1)], [600, up(1)]], shots: '300:ray 500:ray' },
  { why: 'a fish that was touched without the lock is followed as long as the press', rules: APP_HANDS[5009], moments: [[0, touch(RAY)], [0, down(1)], [100, up(1)], [300, touch(undefined)], [300, down(1, 60)], [310, up(1)]], shots: '0:ray 300:60' },
  { why: 'where the lock outlasts the fire, it waits for another fish', rules: APP_HANDS[38001], moments: [[0, lock(CARP1)], [100, hands.stopFiring], [600, touch(RAY)]], shots: '0:carp1 600:ray 800:ray' },
  { why: 'elsewhere it ends with the fire', rules: APP_HANDS[21008], moments: [[0, lock(CARP1)], [100, hands.stopFiring], [600, touch(RAY)]], shots: '0:carp1' },
  { why: 'automatic fire goes where the player pointed last', rules: APP_HANDS[21008], moments: [[0, down(1)], [10, up(1)], [100, automatic], [500, hands.stopFiring]], shots: '0:50 200:50 400:50' },
  { why: 'automatic fire with the lock on goes on to the next fish', rules: PAGE_HANDS[14003], moments: [[0, lock(CARP1)], [0, automatic]], shots: '0:carp1 200:carp1 400:carp1 600:carp2 800:carp2' },
  { why: 'automatic fire looks for its fish', rules: APP_HANDS[7011], moments: [[0, automatic]], shots: '0:carp1 200:carp1 400:carp1 600:carp2 800:carp2' },
  { why: 'and the finger has no say in it', rules: APP_HANDS[7011], moments: [[0, automatic], ...FISH.map((fish): Moment => [0, refuse(fish)]), [0, down(1)]], shots: '' },
])('$why', ({ rules, moments, end, shots }) => {
  // Cases without an `end` pass undefined, which gives them the default.
  expect(play(rules, moments, end)).toBe(shots);
});

test('a room that stood still goes on without the press from before', () => {
  const hand = hands.newHand(APP_HANDS[21008], { x: 0, y: 0 });
  // All calls share one hand, so the times must rise.
  const isPressingAt = (now: number) => {
    hands.wake(hand, now);
    return hands.isPressing(hand, now);
  };
  // The first call always lets go, as no frame came before it. Made after the press, it would end
  // that too.
  hands.wake(hand, 0);
  hands.press(hand, 1, { x: 50, y: 0 }, 10);
  // The gaps are 20, 980 and 8000 ms. Only the last is longer than the 2000 that count as standing
  // still, and it ends the press although the finger was never lifted.
  expect([20, 1000, 9000].map(isPressingAt)).toEqual([true, true, false]);
});

test('a short press waits for whatever holds the cannon, such as a free shot that still flies, but not for ever', () => {
  const hand = hands.newHand(APP_HANDS[38001], { x: 0, y: 0 });
  hands.press(hand, 1, { x: 50, y: 0 }, 0);
  // From here only the owed shot keeps the press alive; a finger still down would count at any
  // time.
  hands.lift(hand, 1);
  const isPressingAfter = (held: number) => {
    for (let now = 0; now <= held; now += FRAME) hands.hold(hand, now);
    return hands.isPressing(hand, held + 400);
  };
  // After 1000 ms of holding, the question comes at 1400, within the 500 ms that a short press has
  // once the cannon is ready. The last comes at 3400, beyond the 3000 ms after which an owed press
  // is dropped whatever the cannon waits for.
  expect([1000, 2000, 3000].map(isPressingAfter)).toEqual([true, true, false]);
});
