/*
 * Shows the prize of one capture: a sum that pops up and fades, and coins that fly to the winner's
 * cannon. The entry function writes the sum at once, looks up a coin style by odds and leaves the
 * coins to a timed job on the shared `Act`, so they appear only while its holder keeps running the
 * jobs that are due. Each coin then has a job of its own that chains the arc, the hop, a rest and
 * the way home. The seconds returned tell the caller how long that `Act` must live.
 */
import type { M7011CoinStyle } from '../../../../v2/src/mirror7011/art';
import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import { mirror7011CoinLanding, mirror7011PlaceHammerScore } from '../../../../v2/src/mirror7011/reward-effects';
import { MIRROR7011_READABLE } from '../../../../v2/src/mirror7011/screen';
import type { Point } from '../../../../v2/src/records/geometry';
import { cc } from '../../page/engine/cc';
import type { Node, Prefab } from '../../page/engine/members';
import { besides, turnTo } from '../../page/engine/places';
import { mirror7011PlayAnimation, placeArt } from '../art/pieces';
import type { Act } from './Act';
import { BOUNCE, fling } from './fling';
import { mirror7011ScoreSize, popScore, type ScoreArt } from './score';

export interface CaptureCash {
  readonly act: Act;
  readonly scores: Node;
  readonly coins: Node;
  readonly coinPrefab: Prefab | undefined;
  readonly score: ScoreArt | undefined;
  readonly coinStyles: readonly M7011CoinStyle[];
  /** The prize in bets. */
  readonly odds: number;
  readonly amount: string;
  readonly self: boolean;
  /** Where a point of the sea is seen. */
  pointOf(world: Readonly<Mirror7011Point>): Point;
  /** Where the coins begin; asked again when they do. */
  start(): Readonly<Mirror7011Point>;
  /** Where they fly. */
  fort(): Readonly<Mirror7011Point>;
  sound(id: number): void;
  /** All coins are there. */
  arrived?(at: Mirror7011Point): void;
}

const MOST_COINS = 36;
const WIDEST_GROUP = 150;
const SPREAD = 50;
const SCORE_SECONDS = 1.39;
const COIN_SOUND = 1601;

/**
 * Both ends of the range count, so "10~20" takes 10 and 20. Odds that are NaN match no style, and
 * where ranges overlap the first style in the list wins.
 */
const isFor = (odds: number) => (style: M7011CoinStyle) => {
  const [low, high] = style.odds.split('~').map(Number.parseFloat);
  return odds >= low! && odds <= high!;
};

/**
 * Goes the full 50 to one side or the other, never between: 100 becomes 50 or 150. With x and z
 * rolled apart, coins start from four corners around the catch.
 */
const scattered = (value: number) => value + (Math.random() < 0.5 ? -SPREAD : SPREAD);
const between = (low: number, high: number) => low + Math.random() * (high - low);

/** Coins spring out of a catch and fly to the winner's cannon, under the sum. Gives how many seconds that takes. */
export function presentMirror7011CaptureCash(cash: CaptureCash): number {
  const { act, scores, score, amount, coinPrefab, odds } = cash;
  if (score && amount) {
    const { x, y } = cash.pointOf(cash.start());
    const size = mirror7011ScoreSize(score.font, score.label, amount, 1.5);
    const at = mirror7011PlaceHammerScore({ x, y: y + score.style.heightSingle }, size, [], MIRROR7011_READABLE);
    const node = act.own(popScore(scores, 'OriginalCaptureCashScore', amount, at, score));
    // The fade runs on the opacity component, so it doesn't disturb the pop, which is a tween on
    // the node's scale. 0.89 of waiting and 0.5 of fading make the 1.39 of `SCORE_SECONDS`.
    cc.tween(node.addComponent(cc.UIOpacity)).delay(0.89).to(0.5, { opacity: 0 }).start();
  }
  const style = cash.coinStyles.find(isFor(odds));
  // A count that is broken or above 36 gives no coins at all, not a trimmed number; the sum still
  // has its time.
  if (!coinPrefab || !style || !Number.isInteger(style.count) || style.count < 1 || style.count > MOST_COINS)
    return SCORE_SECONDS;
  act.job(style.elapsedTime * 1000, () => flingCoins(cash, coinPrefab, style));
  const { elapsedTime, staggerDelayMax, flingTime, landStop, recycleTime } = style;
  // Reckons with the coin that starts last: 0.5 elapsed, 0.3 stagger, 0.6 flight, 0.4 hop, 0.2
  // rest and 0.4 home give 2.4 seconds.
  return Math.max(SCORE_SECONDS, elapsedTime + staggerDelayMax + flingTime + BOUNCE.seconds + landStop + recycleTime);
}

function flingCoins(cash: CaptureCash, prefab: Prefab, style: M7011CoinStyle): void {
  const { act } = cash;
  const { count, distance, targetCategory, staggerDelayMin, staggerDelayMax } = style;
  const { height, flingTime, landStop, recycleTime } = style;
  const [from, fort] = [cash.start(), cash.fort()];
  // A group lands at least 150 wide: a distance of 100 becomes 150, while 200 stays.
  const ring = { count, distance: targetCategory === 'group' ? Math.max(WIDEST_GROUP, distance) : distance };
  let flying = count;
  for (let i = 0; i < count; i++) {
    const start = { x: scattered(from.x), y: 0, z: scattered(from.z) };
    act.job(between(staggerDelayMin, staggerDelayMax) * 1000, () => {
      const coin = act.own(placeArt(prefab, cash.coins));
      coin.setWorldPosition(start);
      turnTo(coin, (360 * (i + 1)) / count);
      mirror7011PlayAnimation(coin, 'Coin_turn', true);
      if (cash.self && i === 0) cash.sound(COIN_SOUND);
      const arrive = () => {
        coin.active = false;
        // Delays are random, so the last coin home need not be the last index; counting down makes
        // `arrived` run once, for whichever that is.
        if (--flying === 0) cash.arrived?.(coin.worldPosition);
      };
      const home = cc
        .tween(coin)
        .delay(landStop)
        .to(recycleTime, { position: besides(coin, fort) }, { easing: 'quadIn' })
        .call(arrive);
      const flight = fling(coin, start, mirror7011CoinLanding(start, i + 1, ring), height, flingTime);
      // The way home starts only from the end of the flight, so the two tweens never move the coin
      // at the same time.
      flight.call(() => home.start()).start();
      act.cleanup(() => flight.stop());
    });
  }
}
