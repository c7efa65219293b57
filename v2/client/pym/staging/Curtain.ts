import { assets } from '../../../../engine/index';
import { picturesToCome, type ArtName } from '../art/pictures-to-come';

/** On a poor line a show begins without them. */
const PATIENCE_MS = 10_000;

/** Keeps a show back until the pictures are there that it begins with. They are fetched before all that is late. */
export class Curtain {
  private show = '';
  private closedAt = 0;

  /** Whether the show may begin now. To be asked in each frame until then. */
  isUp(show: string, art: readonly ArtName[], now: number): boolean {
    const missing = picturesToCome(art);
    if (missing.length === 0) return true;
    if (show !== this.show) {
      Object.assign(this, { show, closedAt: now });
      void assets.load(missing);
    }
    return now - this.closedAt >= PATIENCE_MS;
  }
}
