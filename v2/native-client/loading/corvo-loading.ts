/*
 * Draws a loading screen out of one atlas: a backdrop, a groove, a fill and an icon that travels
 * with the fill's end. The atlas loads in the background, and until it has come `paint` only
 * clears and places the bar's layers. Once the frames are cut, `repaint` has the bar drawn with
 * the latest fraction.
 */
import { paintViewportBackground } from '../../../client/src/ui/ViewportLayout';
import type { Texture } from '../../../engine/index';
import { subgameUrl } from '../files/SceneAssets';
import type { BarCanvas, PaintBar } from './bar-screen';
import { cutFrame, leftShare, loadPicture } from './pictures';

const SPACE = { width: 960, height: 540 };
const ATLAS = 'migration/corvo/21008/assets/main/native/13/13cce0079.10055.webp';
const FRAMES = {
  backdrop: { x: 3, y: 603, w: 960, h: 540 },
  groove: { x: 183, y: 1149, w: 602, h: 47 },
  fill: { x: 183, y: 1202, w: 575, h: 20 },
  icon: { x: 3, y: 1240, w: 183, h: 73 },
};
/** The bar's middle. */
const ROW = 455;
/**
 * The groove begins at (960 - 602) / 2 = 179, so the fill starts 15 pixels inside it.
 */
const FILL_X = 194;
/** The icon lies in the middle of a box that stands with 0.7 of its width before the fill's end. */
const ICON = { width: 198, before: 0.7, right: 7.5, up: 2 };

/** What the screen is drawn with. */
export const corvoLoadingFiles = (): string[] => [subgameUrl(21008, ATLAS)];

/**
 * Partial, because `cutFrame` gives nothing for a frame that reaches beyond the atlas. Each piece
 * is therefore checked before it is drawn.
 */
type Pictures = Partial<Record<keyof typeof FRAMES, Texture>>;

/** The third family's loading screen. */
export function corvoLoading({ layers, isOver, repaint }: BarCanvas): { paint: PaintBar } {
  let art: Pictures = {};
  const load = async () => {
    const atlas = await loadPicture(corvoLoadingFiles()[0]!);
    if (!atlas || isOver()) return;
    art = Object.fromEntries(Object.entries(FRAMES).map(([name, frame]) => [name, cutFrame(atlas, frame)]));
    if (art.backdrop) paintViewportBackground(layers.backdrop, art.backdrop, 960, 540, art.backdrop.uvs);
    repaint();
  };
  // Without its package only the black shade shows.
  load().catch(() => {});

  return {
    paint(fraction, full) {
      // Fits the whole space and centres it: on 1280 × 800 the scale is 4/3, `left` is 0 and `top`
      // is 40.
      const scale = Math.min(full.width / SPACE.width, full.height / SPACE.height);
      const left = full.x + (full.width - SPACE.width * scale) / 2;
      const top = full.y + (full.height - SPACE.height * scale) / 2;
      const { groove, fill, icon } = art;
      for (const layer of [layers.track, layers.fill, layers.head]) {
        layer.draw.clear();
        // From here on the layers are drawn in the pixels of the 960 × 540 space.
        layer.at(left, top).scale(scale);
      }
      if (!groove) return;
      layers.track.draw.image(groove, (SPACE.width - groove.width) / 2, ROW - groove.height / 2);
      const width = FRAMES.fill.w * fraction;
      if (fill && fraction > 0) {
        // The fill is uncovered and not squeezed: at 0.5 the left half of the picture is drawn
        // 287.5 wide.
        const uvs = leftShare(fill, fraction);
        layers.fill.draw.image(fill, FILL_X, ROW - fill.height / 2, width, fill.height, { uvs });
      }
      if (!icon) return;
      // At 0.5 this is 194 + 287.5 - 39.6 + 7.5 = 449.4, a little behind the fill's end at 481.5.
      const middle = FILL_X + width + ICON.width * (0.5 - ICON.before) + ICON.right;
      layers.head.draw.image(icon, middle - icon.width / 2, ROW - icon.height / 2 - ICON.up);
    },
  };
}
