import { fetchFile, fetchJson } from '../../files/fetch-file';
import { isRecord, requireValue } from '../src/primitives';
import { buildId } from './SubgameAssets/build-id';
import { paintLoadingArt, type LoadedArt } from './SourceLoadingArtPainter';

/** Cuts a picture out of an atlas, where a rotated region lies turned by a quarter. */
export interface LoadingFrame {
  x: number;
  y: number;
  /** The size it is drawn at. */
  w: number;
  h: number;
  rotated?: boolean;
  /** Size of the picture before its empty edges were cut off, and where the region lay in it. */
  sourceW?: number;
  sourceH?: number;
  offX?: number;
  offY?: number;
}

export interface LoadingImage {
  url: string;
  frame?: LoadingFrame;
}

export const ART_LAYERS = ['background', 'character', 'logo', 'bar'] as const;
export type ArtLayer = (typeof ART_LAYERS)[number];
export type EntryLoadingArt = Partial<Record<ArtLayer, LoadingImage>>;

const ART_URL = /^\/entry-loading\/[a-f0-9]{64}\.(?:png|jpg|jpeg|webp)$/;

/**
 * Draws a game's loading art behind the other children of a page layer. Without art, or when any of it fails, the layer
 * stays as it is.
 */
export function sourceLoadingArt(
  sourceId: number,
  layer: HTMLElement,
  signal?: AbortSignal,
): { ready: Promise<void>; dispose(): void } {
  const canvas = document.createElement('canvas');
  canvas.setAttribute('aria-hidden', 'true');
  canvas.style.cssText = 'position:absolute;inset:0;width:100%;height:100%;pointer-events:none';
  layer.prepend(canvas);
  const life = new AbortController();
  const isOver = () => life.signal.aborted || signal?.aborted === true;

  async function show(): Promise<void> {
    const images = await artOf(sourceId);
    if (!images) return;
    const paint = () => {
      if (!isOver()) paintLoadingArt(canvas, images, sourceId);
    };
    if (isOver()) return;
    window.addEventListener('resize', paint, { signal: life.signal });
    paint();
  }

  return {
    // The game loads as well without its picture.
    ready: show().catch(() => {}),
    dispose() {
      life.abort();
      canvas.remove();
    },
  };
}

/** One game's: on its way to a room the player sees it again and again. */
let latest: { readonly sourceId: number; readonly art: Promise<LoadedArt | undefined> } | undefined;

function artOf(sourceId: number): Promise<LoadedArt | undefined> {
  if (latest?.sourceId !== sourceId) {
    const art = readArt(sourceId).then((found) => found && loadImages(found));
    const own = (latest = { sourceId, art });
    art.catch(() => {
      if (latest === own) latest = undefined;
    });
  }
  return latest.art;
}

async function readArt(sourceId: number): Promise<EntryLoadingArt | undefined> {
  const url = `/entry-loading/index.json?v=${encodeURIComponent(buildId() ?? '')}`;
  const index = await fetchJson(url, { cache: 'no-store' });
  requireValue(isRecord(index) && index.schema === 'original-entry-loading-v1', 'ENTRY_LOADING_SCHEMA');
  const { games } = index;
  if (!isRecord(games) || !Object.hasOwn(games, String(sourceId))) return undefined;
  return games[String(sourceId)] as EntryLoadingArt;
}

async function loadImages(art: EntryLoadingArt): Promise<LoadedArt> {
  const wanted = ART_LAYERS.flatMap((name) => (art[name] ? [{ name, ...art[name] }] : []));
  const loaded = await Promise.all(
    wanted.map(async ({ name, url, frame }) => [name, { image: await loadImage(url), frame }] as const),
  );
  return Object.fromEntries(loaded);
}

async function loadImage(url: string): Promise<ImageBitmap> {
  requireValue(typeof url === 'string' && ART_URL.test(url), 'ENTRY_LOADING_ART_PATH');
  return createImageBitmap(new Blob([await fetchFile(url)]));
}
