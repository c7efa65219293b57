import { clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import { dragonMC } from '../../art';
import type { Act, RollStageSet } from './act';

/** Rows of the pack's movies: two kinds of coin. */
export const COINS = [1201, 1202] as const;
/** The golden angle spreads them evenly. */
const TURN = 2.39996323;
/** Seconds between the turns of neighbours: coins that turn as one look dead. */
export const APART = 0.07;
const SPREAD_MS = 200;
const PIXELS_PER_SECOND = 800;

export interface CoinBurst extends Act {
  /** When the last coin has reached the cannon. */
  readonly endsAt: number;
}

const spreadPoint = ({ x, y }: Point, i: number): Point => {
  const distance = 55 + ((i * 71) % 290);
  return { x: x + Math.cos(i * TURN) * distance, y: y + Math.sin(i * TURN) * distance * 0.65 };
};

/** Coins spring from the caught boss, hang there, and fly to the cannon from `gatherAt` on. */
export function coinBurst(
  { root, from, cannon }: RollStageSet,
  { count, gatherAt, flightMs }: { count: number; gatherAt: number; flightMs?: number },
): CoinBurst {
  const coins = Array.from({ length: count }, (_, i) => {
    const movie = dragonMC(COINS[i % 3 === 0 ? 1 : 0]);
    root.add(movie.node).scale(0.7);
    const spread = spreadPoint(from, i);
    const distance = Math.hypot(cannon.x - spread.x, cannon.y - spread.y);
    return { movie, spread, flight: Math.max(1, flightMs ?? (distance / PIXELS_PER_SECOND) * 1000) };
  });
  return {
    endsAt: gatherAt + Math.max(...coins.map(({ flight }) => flight)),
    tick(ms) {
      const out = clamped(ms / SPREAD_MS);
      coins.forEach(({ movie, spread, flight }, i) => {
        const home = clamped((ms - gatherAt) / flight);
        movie.node.visible = home < 1;
        if (home === 1) return;
        movie.tick(ms / 1000 + i * APART);
        const along = (start: number, end: number, last: number) =>
          (start + (end - start) * out) * (1 - home) + last * home;
        movie.node.at(along(from.x, spread.x, cannon.x), along(from.y, spread.y, cannon.y)).alpha = 1 - home;
      });
    },
    dispose: () => coins.forEach(({ movie }) => movie.dispose()),
  };
}
