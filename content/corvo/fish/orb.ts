import type { MeshPiece } from '../../../v2/src/packages/write';

const AROUND = 14;
const DOWN = 8;

/** A ball that looks the same from all sides. Its picture is wrapped around it once. */
export function orb([x, y, z]: readonly [number, number, number], joints: readonly number[]): MeshPiece {
  const points: number[] = [];
  const uvs: number[] = [];
  const indices: number[] = [];
  for (let row = 0; row <= DOWN; row++) {
    const down = (row / DOWN) * Math.PI;
    for (let column = 0; column <= AROUND; column++) {
      const turn = (column / AROUND) * 2 * Math.PI;
      points.push(
        (x / 2) * Math.sin(down) * Math.cos(turn),
        (y / 2) * Math.cos(down),
        (z / 2) * Math.sin(down) * Math.sin(turn),
      );
      uvs.push(column / AROUND, row / DOWN);
      if (row === 0 || column === 0) continue;
      const corner = row * (AROUND + 1) + column;
      const above = corner - AROUND - 1;
      indices.push(above - 1, above, corner - 1, corner - 1, above, corner);
    }
  }
  const count = points.length / 3;
  // It turns as one: the middle joint holds all of it.
  const joint = Math.floor(joints.length / 2) - 1;
  return {
    points,
    uvs,
    indices,
    joints: Array.from({ length: count }, () => [joint, 0, 0, 0]).flat(),
    weights: Array.from({ length: count }, () => [1, 0, 0, 0]).flat(),
  };
}
