/*
 * Plays a fountain of 15 coins in rounds of 1300 ms. `coinSpray` turns the roll's time into an age
 * for each coin, and `sprayedCoin` turns that age into a place and an alpha without keeping any
 * state.
 */
import { circOut, clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonMC } from '../../art';
import type { Act, RollStageSet } from './act';
import { APART, COINS } from './coin-burst';

const COUNT = 15;
const EVERY_MS = 1300;
const LIFE_MS = 1260;
const RISE_MS = 560;
const MIDDLE = { x: 640, y: 360 } as const;

/** Where a coin of the fountain is at an age of 0 to 1260 ms, and how much of it is seen. */
export function sprayedCoin(i: number, age: number): Point & { alpha: number } {
  const side = i % 2 === 0 ? 1 : -1;
  const reach = side * (65 + ((i * 47) % 235));
  const height = -(100 + ((i * 17) % 100));
  const fall = clamped((age - RISE_MS) / (LIFE_MS - RISE_MS));
  const rising = age < RISE_MS;
  // Both halves meet at 1 when the age is 560. The fall then runs to 1 - 3 = -2 at 1260, so a coin
  // ends twice as far below the middle as it rose above it.
  const rise = rising ? circOut(age / RISE_MS) : 1 - 3 * (1 - Math.sqrt(1 - fall ** 2));
  return {
    x: MIDDLE.x + reach * circOut(age / LIFE_MS) * SOURCE_SCALE,
    y: MIDDLE.y + height * rise * SOURCE_SCALE,
    alpha: rising ? circOut(age / RISE_MS) : 1 - fall,
  };
}

/** A fountain of coins that plays again and again from `startsAt` on. */
export function coinSpray({ root }: RollStageSet, startsAt: number): Act {
  const coins = Array.from({ length: COUNT }, (_, i) => {
    const movie = dragonMC(COINS[i % 2 === 0 ? 1 : 0]);
    root.add(movie.node).scale(SOURCE_SCALE).visible = false;
    return movie;
  });
  return {
    tick(ms) {
      if (ms < startsAt) return;
      coins.forEach((movie, i) => {
        // Neighbours start 31 ms apart, coin 14 at 434 ms. Before its turn in a round a coin's age
        // is negative, which hides it.
        const age = ((ms - startsAt) % EVERY_MS) - i * 31;
        movie.node.visible = age >= 0 && age < LIFE_MS;
        if (!movie.node.visible) return;
        const { x, y, alpha } = sprayedCoin(i, age);
        movie.tick(ms / 1000 + i * APART);
        movie.node.at(x, y).alpha = alpha;
      });
    },
    dispose: () => coins.forEach((movie) => movie.dispose()),
  };
}
