/*
 * Sets scale, height and opacity of an amount from its age alone, so frames may be skipped.
 */
import type { SceneNode } from '../../../../../engine/index';
import { backIn } from '../../../../src/presentation/easing';
import { ramp, share } from '../motion';

// How an amount jumps out of a caught fish: each game has its own way.

export function popUp(label: SceneNode, age: number): void {
  label.scale(age < 200 ? ramp(0.1, 1.3, age, 200) : ramp(1.3, 1, age - 200, 150));
  // The rise starts at 350 ms, when the 200 ms of growing and 150 ms of settling are over.
  label.y = -50 * share(age - 350, 200);
}

export function popFar(label: SceneNode, age: number): void {
  const way = share(age, 200);
  label.scale(age < 200 ? 0.1 + 1.4 * backIn(way) : ramp(1.5, 0.5, age - 200, 300));
  label.y = -50 * way;
  label.alpha = 1 - share(age - 500, 600);
}

export function popLarge(label: SceneNode, age: number): void {
  label.scale(age < 70 ? ramp(1, 3, age, 70) : ramp(3, 1, age - 70, 300));
  label.alpha = 1 - share(age - 370, 500);
}
