import type { Point } from '../records/geometry';
import type { HandRules } from './rules';

/** A fish as the hand knows it. An id that comes back with another generation is another fish. */
export interface Quarry {
  readonly id: string | number;
  readonly generation?: number | undefined;
  readonly kind: string | number;
}

/** What the hand asks of the sea. Points are the room's own: the hand only keeps them. */
export interface Sea {
  /** Where a shot hits the fish now. Nothing for one that has gone, flees, or can't be followed. */
  place(fish: Quarry): Point | undefined;
  /**
   * Fish that may be followed next, the most wanted first. `last` was followed before. Asked only while one is sought. Those
   * that the authority has refused are passed over: whoever gives only one fish leaves them out (`isRefused`).
   */
  next(last: Quarry | undefined): Iterable<Quarry>;
}

/** What the cannon points at and, once the next shot is due, fires at. */
export interface Aim {
  readonly at: Point;
  readonly fish?: Quarry;
}

/** One finger on whatever takes it: the sea, a page that is turned, a card that is scratched. */
export interface Press {
  /** The one that is down. */
  finger: number | undefined;
  /** Where the player points, or did last. */
  point: Point;
  /** When he pressed, until that press has had its shot. */
  owedSince: number | undefined;
  /** The same of the press that had the last shot. */
  servedSince: number | undefined;
}

/**
 * The player's hand in a room, whatever the game: one finger on the sea, the fish that he follows, and how soon his cannon may
 * fire again. The room tells it what happens and asks it in each frame what to fire at. Times are of a steady clock.
 */
export interface Hand extends Press {
  rules: HandRules;
  isLocking: boolean;
  isAutomatic: boolean;
  fish: Quarry | undefined;
  /** Outlives the fish: another of its kind may come. */
  last: Quarry | undefined;
  /** Fish that the authority has refused, and until when they are left alone. */
  readonly refused: Map<string, number>;
  /** When a fish was last looked for. */
  soughtAt: number;
  firedAt: number;
  interval: number;
  /** When the last frame came, for `wake`. */
  wokenAt: number;
}

export const newPress = (point: Point = { x: 0, y: 0 }): Press => ({
  finger: undefined,
  point,
  owedSince: undefined,
  servedSince: undefined,
});

/** `start`: where the cannon points until the player does. */
export const newHand = (rules: HandRules, start: Point): Hand => ({
  ...newPress(start),
  rules,
  isLocking: false,
  isAutomatic: false,
  fish: undefined,
  last: undefined,
  refused: new Map(),
  soughtAt: -Infinity,
  firedAt: -Infinity,
  interval: 0,
  wokenAt: -Infinity,
});

// ── The finger ───────────────────────────────────────────────────────────────────────────────────────────────────────

/** A short press waits so long for its shot once the cannon is ready: an answer may be under way. */
const PRESS_COUNTS_MS = 500;
/** Whatever the cannon waits for, nobody expects the shot of an older press any more. */
const OLDEST_PRESS_MS = 3000;

/** Whether a finger that comes down is the one that counts: another one can neither steer nor fire. */
export const isFree = (held: Press, finger: number): boolean => held.finger === undefined || held.finger === finger;

/** A finger comes down. False if another one is there already. */
export function press(held: Press, finger: number, point: Point, now: number): boolean {
  if (!isFree(held, finger)) return false;
  held.finger = finger;
  held.point = point;
  held.owedSince = now;
  return true;
}

/** A mouse also points while no button is down. */
export function move(held: Press, finger: number, point: Point): boolean {
  if (!isFree(held, finger)) return false;
  held.point = point;
  return true;
}

/** The player has lifted a finger, wherever it was. However short the press, it has its shot. */
export function lift(held: Press, finger: number): boolean {
  if (finger !== held.finger) return false;
  held.finger = undefined;
  return true;
}

/** Ends the press in the player's place: nothing is fired until a finger comes down anew. */
export function letGo(held: Press): void {
  held.finger = held.owedSince = held.servedSince = undefined;
}

/** No frame takes so long: the room stood still. */
const STOOD_STILL_MS = 2000;

/** For rooms that nobody tells when they are halted. Asked in each frame, it ends the press from before. */
export function wake(hand: Hand, now: number): void {
  if (now - hand.wokenAt > STOOD_STILL_MS) letGo(hand);
  hand.wokenAt = now;
}

/** The player wants a shot: his finger is down, or its press hasn't had its shot yet. */
export function isPressing({ finger, owedSince, firedAt, interval }: Hand, now: number): boolean {
  if (finger !== undefined) return true;
  if (owedSince === undefined || now >= owedSince + OLDEST_PRESS_MS) return false;
  return now < Math.max(owedSince, firedAt + interval) + PRESS_COUNTS_MS;
}

// ── Fish that are followed ───────────────────────────────────────────────────────────────────────────────────────────

/** Follows this fish from now on. Nothing: the player has touched the water. */
export function choose(hand: Hand, fish: Quarry | undefined): void {
  if (!fish && hand.isLocking && !hand.rules.missFrees) return;
  hand.fish = hand.last = fish;
  // What the player wants himself is worth a try.
  if (fish) hand.refused.delete(keyOf(fish));
}

/** Follows no fish any more. */
export function forget(hand: Hand): void {
  hand.fish = hand.last = undefined;
}

type Name = Pick<Quarry, 'id' | 'generation'>;

const keyOf = ({ id, generation }: Name): string => `${id}:${generation}`;

/** Most often a refused fish has gone, and the news of it comes within this time. Else it is only just coming into reach. */
const REFUSED_MS = 1000;

/**
 * The authority has refused the target of a shot, whatever the player follows by now. That fish is left alone for a moment,
 * and others are followed meanwhile. If it is the only one, the cannon waits for it, or for the player's next choice.
 */
export function refuse(hand: Hand, target: Name, now: number): void {
  const { fish, rules, refused } = hand;
  refused.set(keyOf(target), now + REFUSED_MS);
  if (rules.refusalFrees && fish && keyOf(fish) === keyOf(target)) lose(hand);
}

/** The fish has gone, and no other takes its place: the player has to choose one. */
function lose(hand: Hand): void {
  forget(hand);
  if (hand.rules.lossEndsPress) letGo(hand);
}

export const isRefused = ({ refused }: Hand, fish: Name, now: number): boolean =>
  refused.size > 0 && now < (refused.get(keyOf(fish)) ?? -Infinity);

/** The fish that is followed, and its place. When it has gone, the next one takes its place if the game wants that. */
export function follow(hand: Hand, sea: Sea, now: number): Required<Aim> | undefined {
  const { fish, rules } = hand;
  const at = fish && sea.place(fish);
  if (at && !isRefused(hand, fish, now)) return { at, fish };
  const { isAutomatic, isLocking, last } = hand;
  // The lock goes on from a fish that the player has chosen.
  const seeks = isAutomatic ? isLocking || rules.automaticSeeks : isLocking && rules.lockGoesOn && last !== undefined;
  // A lock that takes no other fish waits for its own.
  if (at && !seeks) return undefined;
  if (fish && !seeks) lose(hand);
  hand.fish = undefined;
  if (!seeks || now < hand.soughtAt + rules.seeksEveryMs) return undefined;
  hand.soughtAt = now;
  for (const next of sea.next(last)) {
    const place = isRefused(hand, next, now) ? undefined : sea.place(next);
    if (!place) continue;
    hand.fish = hand.last = next;
    return { at: place, fish: next };
  }
  return undefined;
}

// ── Shots ────────────────────────────────────────────────────────────────────────────────────────────────────────────

/** What the player wants to fire at now; nothing while he doesn't. The shot leaves once it `isDue`. */
export function aim(hand: Hand, sea: Sea, now: number): Aim | undefined {
  const { rules, point, isLocking, isAutomatic } = hand;
  const followed = follow(hand, sea, now);
  // Where automatic fire looks for its fish itself, the finger has no say in it.
  const isPressed = isPressing(hand, now) && !(isAutomatic && rules.automaticSeeks);
  if (followed) return isPressed || isAutomatic || (isLocking && rules.lockFires) ? followed : undefined;
  const intoWater = isPressed ? !(isLocking && rules.lockNeedsFish) : isAutomatic && !rules.automaticSeeks;
  return intoWater ? { at: point } : undefined;
}

/** `least`: milliseconds between two shots that count from now on, whatever was said at the last one. */
export const isDue = ({ firedAt, interval }: Hand, now: number, least = 0): boolean =>
  now >= firedAt + Math.max(interval, least);

/** A shot goes out; the next one may follow so many ms later. One that is refused has used up its time too. */
export function fired(hand: Hand, now: number, interval: number): void {
  hand.firedAt = now;
  hand.interval = interval;
  hand.servedSince = hand.owedSince;
  hand.owedSince = undefined;
}

/**
 * The authority has refused the last shot as too early: a line that had stood still brought it right behind the one before.
 * Its press has another.
 */
export function fireAgain(hand: Hand): void {
  hand.owedSince ??= hand.servedSince;
}

/** The wait begins anew, for games that count from the authority's answer, which may name another interval. */
export function waitAnew(hand: Hand, now: number, interval = hand.interval): void {
  hand.firedAt = Math.max(hand.firedAt, now);
  hand.interval = interval;
}

/** The cannon can't fire yet, whatever it waits for: a short press waits as long. Said in each frame until it can. */
export function hold(hand: Hand, now: number): void {
  waitAnew(hand, now, Math.max(0, hand.firedAt + hand.interval - now));
}

/** Lets go of finger and fish. Lock and automatic fire stay on, and go on with other fish. */
export function rest(hand: Hand): void {
  letGo(hand);
  forget(hand);
}

/** Lets go of everything that fires. */
export function stopFiring(hand: Hand): void {
  rest(hand);
  hand.isAutomatic = false;
  if (!hand.rules.lockStays) hand.isLocking = false;
  hand.refused.clear();
}
