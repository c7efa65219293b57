/*
 * Moves coins that are thrown up in the sea, land, hop once and then fly to an end point. Coins
 * come in by two ways: `erupt` picks a style for a catch and throws after the style's delay, while
 * `fling` takes a ready style and a route from its caller. Both put their coins into one set
 * through `add`, and `tick` alone moves them, by the device's steady clock. Each coin brings its
 * own functions for when and where it is collected, so `tick` treats both kinds alike and drops a
 * coin when its way is done.
 */
import { mirror7011CoinArc, mirror7011CoinLanding } from '../../../../src/mirror7011/reward-effects';
import type { Mirror7011Point } from '../../../../src/mirror7011/records';
import { sampleM7011Track, type Point3 } from '../../../../src/packages/model';
import { isInteger } from '../../../../src/primitives';
import { M7011CoinShadows, type M7011Actor, type M7011Art, type M7011RewardRoute } from '../../art';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';

export type CoinStyle = M7011Art['ombrel']['coins'][number];

/** Where a coin goes when it has landed. */
interface Collection {
  /**
   * Asked again in each frame after the landing, so a coin follows an end that changes on the way.
   */
  readonly end: () => Point3;
  /** How far it has come at a time, from 0 on. */
  readonly travelled: (frame: number) => number;
}

interface Coin extends Collection {
  readonly actor: M7011Actor;
  readonly shadow: ReturnType<M7011CoinShadows['add']>;
  /** On the device's steady clock; may lie in the future. */
  readonly born: number;
  readonly duration: number;
  readonly start: Point3;
  readonly landing: Point3;
  readonly height: number;
  readonly yaw: number;
  /** Heard when it is first seen. */
  sound?: number | undefined;
}

/**
 * Fixed and above what `depthOrder` gives, which counts down from 10,000, so coins cover the fish
 * of the same layer.
 */
const BELOW_CANNONS = 19_999;
const COIN_SOUND = 1601;
/**
 * A style that wants more coins than this throws none in `erupt`; the number is not cut down.
 */
const MOST_COINS = 36;
const GROUP_DISTANCE = 150;
/** The coins rise from around the catch. */
const SCATTER = 50;
const HOP = { ms: 400, height: 50 };
const ROUTE_MS = 500;

/** Coins that a catch throws up, and that fly to the cannon that has caught it. */
export class Coins implements M7011Part {
  private readonly coins = new Set<Coin>();
  private readonly shadows: M7011CoinShadows;
  private readonly turn;

  constructor(private readonly table: M7011Table) {
    const { art, layers, depth } = table;
    this.shadows = new M7011CoinShadows(layers.world, art, depth);
    this.turn = art.coinTurn.tracks.find(({ property }) => property === 'eulerAngles');
  }

  /** Throws what a prize of so many bets is worth. `origin` is asked when the throw begins. */
  erupt(styles: readonly CoinStyle[], odds: number, origin: () => Point3, seat: number): void {
    const { table } = this;
    const fort = table.fort(seat);
    // The first row whose range holds the odds wins, both ends included: '5~20' takes 5 and 20. A
    // range without '~' leaves `most` as NaN, which compares false, so such a row matches nothing.
    const style = styles.find((row) => {
      const [least = NaN, most = NaN] = row.odds.split('~').map(Number);
      return least <= odds && odds <= most;
    });
    if (!style || !fort || !isInteger(style.count, 1, MOST_COINS)) return;
    // The cannon's place is settled now, but `origin` is called inside the job, so a place that
    // moves during the delay is still right.
    table.job((style.elapsedTime ?? 0) * 1000, () => this.throw(style, origin(), fort, seat === table.ownSeat));
  }

  private throw(style: CoinStyle, origin: Point3, fort: Point3, isOwn: boolean): void {
    const { count, staggerDelayMin = 0, staggerDelayMax = staggerDelayMin, targetCategory } = style;
    const now = this.table.host.time.now();
    const distance = targetCategory === 'group' ? Math.max(GROUP_DISTANCE, style.distance) : style.distance;
    // At least one millisecond, because `tick` divides by it.
    const duration = Math.max(0.001, style.flingTime ?? 0) * 1000;
    // Called once for x and once for z, so a coin starts at one of four corners around the catch.
    const side = () => (Math.random() < 0.5 ? -SCATTER : SCATTER);
    for (let i = 0; i < count; i++) {
      const delay = staggerDelayMin + Math.random() * (staggerDelayMax - staggerDelayMin);
      const born = now + delay * 1000;
      // Born at 1000 with a fling of 0.5 s and a stop of 0.2 s, a coin leaves at 1000 + 500 + 400
      // + 200 = 2100. With a recycle time of 0.5 s it is collected at 2600.
      const leaves = born + duration + HOP.ms + (style.landStop ?? 0) * 1000;
      const way = Math.max(0.001, style.recycleTime ?? 0) * 1000;
      const start = { x: origin.x + side(), y: 0, z: origin.z + side() };
      this.add({
        born,
        duration,
        start,
        landing: mirror7011CoinLanding(start, i + 1, { count, distance }),
        height: style.height,
        yaw: (360 * (i + 1)) / count,
        sound: i === 0 && isOwn ? COIN_SOUND : undefined,
        end: () => fort,
        travelled: (frame) => (frame - leaves) / way,
      });
    }
  }

  /** Coins of a bonus game, which wait until all of it has been won. */
  fling(point: Point3, style: CoinStyle, seconds: number, born: number, route: M7011RewardRoute): void {
    for (let i = 0; i < style.count; i++) {
      this.add({
        born,
        duration: seconds * 1000,
        start: point,
        landing: mirror7011CoinLanding(point, i, style),
        height: style.height,
        yaw: 0,
        end: () => route.end,
        // Negative until the route's time has come, which keeps the coin where it landed.
        // `route.at` is read in each frame, not copied here.
        travelled: (frame) => (frame - route.at) / ROUTE_MS,
      });
    }
  }

  private add(coin: Omit<Coin, 'actor' | 'shadow'>): void {
    const actor = this.table.actor(this.table.art.coin, BELOW_CANNONS);
    actor.node.visible = false;
    // The spread makes an object of the coin's own, so `tick` may clear its sound without touching
    // the caller's.
    this.coins.add({ ...coin, actor, shadow: this.shadows.add() });
  }

  tick(frame: number): void {
    for (const coin of this.coins) {
      const { actor, shadow, born, duration, start, landing, height, yaw, sound } = coin;
      const age = frame - born;
      // A coin with a delay stays in the set, hidden and silent, until its birth.
      if (age < 0) continue;
      const travelled = coin.travelled(frame);
      if (travelled >= 1) {
        this.drop(coin);
        continue;
      }
      actor.node.visible = true;
      if (sound !== undefined) this.table.sounds.effect(sound);
      coin.sound = undefined;
      const point = mirror7011CoinArc(start, landing, height, age / duration);
      const landed = age - duration;
      if (landed > 0) {
        // Eases the hop: 0 at the landing, 0.5 after 200 ms, and 1 from 400 ms on.
        const share = (1 - Math.cos(Math.min(1, landed / HOP.ms) * Math.PI)) / 2;
        // Squared, so the flight starts slowly: after half of the time a quarter of the way is
        // done. The clamp has to come first, as the square of a negative value would pull the coin
        // before it leaves.
        pull(point, coin.end(), Math.max(0, travelled) ** 2, mirror7011CoinArc(landing, landing, HOP.height, share).y);
      }
      const turned = yaw + this.spin(age);
      actor.pose(point, turned);
      shadow.draw(point, turned);
    }
  }

  private spin(age: number): number {
    const { duration, speed } = this.table.art.coinTurn;
    // The remainder repeats the turning clip for as long as the coin lives; the lower bound keeps
    // a clip without length from giving NaN.
    const seconds = ((age / 1000) * speed) % Math.max(0.001, duration);
    return this.turn ? (sampleM7011Track(this.turn, seconds)[1] ?? 0) : 0;
  }

  private drop(coin: Coin): void {
    coin.actor.dispose();
    coin.shadow.dispose();
    this.coins.delete(coin);
  }

  dispose(): void {
    // A Set allows deleting the current entry during the loop, which `tick` relies on, too.
    for (const coin of this.coins) this.drop(coin);
    this.shadows.dispose();
  }
}

function pull(point: Mirror7011Point, end: Point3, share: number, hop: number): void {
  // The hop is added before the pull, so it fades as the share grows, and at a share of 1 the
  // point is exactly the end.
  point.y += hop;
  for (const axis of ['x', 'y', 'z'] as const) point[axis] += (end[axis] - point[axis]) * share;
}
