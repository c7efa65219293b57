/*
 * Keeps the places where a node has lately been and redraws them in each frame as a ribbon that
 * fades toward its old end. The function given back holds the points and the strip between calls:
 * it moves or adds the newest point, drops the expired ones and builds the strip anew. Points are
 * kept in the coordinates of the bag's parent and turned into the bag's own only for drawing, so
 * the trail stays behind when the bag moves.
 */
import { m7011ImpactMaterial } from '../../../../../client/src/depth';
import { FlatTriangles, SceneNode } from '../../../../../engine/index';
import type { M7011StreakArt } from './feature-bag';

interface TrailPoint {
  x: number;
  y: number;
  /** The way that it came from, of length 1. */
  dx: number;
  dy: number;
  until: number;
}

const LIGHT = { technique: 0, tint: [1, 1, 1, 1] };

/** Draws a trail of light behind a node that moves. Gives what brings it up to date in each frame. */
export function mountStreak(bag: SceneNode, follows: SceneNode, art: M7011StreakArt): (now: number) => void {
  const layer = bag.add(new SceneNode('streak'), 0);
  layer.input = 'off';
  const strip = new FlatTriangles(layer, m7011ImpactMaterial(LIGHT, art.texture));
  /** The newest first. */
  const trail: TrailPoint[] = [];
  return (now) => {
    const { parent } = bag;
    if (!parent) return;
    const at = follows.toNode({ x: 0, y: 0 }, parent);
    const newest = trail[0];
    const way = newest ? (at.x - newest.x) ** 2 + (at.y - newest.y) ** 2 : 0;
    // Both sides are squares: with a least way of 1, a step of 0.6 gives 0.36 and only slides the
    // head along, while a step of 2 gives 4 and adds a point.
    if (trail.length < 2 || way >= art.minSegment) trail.unshift({ ...at, dx: 0, dy: 0, until: 0 });
    const [first, second] = trail;
    Object.assign(first!, at, { until: now + art.fade });
    if (second) {
      // A node that stands still gives a length of 0; dividing by 1 instead keeps NaN out of the
      // points.
      const length = Math.hypot(first!.x - second.x, first!.y - second.y) || 1;
      first!.dx = second.dx = (first!.x - second.x) / length;
      first!.dy = second.dy = (first!.y - second.y) / length;
    }
    // The head's time is renewed in each frame, so the points expire from the end of the list.
    while (trail.length && trail.at(-1)!.until <= now) trail.pop();
    strip.clear();
    if (trail.length > 1) drawStrip(strip, trail, bag, art, now);
  };
}

function drawStrip(
  strip: FlatTriangles,
  trail: readonly TrailPoint[],
  bag: SceneNode,
  art: M7011StreakArt,
  now: number,
) {
  const points: number[] = [];
  const uvs: number[] = [];
  const colors: number[] = [];
  const indices: number[] = [];
  trail.forEach(({ x, y, dx, dy, until }, i) => {
    const life = (until - now) / art.fade;
    // The direction turned by a quarter: for a way to the right (1, 0) and a width of 64, the two
    // corners lie 32 above and 32 below the point.
    const [across, down] = [(dy * art.width) / 2, (dx * art.width) / 2];
    const [ownX, ownY] = [x - bag.x, y - bag.y];
    points.push(ownX + across, ownY - down, ownX - across, ownY + down);
    uvs.push(1, life, 0, life);
    colors.push(1, 1, 1, life, 1, 1, 1, life);
    // Each point owns two corners, so the second point (i = 1) joins corners 0, 2, 1 and 1, 2, 3.
    const before = (i - 1) * 2;
    if (i > 0) indices.push(before, before + 2, before + 1, before + 1, before + 2, before + 3);
  });
  strip.add(points, uvs, indices, colors);
}
