import type { Bone } from '../../../../v2/src/skeleton';

type Place = Pick<Bone, 'a' | 'b' | 'c' | 'd' | 'worldX' | 'worldY'>;

/** Whether a point of a skeleton lies in a box around a bone, which turns and grows with it. */
export function mirror7011BoneHit(
  bone: Place | undefined,
  x: number,
  y: number,
  width: number,
  height: number,
): boolean {
  if (!bone) return false;
  const { a, b, c, d, worldX, worldY } = bone;
  const area = a * d - b * c;
  if (!(Math.abs(area) >= 1e-8)) return false;
  const [dx, dy] = [x - worldX, y - worldY];
  const across = (dx * d - dy * b) / area;
  const up = (dy * a - dx * c) / area;
  return Math.abs(across) <= width / 2 && Math.abs(up) <= height / 2;
}
