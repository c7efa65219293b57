import type { Point } from '../../../../../engine/index';
import type { MarlBounds } from '../../../../src/mirror-marl/records';
import { radians } from '../motion';

/** In the world, with the angle from the player's cannon. */
export interface BombPoint extends Point {
  readonly angel: number;
}

/** Bombs may fall so far beyond the edges of the world; the authority refuses any others. */
const BEYOND = 20;
const SCREEN: MarlBounds = { minX: 0, maxX: 1280, minY: 0, maxY: 720 };

const within = (value: number, low: number, high: number) => Math.min(Math.max(value, low - BEYOND), high + BEYOND);

export const mirrorMarl5001BombPoint = ({ x, y }: Point, { minX, maxX, minY, maxY } = SCREEN): Point => ({
  x: within(x, minX, maxX),
  y: within(y, minY, maxY),
});

/** Where the player has touched, and two points around it. */
export function marlWeaponBombPoints(
  point: Point,
  bounds: MarlBounds,
  angleFor: (point: Point) => number,
): BombPoint[] {
  const centre = mirrorMarl5001BombPoint(point, bounds);
  const around = () => {
    const radius = 101 + Math.floor(Math.random() * 50);
    const direction = radians(1 + Math.floor(Math.random() * 360));
    const spot = { x: centre.x + Math.sin(direction) * radius, y: centre.y + Math.cos(direction) * radius };
    return mirrorMarl5001BombPoint(spot, bounds);
  };
  return [centre, around(), around()].map((spot) => ({ ...spot, angel: angleFor(spot) }));
}
