/*
 * Cuts a bending picture into upright strips, so that it can follow joints spread along x.
 * `meshOf` sets columns at the picture's edges, at the joints and halfway between them, and `held`
 * gives each column its shares in the joints beside it. The shares of a column add up to 1.
 */
import { bendJoints, type Art, type Part } from './rig';

/** A strip of triangles over a bending picture. Each column hangs on its two nearest joints. */
export interface Mesh {
  /** Corner places seen from the part's joint, and in the picture from 0 to 1. */
  readonly points: readonly {
    x: number;
    y: number;
    u: number;
    v: number;
    hold: readonly (readonly [joint: number, share: number])[];
  }[];
  readonly triangles: readonly number[];
}

export function meshOf(part: Part, art: Art): Mesh {
  const joints = bendJoints(part);
  const right = art.x + art.w;
  const inner = joints.flatMap(({ x }, i) => (i === 0 ? [x] : [(x + joints[i - 1]!.x) / 2, x]));
  // Joints at 0, 18 and 36 under a picture from -2 to 38 give columns at -2, 0, 9, 18, 27, 36 and
  // 38. One within 0.5 of an edge is left out, as it would only make a sliver.
  const columns = [art.x, ...inner.filter((x) => x > art.x + 0.5 && x < right - 0.5), right];
  const points = columns.flatMap((x) => {
    const hold = held(joints, x);
    const u = (x - art.x) / art.w;
    return [
      { x, y: art.y, u, v: 0, hold },
      { x, y: art.y + art.h, u, v: 1, hold },
    ];
  });
  const triangles = columns.slice(1).flatMap((_, i) => [0, 1, 2, 1, 3, 2].map((corner) => corner + i * 2));
  return { points, triangles };
}

function held(joints: readonly { x: number }[], x: number): (readonly [number, number])[] {
  const next = joints.findIndex((joint) => joint.x > x);
  if (next === 0) return [[0, 1]];
  if (next < 0) return [[joints.length - 1, 1]];
  const [from, to] = [joints[next - 1]!.x, joints[next]!.x];
  const share = Math.round(((x - from) / (to - from)) * 100) / 100;
  return share < 0.01
    ? [[next - 1, 1]]
    : [
        [next - 1, 1 - share],
        [next, share],
      ];
}
