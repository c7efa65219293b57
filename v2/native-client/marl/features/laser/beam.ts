import { LASER_CLOSE_MS, type DrawLaserBeam } from '../../room/joins';
import { radians, ramp } from '../motion';

const OPEN_WIDTH = 200;
const LENGTH = 1300;
/** From the muzzle to where the beam begins. */
const BEFORE_MUZZLE = 15;

export const drawMarlLaser5004Beam: DrawLaserBeam = (clip, origin, rotation, scale, at, startedAt, closedAt) => {
  const width = closedAt === undefined ? OPEN_WIDTH : ramp(160, 50, at - closedAt, LASER_CLOSE_MS);
  const turn = radians(rotation);
  const ahead = BEFORE_MUZZLE * scale;
  clip.node.at(origin.x + Math.sin(turn) * ahead, origin.y - Math.cos(turn) * ahead).scale(scale);
  clip.node.rotation = rotation;
  clip.draw(at - startedAt, true, { width, height: LENGTH, anchorY: 1 });
};
