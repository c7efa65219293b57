import type { MeshPiece } from '../../../v2/src/packages/write';
import { visibleBox, type Canvas } from '../../kit';

export interface Body {
  /** Its side, the head on the left. */
  readonly picture: Canvas;
  /** From tail to head, in the model's units; its height follows. */
  readonly length: number;
  /** From the model's origin to the body's middle: upwards and forwards. */
  readonly middle: readonly [y: number, z: number];
  /** From flank to flank at the thickest place. */
  readonly thickness: number;
}

const COLUMNS = 15;
const ROWS = 5;
/** Less than that can't be seen. */
const CLEAR = 24;

/**
 * A body with a flank on either side, puffed up from a picture of one of them. It reaches no further than the picture can be
 * seen, for clear corners would hide what lies behind. `joints` are the places along the body that its corners hang on.
 */
export function relief({ picture, length, middle, thickness }: Body, joints: readonly number[]): MeshPiece {
  const seen = visibleBox(picture)!;
  const scale = length / seen.w;
  const alpha = picture.getContext('2d').getImageData(0, 0, picture.width, picture.height).data;
  const isSeen = (x: number, y: number) => alpha[(y * picture.width + x) * 4 + 3]! > CLEAR;
  const edges = Array.from({ length: COLUMNS + 1 }, (_, column) => {
    const at = seen.x + (seen.w * column) / COLUMNS;
    // Straight lines lead from column to column: each is as high as the picture is around it.
    const reach = seen.w / COLUMNS / 2;
    const [from, to] = [Math.max(seen.x, at - reach), Math.min(seen.x + seen.w - 1, at + reach)].map(Math.round) as [
      number,
      number,
    ];
    let [top, bottom] = [seen.y + seen.h, seen.y];
    for (let x = from; x <= to; x++) {
      for (let y = seen.y; y < top; y++) if (isSeen(x, y)) top = y;
      for (let y = seen.y + seen.h - 1; y > bottom; y--) if (isSeen(x, y)) bottom = y;
    }
    return { at, top: Math.min(top, bottom), bottom: Math.max(top, bottom) + 1 };
  });
  const highest = Math.max(...edges.map(({ top, bottom }) => bottom - top));

  const points: number[] = [];
  const uvs: number[] = [];
  const indices: number[] = [];
  const held: number[] = [];
  const weights: number[] = [];
  for (const side of [-1, 1]) {
    const first = points.length / 3;
    for (const [column, { at, top, bottom }] of edges.entries()) {
      const full = Math.sin(Math.PI * Math.min(1, (column + 0.35) / COLUMNS) ** 0.7);
      const deep = (thickness / 2) * Math.sqrt((bottom - top) / highest) * Math.max(0, full);
      for (let row = 0; row <= ROWS; row++) {
        const share = row / ROWS;
        const y = top + (bottom - top) * share;
        const z = middle[1] + (seen.x + seen.w / 2 - at) * scale;
        points.push(
          side * deep * Math.sqrt(1 - (share * 2 - 1) ** 2),
          middle[0] + (seen.y + seen.h / 2 - y) * scale,
          z,
        );
        uvs.push(at / picture.width, y / picture.height);
        const [joint, next, part] = between(joints, z);
        held.push(joint, next, 0, 0);
        weights.push(1 - part, part, 0, 0);
        if (column === 0 || row === 0) continue;
        const corner = first + column * (ROWS + 1) + row;
        const before = corner - ROWS - 1;
        indices.push(before - 1, before, corner - 1, corner - 1, before, corner);
      }
    }
  }
  return { points, uvs, joints: held, weights, indices };
}

/** The two joints around a place, which lie from head to tail, and how far it is on the way to the second. */
function between(joints: readonly number[], z: number): [joint: number, next: number, part: number] {
  const next = joints.findIndex((at) => at <= z);
  if (next === 0) return [0, 0, 0];
  if (next < 0) return [joints.length - 1, joints.length - 1, 0];
  const [ahead, behind] = [joints[next - 1]!, joints[next]!];
  return [next - 1, next, (ahead - z) / (ahead - behind)];
}
