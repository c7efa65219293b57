import { trs, type Matrix4, type Quaternion } from '../../../../src/packages/model';
import type { SceneNode } from '../../../../../engine/index';
import { STAGE, STAGE_AND_MARGIN } from '../stage';

/*
 * The pond in depth: x and y as everywhere in it, y upwards, and z towards the player. There is no perspective.
 */

/** What is nearer isn't seen, nor what is farther. */
const NEAREST = 999;
const FARTHEST = -99_000;

const column = (...numbers: readonly number[]): Matrix4 => Float64Array.from(numbers);

const { x: left, y: below, width, height } = STAGE_AND_MARGIN;

/** From the pond and its margin to what the graphics card clips. */
// prettier-ignore
export const POND_LENS: Matrix4 = column(
  2 / width, 0, 0, 0,
  0, 2 / height, 0, 0,
  0, 0, -2 / (NEAREST - FARTHEST), 0,
  (-2 * left) / width - 1, (-2 * below) / height - 1, (2 * NEAREST) / (NEAREST - FARTHEST) - 1, 1,
);

/** From a model in a node of the pond's layers to the pond. */
export function placeOf({ x, y, scaleX, scaleY, rotation }: SceneNode, depth: number, out: Matrix4): Matrix4 {
  const angle = (-rotation * Math.PI) / 180;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  out.fill(0);
  out[0] = cos * scaleX;
  out[1] = sin * scaleX;
  out[4] = -sin * scaleY;
  out[5] = cos * scaleY;
  out[10] = Math.abs(scaleX);
  out[12] = x;
  out[13] = STAGE.height - y;
  out[14] = depth;
  out[15] = 1;
  return out;
}

export const turning = (turn: Quaternion): Matrix4 => trs({ position: [], rotation: turn, scale: [] });

/** How near a point of a model comes to lie. */
export const depthAt = (m: Matrix4, x: number, y: number, z: number): number =>
  m[2]! * x + m[6]! * y + m[10]! * z + m[14]!;
