import type { TextureSource, WebGLRenderer } from 'pixi.js';
import type { NodeView } from './node-view';

/** Bytes. A page with a game in a frame has two stages. */
const MOST = 64e6;
const TEXEL = 4;
/** What was shown this lately may soon be shown again, and each return costs a part of a frame. */
const UNSEEN_MS = 2500;
/** Between two screens, above this, nothing waits so long. */
const CROWDED = 80e6;
const LOOK_EVERY_MS = 500;

/**
 * Keeps the pictures on the graphics card within a phone's means: above that, those that nothing shows leave it, the
 * longest unseen first. One that is shown again comes back by itself.
 */
export class PictureMemory {
  private nextLook = 0;

  constructor(
    private readonly renderer: WebGLRenderer,
    private readonly root: NodeView,
  ) {}

  /** Leaves the graphics card to another page. What is shown again comes back by itself. */
  clear(): void {
    for (const source of this.renderer.texture.managedTextures) if (source?.resource) source.unload();
    this.root.rebuild();
  }

  /** Whether a picture wasn't on the graphics card yet. It is now, and stays there as if it had just been shown. */
  bring(source: TextureSource): boolean {
    const { texture } = this.renderer;
    const isMissing = !texture.managedTextures.includes(source);
    texture.initSource(source);
    // PixiJS takes the time of the last frame, and after a long one the picture would leave at once.
    source._gcLastUsed = performance.now();
    return isMissing;
  }

  /** After each frame. */
  tick(): void {
    const { now } = this.renderer.gc;
    if (now < this.nextLook) return;
    this.nextLook = now + LOOK_EVERY_MS;
    const pictures = this.renderer.texture.managedTextures.filter((source) => source !== null);
    let bytes = pictures.reduce((sum, source) => sum + bytesOf(source), 0);
    if (bytes <= MOST) return;
    const patience = bytes > CROWDED ? LOOK_EVERY_MS : UNSEEN_MS;
    const unseen = pictures.filter((source) => source.resource && now - source._gcLastUsed > patience);
    for (const source of unseen.sort((one, other) => one._gcLastUsed - other._gcLastUsed)) {
      source.unload();
      bytes -= bytesOf(source);
      if (bytes <= MOST) return;
    }
    // A batch binds what it once began with, shown or not. A new one tells by the next look what is still needed.
    this.root.rebuild();
  }
}

function bytesOf({ pixelWidth, pixelHeight, mipLevelCount }: TextureSource): number {
  const bytes = pixelWidth * pixelHeight * TEXEL;
  return mipLevelCount > 1 ? (bytes * 4) / 3 : bytes;
}
