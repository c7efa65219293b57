/*
 * Looks a game up in the server's index of loading art, loads the pictures named there and lays
 * them into the caller's layer. The background goes to the viewport, while the figures and the
 * progress bar share a scaled node above it. A found entry is kept in `known`, so the next call
 * for that game needs no index. The layer may be destroyed during a wait, which is why it is
 * looked at again before drawing.
 */
import { paintViewportBackground } from '../../../client/src/ui/ViewportLayout';
import { SceneNode, type Texture } from '../../../engine/index';
import type { EntryLoadingArt, LoadingImage } from '../../client/SourceLoadingArt';
import { isRecord } from '../../src/primitives';
import { BUILD } from '../build';
import { requestJson } from '../transport/NativeTransport';
import { loadPicture } from './pictures';
import { pymProgressBar, type PaintProgress } from './pym-progress';

/** The games' loading art is laid out for a smaller frame. */
export const ART_SPACE = { width: 960, height: 540, scale: 4 / 3 } as const;
/**
 * `loadArt` leaves out a picture whose address has any other form, before it is joined to the
 * server's address.
 */
const ART_URL = /^\/entry-loading\/[0-9a-f]{64}\.(?:png|jpg|jpeg|webp)$/;
const CENTRE = { x: 480, y: 180 };
/**
 * The largest size of a figure. `narrow` stands in for `width` with game 14003 alone.
 */
const MOST = { width: 735, narrow: 420, height: 250 };

/**
 * Draws a game's own loading art, as far as the server has any. Answers what paints the game's own progress bar, where it
 * has one.
 */
export async function showEntryArt(layer: SceneNode, sourceId: number): Promise<PaintProgress | undefined> {
  const art = known.get(sourceId) ?? (await readArt(sourceId));
  if (!art) return undefined;
  // Only a found entry is kept: a game without one has the index read again next time.
  known.set(sourceId, art);
  if (layer.destroyed) return undefined;
  const background = layer.add(new SceneNode('entry-background'));
  // Figures and bar are placed in 960 × 540, which the scale of 4/3 brings to 1280 × 720.
  const foreground = layer.add(new SceneNode('entry-figures')).scale(ART_SPACE.scale);
  // The parts load side by side, but the painter is handed out only when all are done. If one of
  // them rejects, the whole call does, though what was already drawn stays.
  const [paint] = await Promise.all([
    pymProgressBar(foreground, sourceId, art.progress ?? art.bar),
    loadArt(art.background).then((picture) => {
      if (picture && !layer.destroyed) paintViewportBackground(background, picture);
    }),
    ...[art.character, art.logo].map(async (image) => {
      const picture = await loadArt(image);
      if (picture && !layer.destroyed) drawFigure(foreground.add(new SceneNode()), picture, sourceId, image);
    }),
  ]);
  return layer.destroyed ? undefined : paint;
}

/** `progress`: a bar whose track lies where its frame says. */
type EntryArt = EntryLoadingArt & { readonly progress?: LoadingImage };

/** By game: its art shows several times on the way into a room. */
const known = new Map<number, EntryArt>();

async function readArt(sourceId: number): Promise<EntryArt | undefined> {
  const reply = await requestJson(`${BUILD.server}/entry-loading/index.json`, { cache: 'no-store' });
  const index = reply.ok ? await reply.json() : undefined;
  // An index of another schema counts as having no art at all.
  const games = isRecord(index) && index.schema === 'original-entry-loading-v1' ? index.games : undefined;
  return isRecord(games) && Object.hasOwn(games, sourceId) ? (games[sourceId] as EntryArt) : undefined;
}

const loadArt = async (image: LoadingImage | undefined): Promise<Texture | undefined> =>
  image && ART_URL.test(image.url) ? loadPicture(BUILD.server + image.url, image.frame) : undefined;

function drawFigure(node: SceneNode, picture: Texture, sourceId: number, { frame }: LoadingImage = { url: '' }): void {
  const { width, height } = picture;
  // These games' figures keep their own size and are placed by the frame's untrimmed size. With
  // `sourceW` 400 and `offX` 20, x is (960 - 400) / 2 + 20 = 300.
  if (sourceId >= 7001 && sourceId <= 7004 && frame?.sourceW && frame.sourceH) {
    const { sourceW, sourceH, offX = 0, offY = 0 } = frame;
    const x = (ART_SPACE.width - sourceW) / 2 + offX;
    return void node.draw.image(picture, x, (ART_SPACE.height - sourceH) / 2 - 30 + offY);
  }
  // Shrinks to fit but doesn't enlarge: 1470 × 400 gets min(1, 0.5, 0.625) = 0.5, and is drawn 735
  // × 200 around the centre.
  const scale = Math.min(1, (sourceId === 14003 ? MOST.narrow : MOST.width) / width, MOST.height / height);
  const [w, h] = [width * scale, height * scale];
  node.draw.image(picture, CENTRE.x - w / 2, CENTRE.y - h / 2, w, h);
}
