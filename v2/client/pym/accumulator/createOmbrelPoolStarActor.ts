/*
 * Builds the picture of one flight: for each lane a movie of a coin and its trail, all under one
 * node that the caller places and disposes of. `tick` takes the time since the flight began,
 * brings the trails up to it in fixed steps, and then sets the coins and draws the sparks for that
 * very moment. All lanes share one seeded random source, so the order in which they draw from it
 * matters.
 */
import { SceneNode } from '../../../../engine/index';
import { clamped } from '../../../src/presentation/easing';
import type { Point } from '../../../src/records/geometry';
import type { PymMovieClipRecord } from '../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import type { PymBurst, PymMovieActor } from '../art';
import { seeded } from '../staging/seeded';
import { CoinTrail } from './CoinTrail';
import { supportedParticle, type FlyingCoins } from './flying-coins';
import type { PoolStarPlan } from './ombrelPoolStarPlan';
import { LANES, ombrelPoolStarPosition } from './pool-star-flight';

const FADE_MS = 150;
const SHRINK_MS = 300;
const STEP_MS = 1000 / 60;

interface Coin {
  readonly movie: PymMovieActor;
  readonly trail: CoinTrail;
  /** Seconds by which its turning is ahead. */
  readonly phase: number;
}

/**
 * Five coins that fly from a hit to the gauge. The key decides all that looks random. Nothing where there is no way to
 * the gauge, or no art.
 */
export function createOmbrelPoolStarActor(
  { config, movie: clip, particle }: PoolStarPlan,
  origin: Point,
  target: () => Point | undefined,
  key: string,
  port: { movie(record: PymMovieClipRecord): PymMovieActor },
): PymBurst | undefined {
  const found = finitePoint(target());
  if (!supportedParticle(particle) || !found) return undefined;
  // The last good target; the lanes' `way` functions read it anew at each call.
  let end = found;
  const next = seeded(key);
  const random = () => next() / 2 ** 32;
  const node = new SceneNode('ombrel-pool-star');
  // Trails stop emitting and coins begin to shrink here: with a `flyTime` of 800 at 550 ms, and
  // the shrinking is done at 850.
  const stopAt = FADE_MS + config.flyTime / 2;
  const coins: Coin[] = [];
  let simulated = 0;

  const dispose = () => {
    for (const { movie } of coins) quietly(() => movie.dispose());
    node.destroy();
  };

  try {
    for (const [lane, beside] of LANES.entries()) {
      const way = (at: number) => ombrelPoolStarPosition(origin, end, lane, at, config);
      const trail = new CoinTrail(particle.config as unknown as FlyingCoins, particle.texture, random, way);
      const movie = port.movie(clip);
      coins.push({ movie, trail, phase: (random() * movie.durationMs) / 1000 });
      node.add(trail.node);
      node.add(movie.node).at(origin.x + beside.x, origin.y + beside.y).input = 'off';
      movie.node.alpha = 0;
    }
  } catch {
    dispose();
    return undefined;
  }

  return {
    node,
    tick(elapsed) {
      // Time that runs backwards, or isn't a number, is ignored.
      if (node.destroyed || !(elapsed >= simulated)) return;
      // The gauge moves with the screen.
      end = finitePoint(target()) ?? end;
      if (elapsed >= config.flyTime + config.delayEndTime) {
        for (const { trail } of coins) trail.end();
        return;
      }
      // Fixed steps keep the shared draws in the same order at any frame rate. At 40 ms two steps
      // are done, up to 33.3, and the rest waits for a later tick.
      for (; simulated + STEP_MS <= elapsed; simulated += STEP_MS) {
        for (const { trail } of coins) trail.advance(simulated + STEP_MS, stopAt);
      }
      const shrunk = clamped((elapsed - stopAt) / SHRINK_MS);
      const scale = (config.startScale + (config.endScale - config.startScale) * shrunk) * SOURCE_SCALE;
      for (const [lane, { movie, trail, phase }] of coins.entries()) {
        const { x, y } = ombrelPoolStarPosition(origin, end, lane, elapsed, config);
        movie.node.at(x, y).scale(scale);
        movie.node.alpha = trail.node.alpha = clamped(elapsed / FADE_MS);
        movie.tick(elapsed / 1000 + phase);
        trail.draw(elapsed);
      }
    },
    dispose,
  };
}

/**
 * Gives back the point itself, or nothing if it is missing or has a coordinate that isn't finite.
 */
export const finitePoint = (point: Point | undefined): Point | undefined =>
  point && Number.isFinite(point.x) && Number.isFinite(point.y) ? point : undefined;

/**
 * One movie that fails to dispose must not keep the others, or the node, from being disposed of.
 */
function quietly(step: () => void): void {
  try {
    step();
  } catch {
    // What can't be disposed of goes with its parent.
  }
}
