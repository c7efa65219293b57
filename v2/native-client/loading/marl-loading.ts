/*
 * Draws a loading screen out of separate pictures: a background, a bar of track and fill, an
 * animated head and a percentage. Bar and head load apart, put what has come into `art` and ask
 * for a repaint, while `paint` draws whatever is there. A timer moves the head on, and `dispose`
 * has to stop it.
 */
import { paintViewportBackground } from '../../../client/src/ui/ViewportLayout';
import { assets, frames, Label, type Texture } from '../../../engine/index';
import { LOADING_BAR, LOADING_HEAD, LOADING_SEA } from '../../src/mirror-marl/art/loading';
import { isRecord } from '../../src/primitives';
import { BUILD } from '../build';
import type { BarCanvas, PaintBar } from './bar-screen';
import { cutFrame, leftShare, loadPicture, type PictureFrame } from './pictures';

const SPACE = { width: 1136, height: 640 };
/**
 * In pixels of the 1136 × 640 space. On a screen of just that size the bar begins at x = 253 and y
 * = 320 + 207.5 = 527.5.
 */
const BAR = { width: 630, height: 16, belowCentre: 207.5 };
/** The moving head, drawn for a bar of `barHeight`. It reaches back over the fill's end. */
const HEAD = { ...LOADING_HEAD, barHeight: 15, back: 95, frameMs: 1000 / 60 };
/**
 * Where the label stands, in the same space: `left` of the bar's middle and `above` its top.
 */
const PERCENT = { size: 25, left: 20, above: 40 };

const address = (file: string) => `${BUILD.server}/${file}`;

/** What the screen is drawn with. */
export const marlLoadingFiles = (): string[] => {
  // `heads` is a name without its ending, shared by the picture and the json that lists its
  // frames.
  const { track, fill, heads } = LOADING_BAR;
  return [LOADING_SEA, track, fill, `${heads}.png`, `${heads}.json`].map(address);
};

/** The fourth family's loading screen. */
export function marlLoading({ layers, isOver, repaint }: BarCanvas): { paint: PaintBar; dispose(): void } {
  // The timer is also registered under this object, so it is filled in place and must not be
  // replaced by a new one.
  const art: { track?: Texture; fill?: Texture; heads: Texture[] } = { heads: [] };
  let frame = 0;
  const label = layers.head.add(new Label('', { color: '#ffffff', outline: { color: '#000000', width: 2 } }));

  // Each piece shows as soon as it has come, and one that doesn't come is left out.
  void loadPicture(address(LOADING_SEA)).then((picture) => {
    if (picture && !isOver()) paintViewportBackground(layers.backdrop, picture);
  });
  // Track and fill are awaited together, so that they enter the screen in the same repaint.
  const bar = [loadPicture(address(LOADING_BAR.track)), loadPicture(address(LOADING_BAR.fill))];
  void Promise.all(bar).then(([track, fill]) => {
    if (isOver()) return;
    Object.assign(art, { track, fill });
    repaint();
  });
  const showHeads = (heads: Texture[]) => {
    // The check must come before the timer starts: one that was started after `dispose` would not
    // be cleared by it. An empty list would leave nothing to count through.
    if (isOver() || heads.length === 0) return;
    art.heads = heads;
    repaint();
    frames.every(art, HEAD.frameMs, () => {
      frame = (frame + 1) % heads.length;
      repaint();
    });
  };
  loadHeads(address(LOADING_BAR.heads)).then(showHeads, () => {});

  return {
    paint(fraction, full) {
      const scale = Math.min(full.width / SPACE.width, full.height / SPACE.height);
      const [width, height] = [BAR.width * scale, BAR.height * scale];
      const left = full.x + (full.width - width) / 2;
      const top = full.y + full.height / 2 + BAR.belowCentre * scale;
      const { track, fill, heads } = art;
      layers.track.draw.clear().image(track, left, top, width, height);
      // Cleared apart from the drawing, so that a fall back to 0 leaves no old fill.
      layers.fill.draw.clear();
      if (fill && fraction > 0) {
        layers.fill.draw.image(fill, left, top, width * fraction, height, { uvs: leftShare(fill, fraction) });
      }
      // The head grows with the bar: at scale 1 the bar is 16 high, so the size is 16 / 15, and
      // the head's left edge lies about 101 pixels before the fill's end.
      const size = height / HEAD.barHeight;
      const [x, y] = [left + width * fraction - HEAD.back * size, top + (height - HEAD.height * size) / 2];
      layers.head.draw.clear().image(heads[frame], x, y, HEAD.width * size, HEAD.height * size);
      // The percentage shows only together with a head.
      label.visible = heads.length > 0;
      label.at(left + width / 2 - PERCENT.left * scale, top - PERCENT.above * scale);
      const textSize = Math.round(PERCENT.size * scale);
      // `paint` runs for each step of the head too, so the label is restyled only when its size
      // really changes.
      if (label.style.size !== textSize) label.restyle({ size: textSize });
      label.text = `${Math.floor(fraction * 100)}%`;
    },
    dispose() {
      // Without this the timer would go on asking for repaints after the end.
      frames.clear(art);
      const { track, fill, heads } = LOADING_BAR;
      for (const file of [track, fill, `${heads}.png`]) assets.release(address(file));
    },
  };
}

/** The head's pictures. One of another size, and the whole motion is left out. */
async function loadHeads(file: string): Promise<Texture[]> {
  // Both files are asked for at once, and the json is read only when both waits are over.
  const [picture] = await Promise.all([loadPicture(`${file}.png`), assets.load([`${file}.json`])]);
  const json = assets.json(`${file}.json`);
  // The frames may lie at the top of the json or inside its `data`.
  const motion = isRecord(json) && isRecord(json.data) ? json.data : json;
  const list = isRecord(motion) && Array.isArray(motion.frames) ? motion.frames : [];
  // A missing picture, a wrong size or a frame beyond the picture gives undefined, and a single
  // one of these makes the result an empty list.
  const heads = list.map(({ frame }: { frame: PictureFrame }) =>
    picture && frame.w === HEAD.width && frame.h === HEAD.height ? cutFrame(picture, frame) : undefined,
  );
  return heads.every((head) => head !== undefined) ? heads : [];
}
