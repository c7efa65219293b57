import { assets, bringPicture } from '../../../../engine/index';
import { filesOf, picturesToCome, type ArtName } from '../art/pictures-to-come';

/** On a poor line a show begins without them. */
const PATIENCE_MS = 10_000;

/**
 * Keeps a show back until the pictures are there that it begins with. They are fetched before all that is late, and go onto
 * the graphics card one in a frame: all at once they would stop the game for a moment.
 */
export class Curtain {
  private show = '';
  private closedAt = 0;

  /** Whether the show may begin now. To be asked in each frame until then. */
  isUp(show: string, art: readonly ArtName[], now: number): boolean {
    const missing = picturesToCome(art);
    if (show !== this.show) {
      Object.assign(this, { show, closedAt: now });
      if (missing.length > 0) void assets.load(missing);
    }
    const isReady = missing.length === 0 && !filesOf(art).some((url) => bringPicture(assets.texture(url)));
    return isReady || now - this.closedAt >= PATIENCE_MS;
  }
}
