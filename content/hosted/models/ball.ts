/*
 * Computes the points, picture places and triangles of a ball, row by row from the top down.
 */
import type { MeshPiece } from '../../../v2/src/packages/write';

const COLUMNS = 20;
const ROWS = 12;

/** A ball around the origin, with a picture that goes once around it. */
export function ballOf(radius: number): MeshPiece {
  const points: number[] = [];
  const uvs: number[] = [];
  const indices: number[] = [];
  for (let row = 0; row <= ROWS; row++) {
    const down = (row / ROWS) * Math.PI;
    // One point more than there are columns: the last lies on the first but has u 1 instead of 0,
    // so the picture closes without running backwards.
    for (let column = 0; column <= COLUMNS; column++) {
      const around = (column / COLUMNS) * 2 * Math.PI;
      const wide = radius * Math.sin(down);
      points.push(wide * Math.sin(around), radius * Math.cos(down), wide * Math.cos(around));
      uvs.push(column / COLUMNS, row / ROWS);
    }
  }
  for (let row = 0; row < ROWS; row++) {
    for (let column = 0; column < COLUMNS; column++) {
      const a = row * (COLUMNS + 1) + column;
      const below = a + COLUMNS + 1;
      // The first square gives the triangles 0, 21, 22 and 0, 22, 1.
      indices.push(a, below, below + 1, a, below + 1, a + 1);
    }
  }
  return { points, uvs, indices };
}
