import { between, clamped, cubicInOut } from '../../presentation/easing';
import { fnv1a } from '../../projection/hash';
import type { Point } from '../../records/geometry';
import { SOURCE_SCALE } from '../../records/source-pack';
import type { PymCoinPlan } from './coin-plans';

/** One coin's way from the capture to the seat; all times in milliseconds from the capture. */
export interface PymCoinFlight {
  delay: number;
  flyAt: number;
  arrival: number;
  end: number;
  /** Degrees. */
  rotation(ms: number): number;
  point(ms: number): Point;
}

/** A number from 0 up to 1 that is the same for everybody. */
export function noise(key: string, n: number): number {
  const hash = fnv1a(`${key}:${n}`);
  // Texts that differ in their last character alone have nearly the same hash: coins would lie in one heap.
  const mixed = Math.imul(hash ^ (hash >>> 15), 0x2c1b3c6d);
  return (Math.imul(mixed ^ (mixed >>> 12), 0x297a2d39) >>> 0) / 2 ** 32;
}

type Kind = 'ingot' | 'odd' | 'sorted' | 'bullet' | 'random';

interface Manner {
  /** Milliseconds between one coin and the next: when they start, fly off and end. */
  readonly step: { readonly start: number; readonly fly: number; readonly end: number };
  readonly lift: number;
  readonly hold: number;
  /** Pack units a second. */
  readonly speed: number;
  readonly straight: boolean;
}

const ODD: Manner = { step: { start: 0, fly: 0, end: 0 }, lift: 200, hold: 0, speed: 400, straight: true };
const RANDOM: Manner = { step: { start: 10, fly: 0, end: 0 }, lift: 200, hold: 1500, speed: 1000, straight: false };

const MANNERS: Record<Kind, Manner> = {
  ingot: ODD,
  odd: ODD,
  sorted: { step: { start: 100, fly: 50, end: 100 }, lift: 800, hold: 0, speed: 750, straight: false },
  bullet: { ...RANDOM, straight: true },
  random: RANDOM,
};

const KINDS: Partial<Record<string, Kind>> = {
  OddRandomPositionAndRotationCoinComponent: 'ingot',
  OddCoinComponent: 'odd',
  SortCoinComponent: 'sorted',
  RandomBulletCoinComponent: 'bullet',
};

export function coinFlight(plan: PymCoinPlan, index: number, origin: Point, end: Point, key: string): PymCoinFlight {
  const kind = KINDS[plan.coin.componentName] ?? 'random';
  const { step, lift, hold, speed, straight } = MANNERS[kind];
  const random = (n: number) => noise(key, n);
  const spread = spreadPoint(kind, plan.count, index, origin, random);
  const delay = plan.delay + step.start * index;
  const flyAt = delay + lift + plan.gainDelay + hold + step.fly * index;
  const flight = (Math.hypot(end.x - spread.x, end.y - spread.y) / (speed * SOURCE_SCALE)) * 1000;
  const arrival = flyAt + flight;
  const turn = kind === 'ingot' ? 720 + random(index + 99) * 720 - 360 : 0;

  const rising = (age: number): Point => {
    if (kind === 'sorted') return { x: spread.x, y: spread.y - hop(age) * 100 * SOURCE_SCALE };
    return between(origin, spread, Math.sqrt(1 - (1 - age / lift) ** 2));
  };
  const flying = (t: number): Point =>
    straight ? between(spread, end, t) : between(spread, end, 1 - (1 - t) ** 2, cubicInOut(t));

  return {
    delay,
    flyAt,
    arrival,
    end: arrival + step.end * index + 420,
    rotation: (ms) => clamped((ms - delay) / 200) * turn,
    point: (ms) => {
      if (ms < delay) return { ...origin };
      if (ms < delay + lift) return rising(ms - delay);
      return ms < flyAt ? { ...spread } : flying(clamped((ms - flyAt) / Math.max(1, flight)));
    },
  };
}

/** Where a coin comes to lie before it flies off. */
function spreadPoint(kind: Kind, count: number, index: number, { x, y }: Point, random: (n: number) => number): Point {
  const scatter = (sign: number, amount: number) =>
    (random(sign) < 0.5 ? -1 : 1) * (50 + random(amount) * 50) * SOURCE_SCALE;
  switch (kind) {
    case 'ingot':
    case 'odd': {
      const range = (kind === 'ingot' ? 450 : 100) * SOURCE_SCALE;
      return { x: x + (random(2 * index) - 0.5) * range, y: y + (random(2 * index + 1) - 0.5) * range };
    }
    case 'sorted': {
      const column = (index % 4) - (Math.min(count, 4) - 1) / 2;
      return { x: x + column * 40 * SOURCE_SCALE, y: y + Math.ceil((index + 1) / 4) * 40 * SOURCE_SCALE };
    }
    case 'bullet':
      return { x: x + scatter(2 * index, 2 * index + 3), y: y + scatter(2 * index + 1, 2 * index + 4) };
    case 'random':
      return { x: 133 + random(2 * index) * 1013, y: 200 + random(2 * index + 1) * 386 };
  }
}

/** A sorted coin's hop over its place, 0 to 1 and back in 800 ms. */
const hop = (age: number): number =>
  age < 400 ? Math.sin(((age / 400) * Math.PI) / 2) : Math.cos((((age - 400) / 400) * Math.PI) / 2);
