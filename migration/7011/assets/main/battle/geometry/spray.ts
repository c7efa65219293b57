/*
 * Picks the angle and end point of what flies out of a target. Near an edge, a turned-back angle
 * from the config replaces the aim. Elsewhere the flight heads from the position to the target
 * with a random spread. Both cases rest on one list of near edges, whose order decides in corners.
 */
import { normalizeAngle, toDegrees, toRadians } from './angles';
import type { Place } from './curves';

/** The sea's edges: x from left to right, z from top to down. */
export interface Edges {
  readonly left: number;
  readonly right: number;
  readonly top: number;
  readonly down: number;
}

export interface SprayConfig {
  /** So near is near an edge. */
  readonly BOUNDARY_MARGIN: number;
  /** Away from each edge. */
  readonly ANGLE_TOP_TO_DOWN: number;
  readonly ANGLE_BOTTOM_TO_UP: number;
  readonly ANGLE_LEFT_TO_RIGHT: number;
  readonly ANGLE_RIGHT_TO_LEFT: number;
  /** Either of them where no edge is near. */
  readonly ANGLE_LEFT_FRONT: number;
  readonly ANGLE_RIGHT_FRONT: number;
  readonly BOUNDARY_ANGLE_RANDOM_RANGE: number;
}

/**
 * Degrees in all, so an aim of 10 ends up between -35 and 55.
 */
const SPREAD = 90;
const around = (range: number) => (Math.random() - 0.5) * range;

/** Where what comes out of a target flies: to the player, but never out of the sea. */
export const SprayDirectionCalculator = {
  calculateSprayAngle(boundary: Edges, position: Place, target: Place, config: SprayConfig): number {
    const { x, z } = position;
    const angle = isNear(boundary, x, z, config.BOUNDARY_MARGIN)
      ? SprayDirectionCalculator.calculateReverseAngle(boundary, x, z, config)
      : SprayDirectionCalculator.calculateBaseAngle(position, target) + around(SPREAD);
    return normalizeAngle(angle);
  },

  calculateReverseAngle(boundary: Edges, x: number, z: number, config: SprayConfig): number {
    const { BOUNDARY_MARGIN, ANGLE_LEFT_FRONT, ANGLE_RIGHT_FRONT, BOUNDARY_ANGLE_RANDOM_RANGE } = config;
    // Top and bottom are listed before left and right, so in the top left corner the angle away
    // from the top wins.
    const away = nearEdges(boundary, x, z, BOUNDARY_MARGIN)[0];
    const front = Math.random() < 0.5 ? ANGLE_LEFT_FRONT : ANGLE_RIGHT_FRONT;
    // Doubled because the helper spreads half its range to each side: a setting of 20 gives up to
    // 20 either way.
    return (away ? config[away] : front) + around(2 * BOUNDARY_ANGLE_RANDOM_RANGE);
  },

  calculateBaseAngle: (position: Place, target: Place): number =>
    toDegrees(Math.atan2(target.z - position.z, target.x - position.x)),

  calculateTargetPoint({ x, z }: Place, angle: number, distance: number, height: number): Place {
    // The flight covers six tenths of the distance: 100 at angle 0 ends 60 further along x.
    const radius = 0.6 * distance;
    return { x: x + Math.cos(toRadians(angle)) * radius, y: height / 2, z: z + Math.sin(toRadians(angle)) * radius };
  },
};

type Away = 'ANGLE_TOP_TO_DOWN' | 'ANGLE_BOTTOM_TO_UP' | 'ANGLE_LEFT_TO_RIGHT' | 'ANGLE_RIGHT_TO_LEFT';

function nearEdges({ left, right, top, down }: Edges, x: number, z: number, margin: number): Away[] {
  const near: readonly (readonly [boolean, Away])[] = [
    [z <= top + margin, 'ANGLE_TOP_TO_DOWN'],
    [z >= down - margin, 'ANGLE_BOTTOM_TO_UP'],
    [x <= left + margin, 'ANGLE_LEFT_TO_RIGHT'],
    [x >= right - margin, 'ANGLE_RIGHT_TO_LEFT'],
  ];
  // Empty where no edge is near, which sends the caller to the aimed angle.
  return near.flatMap(([isNear, away]) => (isNear ? away : []));
}

const isNear = (boundary: Edges, x: number, z: number, margin: number) => nearEdges(boundary, x, z, margin).length > 0;
