import { SceneNode } from '../../../engine/index';
import type { LoadingImage } from '../../client/SourceLoadingArt';
import { BUILD } from '../build';
import { leftShare, loadPicture } from './pictures';

export type PaintProgress = (fraction: number) => void;

/** Where the second family's own atlases hold their bars: the file's digest, and the row that the track begins at. */
const ATLASES: ReadonlyMap<number, readonly [digest: string, row: number]> = new Map([
  [7001, ['b12b0d538348a115187209563f1abecffbc6b6c209c9fd31208bf386a03df1e4', 1]],
  [7003, ['0cbbbcbf90992f6985344a6cc636cbcd8d7fc8d1601ad0c3e9eb1db932336187', 477]],
  [7004, ['3650641d543416fa0d67ad750a28efb867f5c23489f9f1b5c30e3e3f6f4cc2f5', 1]],
]);

const TRACK = { x: 171, y: 486, w: 618, h: 41 };
/** `whole` is its width before its empty edges were cut off, of which `edge` lay at its left. */
const FILL = { x: 178, y: 490, w: 604, h: 27, whole: 623, edge: 10 };

/** A game's own progress bar. Nothing where nobody knows its track's place in the picture: then the plain bar serves. */
export async function pymProgressBar(
  parent: SceneNode,
  sourceId: number,
  image: LoadingImage | undefined,
): Promise<PaintProgress | undefined> {
  const [digest, knownRow] = ATLASES.get(sourceId) ?? [];
  const row = image?.url === `/entry-loading/${digest}.png` ? knownRow : image?.frame?.y;
  if (!image || row === undefined) return undefined;
  const url = BUILD.server + image.url;
  const [track, fill] = await Promise.all([
    loadPicture(url, { x: 1, y: row, w: TRACK.w, h: TRACK.h }),
    loadPicture(url, { x: 1, y: row + 43, w: FILL.w, h: FILL.h }),
  ]);
  if (!track || !fill || parent.destroyed) return undefined;
  parent.add(new SceneNode('progress-track')).draw.image(track, TRACK.x, TRACK.y);
  const { draw } = parent.add(new SceneNode('progress-fill'));
  return (fraction) => {
    const width = progressWidth(fraction);
    draw.clear();
    if (width > 0) draw.image(fill, FILL.x, FILL.y, width, FILL.h, { uvs: leftShare(fill, width / FILL.w) });
  };
}

export const progressWidth = (fraction: number): number =>
  Math.min(FILL.w, Math.round(FILL.whole * fraction) - FILL.edge);
