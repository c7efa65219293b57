import { rotateInto, type Numbers, type Quaternion } from './vector';

const LEVEL = 0.000001;
const ahead = new Float64Array(3);

/**
 * Writes the axes of what faces a camera with that turn and keeps its right side level: x, y and z, three numbers each.
 * Straight above or below there is no such side, and the axes stay the world's.
 */
export function uprightAxes(turn: Quaternion, out: Numbers): void {
  rotateInto(0, 0, -1, turn, ahead);
  const x = ahead[0]!;
  const y = ahead[1]!;
  const z = ahead[2]!;
  const level = Math.hypot(x, z);
  const isLevel = level >= LEVEL;
  out[0] = isLevel ? z / level : 1;
  out[1] = 0;
  out[2] = isLevel ? -x / level : 0;
  out[3] = isLevel ? y * out[2] : 0;
  out[4] = isLevel ? level : 1;
  out[5] = isLevel ? -y * out[0] : 0;
  out[6] = isLevel ? x : 0;
  out[7] = isLevel ? y : 0;
  out[8] = isLevel ? z : 1;
}

/** Leads a vector from three such axes to the world's. */
export function fromAxes(axes: Numbers, x: number, y: number, z: number, out: Numbers): void {
  for (let i = 0; i < 3; i++) out[i] = axes[i]! * x + axes[i + 3]! * y + axes[i + 6]! * z;
}
