import type { Point } from '../../../../engine/index';
import { isTop } from '../art/stage';

/** A place that lies so far from a cannon towards the middle of the pond. */
export const beforeCannon = (cannon: Point, distance: number): Point => ({
  x: cannon.x,
  y: cannon.y + (isTop(cannon) ? -distance : distance),
});
