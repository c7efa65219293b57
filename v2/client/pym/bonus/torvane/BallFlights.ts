/*
 * Makes five copies of a ball for each target and moves them from one common point to their
 * targets. All figures are made at once in the constructor; `tick` then derives place, size and
 * light from the time alone, so skipped frames leave no error behind.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import type { Cast } from '../stage/Cast';
import { SKELETON } from './credit-board';
import { FLIGHT_MS } from './pick-timing';
import { wearBall } from './variants';

const TRAILS = 5;
const BEHIND_MS = 30;
const FADE_MS = 100;
const START = 0.5;
const LARGEST = 1.5;

export interface Target extends Point {
  readonly ball: number;
  /** Size of the ball on arrival. */
  readonly size: number;
}

interface Trail {
  readonly node: SceneNode;
  readonly target: Target;
  readonly at: ServerMs;
  readonly alpha: number;
}

/** Balls on their way from a stone, each with a tail of fainter ones. */
export class BallFlights {
  private readonly trails: readonly Trail[];

  constructor(
    art: SceneNode,
    cast: Cast,
    private readonly from: Point,
    targets: readonly Target[],
    { stone, gold, at }: { stone: string; gold: boolean; at: ServerMs },
  ) {
    // The copies start 0, 30, 60, 90 and 120 ms late, with alpha 1, 0.75, 0.56, 0.42 and 0.32.
    // Their animation starts at the same `at`, so only the flight lags.
    this.trails = targets.flatMap((target) =>
      Array.from({ length: TRAILS }, (_, trail) => {
        const figure = cast.figure(art, SKELETON, stone).play('ShineBall', 0, at);
        wearBall(figure.armature, target.ball, gold);
        return { node: figure.node, target, at: at + trail * BEHIND_MS, alpha: 0.75 ** trail };
      }),
    );
  }

  tick(now: ServerMs): void {
    const { from } = this;
    for (const { node, target, at, alpha } of this.trails) {
      const age = now - at;
      const share = Math.min(1, Math.max(0, age / FLIGHT_MS));
      // Squaring the share bends the path: halfway in time, x has gone 50% of its way and y only
      // 25%.
      node.at(from.x + (target.x - from.x) * share, from.y + (target.y - from.y) * share ** 2);
      // Grows from 0.5 to 1.5 in the first half, then goes to the target's size in the second.
      const grown = share < 0.5 ? START + 2 * share * (LARGEST - START) : LARGEST;
      node.scale(share < 0.5 ? grown : LARGEST + 2 * (share - 0.5) * (target.size - LARGEST));
      node.visible = age >= 0 && age <= FLIGHT_MS + FADE_MS;
      // Stays at the copy's own alpha until arrival, then falls to 0 within FADE_MS.
      node.alpha = alpha * Math.min(1, (FLIGHT_MS + FADE_MS - age) / FADE_MS);
    }
  }
}
