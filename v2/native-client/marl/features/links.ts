import type { Point, SceneNode } from '../../../../engine/index';
import type { AssetRef } from '../package/rows';
import type { MarlVexaArt } from '../art/MarlVexaArt';
import type { MarlSpriteTrack } from '../art/sprite-track';

interface TrackSource {
  readonly clip: AssetRef;
  readonly prefab: AssetRef;
  /** A child of the prefab; otherwise its root. */
  readonly node?: string;
  /** The part of the clip that holds the pictures. */
  readonly path?: string;
}

export const readTrack = (art: MarlVexaArt, { clip, prefab, node = '', path = '' }: TrackSource) =>
  art.prepareSpriteTrack(clip, prefab, node, path);

export interface Link {
  readonly node: SceneNode;
  draw(age: number, loop: boolean): void;
}

/** Lightning from one fish to another, stretched to reach both; none between fish at the same point. */
export function linkBetween(track: MarlSpriteTrack, from: Point, to: Point, scale: number): Link | undefined {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const distance = Math.hypot(dx, dy);
  if (distance === 0) return undefined;
  const { node, draw } = track.create();
  node.at((from.x + to.x) / 2, (from.y + to.y) / 2).scale(scale);
  const slope = -dy / dx;
  node.rotation = (slope > 0 ? 90 : -90) - (Math.atan(slope) * 180) / Math.PI;
  return { node, draw: (age, loop) => draw(age, loop, distance / scale) };
}
