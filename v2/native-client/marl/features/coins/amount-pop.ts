import type { SceneNode } from '../../../../../engine/index';
import { backIn } from '../../../../src/presentation/easing';
import { ramp, share } from '../motion';

/** How an amount jumps out of a caught fish, in each game in its own way. */
export function drawAmount(label: SceneNode, age: number, sourceId: number): void {
  if (sourceId === 5001) {
    const way = share(age, 200);
    label.scale(age < 200 ? 0.1 + 1.4 * backIn(way) : ramp(1.5, 0.5, age - 200, 300));
    label.y = -50 * way;
    label.alpha = 1 - share(age - 500, 600);
  } else if (sourceId === 5009) {
    label.scale(age < 70 ? ramp(1, 3, age, 70) : ramp(3, 1, age - 70, 300));
    label.alpha = 1 - share(age - 370, 500);
  } else {
    label.scale(age < 200 ? ramp(0.1, 1.3, age, 200) : ramp(1.3, 1, age - 200, 150));
    label.y = -50 * share(age - 350, 200);
  }
}
