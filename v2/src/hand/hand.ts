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
  /** Fish that may be followed next, the most wanted first. `last` was followed before. Asked only while one is sought. */
  next(last: Quarry | undefined): Iterable<Quarry>;
}

/** What the cannon points at and, once the next shot is due, fires at. */
export interface Aim {
  readonly at: Point;
  readonly fish?: Quarry;
}

/**
 * The player's hand in a room, whatever the game: one finger on the sea, the fish that he follows, and how soon his cannon may
 * fire again. The room tells it what happens and asks it in each frame what to fire at. Times are of a steady clock.
 */
export interface Hand {
  readonly rules: HandRules;
  /** The one that is down. */
  finger: number | undefined;
  /** Where the player points, or did last. */
  point: Point;
  /** A press that has ended before its shot could leave still counts until then. */
  owedUntil: number;
  isLocking: boolean;
  isAutomatic: boolean;
  fish: Quarry | undefined;
  /** Outlives the fish: another of its kind may come. */
  last: Quarry | undefined;
  /** Fish that are left alone, and until when. */
  readonly spared: Map<string, number>;
  firedAt: number;
  interval: number;
}

/** `start`: where the cannon points until the player does. */
export const newHand = (rules: HandRules, start: Point): Hand => ({
  rules,
  finger: undefined,
  point: start,
  owedUntil: -Infinity,
  isLocking: false,
  isAutomatic: false,
  fish: undefined,
  last: undefined,
  spared: new Map(),
  firedAt: -Infinity,
  interval: 0,
});

// ── The finger ───────────────────────────────────────────────────────────────────────────────────────────────────────

/** A short press waits so long for its shot: the cannon may not be ready. */
const PRESS_COUNTS_MS = 500;

/** A finger comes down on the sea. False if another one is there already: it can neither steer nor fire. */
export function press(hand: Hand, finger: number, point: Point, now: number): boolean {
  if (hand.finger !== undefined) return false;
  hand.finger = finger;
  hand.point = point;
  hand.owedUntil = now + PRESS_COUNTS_MS;
  return true;
}

/** A mouse also points while no button is down. */
export function move(hand: Hand, finger: number, point: Point): boolean {
  if (hand.finger !== undefined && finger !== hand.finger) return false;
  hand.point = point;
  return true;
}

/** The player has lifted a finger, wherever it was. However short the press, it has its shot. */
export function lift(hand: Hand, finger: number): boolean {
  if (finger !== hand.finger) return false;
  hand.finger = undefined;
  return true;
}

/** Ends the press in the player's place: nothing is fired until a finger comes down anew. */
export function letGo(hand: Hand): void {
  hand.finger = undefined;
  hand.owedUntil = -Infinity;
}

/** The player wants a shot: his finger is down, or its press hasn't had its shot yet. */
export const isPressing = (hand: Hand, now: number): boolean => hand.finger !== undefined || now < hand.owedUntil;

// ── Fish that are followed ───────────────────────────────────────────────────────────────────────────────────────────

/** Follows this fish from now on. Nothing: the player has touched the water. */
export function choose(hand: Hand, fish: Quarry | undefined): void {
  if (!fish && !hand.rules.missFrees) return;
  hand.fish = hand.last = fish;
  // What the player wants himself is worth a try.
  if (fish) hand.spared.delete(keyOf(fish));
}

type Name = Pick<Quarry, 'id' | 'generation'>;

const keyOf = ({ id, generation }: Name): string => `${id}:${generation}`;

/** Leaves a fish alone for a while: it has been caught, or the authority refuses it. */
export function spare(hand: Hand, fish: Name, until = Infinity): void {
  hand.spared.set(keyOf(fish), until);
  if (hand.fish && keyOf(hand.fish) === keyOf(fish)) hand.fish = undefined;
}

const isSpared = ({ spared }: Hand, fish: Name, now: number): boolean =>
  spared.size > 0 && (spared.get(keyOf(fish)) ?? -Infinity) > now;

/** The fish that is followed, and its place. When it has gone, the next one takes its place if the game wants that. */
export function follow(hand: Hand, sea: Sea, now: number): Required<Aim> | undefined {
  const { fish, rules } = hand;
  const at = fish && !isSpared(hand, fish, now) && sea.place(fish);
  if (at) return { at, fish };
  hand.fish = undefined;
  const { isAutomatic, isLocking } = hand;
  const seeks = isAutomatic ? isLocking || rules.automaticSeeks : isLocking && rules.lockGoesOn;
  if (!seeks) return undefined;
  for (const next of sea.next(hand.last)) {
    const place = isSpared(hand, next, now) ? undefined : sea.place(next);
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
  const isPressed = isPressing(hand, now);
  if (followed) return isPressed || isAutomatic || (isLocking && rules.lockFires) ? followed : undefined;
  const intoWater = isPressed
    ? !(isLocking && rules.lockNeedsFish)
    : isAutomatic && !isLocking && !rules.automaticSeeks;
  return intoWater ? { at: point } : undefined;
}

/** `least`: milliseconds between two shots that count from now on, whatever was said at the last one. */
export const isDue = ({ firedAt, interval }: Hand, now: number, least = 0): boolean =>
  now >= firedAt + Math.max(interval, least);

/** A shot goes out; the next one may follow so many ms later. One that is refused has used up its time too. */
export function fired(hand: Hand, now: number, interval: number): void {
  hand.firedAt = now;
  hand.interval = interval;
  hand.owedUntil = -Infinity;
}

/** The same wait begins anew, for games that count from the authority's answer. */
export function waitAnew(hand: Hand, now: number): void {
  hand.firedAt = Math.max(hand.firedAt, now);
}

/** Lets go of everything that fires. */
export function stopFiring(hand: Hand): void {
  letGo(hand);
  hand.isLocking = hand.isAutomatic = false;
  hand.fish = hand.last = undefined;
  hand.spared.clear();
}
