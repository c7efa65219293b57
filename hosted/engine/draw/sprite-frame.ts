import type { Texture } from '../../../engine/index';
import { Asset, type ImageAsset } from '../assets/asset';
import { Rect, Size, Vec2 } from '../math';

/** A picture within an image, whose clear borders may have been cut off. */
export class SpriteFrame extends Asset {
  /** What is left of the picture, in pixels of the image from its top left corner. Upright, also if it is stored turned. */
  rect = new Rect();
  /** Stored a quarter turn clockwise. */
  rotated = false;
  originalSize = new Size();
  /** From the middle of the whole picture to that of what is left, y upwards. */
  offset = new Vec2();
  /** Borders that keep their width, in pixels of the whole picture: left, top, right, bottom. */
  capInsets: readonly number[] = [0, 0, 0, 0];
  image: ImageAsset | undefined;

  #cut: Texture | undefined;

  /** The stage's side of it; nothing while its image isn't loaded. */
  get texture(): Texture | undefined {
    const { x, y, width, height } = this.rect;
    return (this.#cut ??= this.image?.texture?.cut(x, y, width, height, this.rotated));
  }
}

/** Frames by name. */
export class SpriteAtlas extends Asset {
  readonly frames = new Map<string, SpriteFrame>();

  getSpriteFrame(name: string): SpriteFrame | null {
    return this.frames.get(name) ?? null;
  }

  getSpriteFrames(): SpriteFrame[] {
    return [...this.frames.values()];
  }
}
