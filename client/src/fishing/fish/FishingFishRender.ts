import { assets, type SceneNode, type Texture } from '../../../../engine/index';
import type { FishCollisionProfile } from '../../../../v2/src/records/fish-collision';
import { motionSpriteRect } from '../../shared/effects/fishingRecoveredPlayer';
import { fishCollisionProfile2 } from '../../shared/fish/fishingFishCollision';
import { FISHING_FISH_RENDER_FRAMES, type FishingFishRenderFrame } from '../../shared/fish/fishingFishRenderFrames';
import type { FishFrames } from '../../shared/records/catalogue';
import type { RecoveredSpriteFrame } from '../../shared/records/sprite';
import { recoveredTexture } from '../clips/RecoveredTextureCache';

export interface FishingFishDrawLayout {
  /** The node's box. */
  readonly width: number;
  readonly height: number;
  /** The drawn rectangle, from the point of the fish that stands on its place. */
  readonly x: number;
  readonly y: number;
  readonly drawWidth: number;
  readonly drawHeight: number;
  /** The picture's part of its image; the whole image where there is none. */
  readonly frame?: RecoveredSpriteFrame;
}

type FishSize = Pick<FishFrames, 'width' | 'height'>;
type FishBody = Pick<FishCollisionProfile, 'drawWidth' | 'drawHeight' | 'anchorX' | 'anchorY' | 'trimmed'>;

export const fishingFishDrawLayout = (key: string, url: string, fallback: FishSize): FishingFishDrawLayout =>
  layOutFish(url, fallback, fishCollisionProfile2(key), FISHING_FISH_RENDER_FRAMES[url]);

export function layOutFish(
  url: string,
  fallback: FishSize,
  body?: FishBody,
  entry?: FishingFishRenderFrame,
): FishingFishDrawLayout {
  const { width, height } = boxOf(fallback, body, entry);
  const anchorX = body?.anchorX ?? 0.5;
  const anchorY = 1 - (body?.anchorY ?? 0.5);
  if (!entry) return { width, height, x: -width * anchorX, y: -height * anchorY, drawWidth: width, drawHeight: height };
  const frame = { ...entry, url, name: url, origin: 'exact-original-fish-render', uuid: `normal-render:${url}` };
  const trimmed = body?.trimmed !== false;
  const drawn = motionSpriteRect(frame, { trimmed, drawWidth: width, drawHeight: height, anchorX, anchorY });
  return { width, height, x: drawn.x, y: drawn.y, drawWidth: drawn.width, drawHeight: drawn.height, frame };
}

function boxOf(fallback: FishSize, body?: FishBody, entry?: FishingFishRenderFrame): FishSize {
  if (entry?.sizeMode === 2) return { width: entry.rawWidth, height: entry.rawHeight };
  if (entry?.sizeMode === 1) return entry;
  // A group has no size of its own.
  return { width: body?.drawWidth || fallback.width, height: body?.drawHeight || fallback.height };
}

/** What each node shows, so that a fish is drawn anew only when its picture changes. */
const painted = new WeakMap<SceneNode, { key: string; url: string; texture: Texture }>();

/** Draws a picture of the fish. One that hasn't loaded leaves the node as it is, and is tried again at the next call. */
export function paintFishingFish(node: SceneNode, key: string, url: string, fallback: FishSize): void {
  const before = painted.get(node);
  if (before?.url === url && before.key === key && !before.texture.destroyed) return;
  const { width, height, x, y, drawWidth, drawHeight, frame } = fishingFishDrawLayout(key, url, fallback);
  node.size(width, height);
  const texture = (frame && recoveredTexture(frame)) ?? assets.texture(url);
  if (!texture) return;
  node.draw.clear().image(texture, x, y, drawWidth, drawHeight);
  painted.set(node, { key, url, texture });
}
