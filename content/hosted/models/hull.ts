import type { MeshPiece } from '../../../v2/src/packages/write';
import { picture, visibleBox, type Canvas } from '../../kit';

export interface Hull {
  /** From the middle of its spine to the one side, for a fish that is as long as the picture is wide. */
  readonly thickness: number;
  /** Where bones begin along the spine, in shares of the picture's width from the left; the one that holds all others first. */
  readonly bones: readonly number[];
  /** Units for each dot of the picture. */
  readonly scale: number;
  /** Where the origin lies in the picture, in shares. */
  readonly origin: readonly [x: number, y: number];
}

const COLUMNS = 30;
/** The first and the last lie along the picture's edges, all others between the upper and the lower end of the body. */
const ROWS = 12;
const SOLID = 90;

/** How far a column of the picture reaches up and down, in dots; its longest run counts, so that feelers don't. */
function reaches(drawn: Canvas): readonly (readonly [top: number, foot: number])[] {
  const { width, height } = drawn;
  const { data } = drawn.getContext('2d').getImageData(0, 0, width, height);
  return Array.from({ length: COLUMNS + 1 }, (_, column) => {
    const x = Math.min(width - 1, Math.round((column / COLUMNS) * (width - 1)));
    let best: [number, number] = [height / 2, height / 2];
    let from = -1;
    for (let y = 0; y <= height; y++) {
      const isSolid = y < height && data[(y * width + x) * 4 + 3]! > SOLID;
      if (isSolid && from < 0) from = y;
      if (!isSolid && from >= 0) {
        if (y - from > best[1] - best[0]) best = [from, y];
        from = -1;
      }
    }
    return best;
  });
}

/** The picture on both sides of a body that is thick along its spine and thin at its fins. It faces right. */
export function hullOf(drawn: Canvas, { thickness, bones, scale, origin }: Hull): MeshPiece {
  const { width, height } = drawn;
  const core = reaches(drawn);
  const tallest = Math.max(...core.map(([top, foot]) => foot - top));
  const depth = thickness * width * scale;
  const points: number[] = [];
  const uvs: number[] = [];
  const joints: number[] = [];
  const weights: number[] = [];
  const indices: number[] = [];
  for (const side of [1, -1]) {
    const first = points.length / 3;
    for (let column = 0; column <= COLUMNS; column++) {
      const u = column / COLUMNS;
      const [top, foot] = core[column]!;
      const [middle, half] = [(top + foot) / 2, Math.max(1, (foot - top) / 2)];
      const [bone, next, share] = hangs(bones, u);
      for (let row = 0; row <= ROWS; row++) {
        // Both sides meet where the body ends, so that nobody sees between them.
        const along = Math.cos((Math.PI * (row - 1)) / (ROWS - 2));
        const v = row === 0 ? 0 : row === ROWS ? 1 : (middle - half * along) / height;
        const off = row === 0 || row === ROWS ? 1 : Math.abs(along);
        const bulge =
          Math.sqrt(1 - off * off) *
          Math.sqrt((foot - top) / tallest) *
          Math.sin(Math.PI * Math.min(1, u * 0.96 + 0.02)) ** 0.4;
        points.push((u - origin[0]) * width * scale, (origin[1] - v) * height * scale, side * depth * bulge);
        uvs.push(u, v);
        joints.push(bone, next, 0, 0);
        weights.push(1 - share, share, 0, 0);
      }
    }
    for (let column = 0; column < COLUMNS; column++) {
      for (let row = 0; row < ROWS; row++) {
        const a = first + column * (ROWS + 1) + row;
        const [b, c, d] = [a + 1, a + ROWS + 1, a + ROWS + 2];
        indices.push(...(side > 0 ? [a, b, d, a, d, c] : [a, d, b, a, c, d]));
      }
    }
  }
  return { points, uvs, joints, weights, indices };
}

/** The two bones that a place hangs on, and the share of the second. */
function hangs(bones: readonly number[], at: number): [bone: number, next: number, share: number] {
  const way = Math.sign(bones.at(-1)! - bones[0]!);
  const next = bones.findIndex((bone) => (bone - at) * way > 0);
  if (next < 0) return [bones.length - 1, bones.length - 1, 0];
  if (next === 0) return [0, 0, 0];
  const [from, to] = [bones[next - 1]!, bones[next]!];
  return [next - 1, next, (at - from) / (to - from)];
}

/** The picture without its clear edge. */
export function trimmed(drawn: Canvas): Canvas {
  const { x, y, w, h } = visibleBox(drawn)!;
  return picture(w, h, (pen) => pen.drawImage(drawn, -x, -y));
}
