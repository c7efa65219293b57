/*
 * Poses a laser's clip for one moment, from its muzzle, rotation and times; it keeps no state
 * between calls.
 */
import type { Point } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { MarlVexaClip } from '../../art/MarlVexaClip';
import { radians, ramp } from '../motion';

/** A beam that has closed is drawn for so long. */
export const LASER_CLOSE_MS = 1000 / 6;

const OPEN_WIDTH = 200;
const LENGTH = 1300;
/** From the muzzle to where the beam begins. */
const BEFORE_MUZZLE = 15;

export function drawMarlLaser5004Beam(
  clip: MarlVexaClip,
  origin: Point,
  rotation: number,
  scale: number,
  at: ServerMs,
  startedAt: ServerMs,
  closedAt?: ServerMs,
): void {
  // On closing, the width drops from 200 to 160 at once and then narrows towards 50.
  const width = closedAt === undefined ? OPEN_WIDTH : ramp(160, 50, at - closedAt, LASER_CLOSE_MS);
  const turn = radians(rotation);
  const ahead = BEFORE_MUZZLE * scale;
  // Rotation 0 points up. At 90 degrees and scale 1 the beam begins 15 to the right of the muzzle.
  clip.node.at(origin.x + Math.sin(turn) * ahead, origin.y - Math.cos(turn) * ahead).scale(scale);
  clip.node.rotation = rotation;
  clip.draw(at - startedAt, true, { width, height: LENGTH, anchorY: 1 });
}
