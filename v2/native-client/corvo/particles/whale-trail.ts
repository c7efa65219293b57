/*
 * Draws a ribbon through the places passed in the last fifth of a second. Each call may add a
 * point, drops the old ones and draws every section anew. Calls must go on for a while after the
 * flight ends, with time running forwards, or the rest of the ribbon won't fade.
 */
import type { SceneNode, Texture } from '../../../../engine/index';
import type { Point } from '../../../src/records/geometry';

const SECONDS = 0.2;
const HALF_WIDTH = 25;
const STEP = 10;
const INDICES = Uint16Array.from([0, 1, 2, 2, 1, 3]);

/** A fading ribbon behind what flies. Gives what draws it: where that is now, at which second, and whether it still flies. */
export function corvoWhaleTrail(
  node: SceneNode,
  texture: Texture,
): (point: Point, now: number, flies: boolean) => void {
  const points: { readonly point: Point; readonly at: number }[] = [];
  return (point, now, flies) => {
    const last = points.at(-1)?.point;
    // Short moves are left out, so each section is at least a STEP long and has a clear direction.
    if (flies && !(last && Math.hypot(point.x - last.x, point.y - last.y) < STEP)) points.push({ point, at: now });
    while (points.length > 0 && now - points[0]!.at >= SECONDS) points.shift();
    node.draw.clear();
    for (let i = 1; i < points.length; i++) {
      const [a, b] = [points[i - 1]!, points[i]!];
      const [dx, dy] = [b.point.x - a.point.x, b.point.y - a.point.y];
      const length = Math.hypot(dx, dy);
      if (!length) continue;
      // The section's direction turned by a right angle, half the ribbon wide.
      const [x, y] = [(HALF_WIDTH * dy) / length, (-HALF_WIDTH * dx) / length];
      const corners = [a, a, b, b].flatMap((each, corner) => {
        const side = corner % 2 === 0 ? 1 : -1;
        return [each.point.x + x * side, each.point.y + y * side];
      });
      const [from, to] = [(i - 1) / (points.length - 1), i / (points.length - 1)];
      const uvs = Float32Array.from([0, from, 1, from, 0, to, 1, to]);
      // By the mean age of both ends: 0.05 and 0.15 seconds give 0.5.
      const alpha = Math.max(0, 1 - (now - (a.at + b.at) / 2) / SECONDS);
      node.draw.triangles(texture, Float32Array.from(corners), uvs, INDICES, { alpha });
    }
  };
}
