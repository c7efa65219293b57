import { flipbook, type AssetLink, type BundleWriter, type Motion } from '../../../v2/src/packages/write';
import { picture, mp3, type Box, type Canvas, type Pen, type Samples } from '../../kit';
import { expandId } from '../../../v2/src/packages';
import type { Rig } from '../../rig/rig';
import type { AssetType, Find } from './find';
import { drawnSkeleton, skeletonFile } from './skeletons';
import type { Switches } from './switches';
import { grow, type Branch } from './tree';

/** Draws into a box whose corner is the origin. */
export type Paint = (pen: Pen, box: Box) => void;

/** One asset by the path that the game asks for. Rows name each other by path, in any order. */
export type Row = PictureRow | AssetRow | SameRow;

export interface PictureRow {
  readonly path: string;
  /** Pictures of one sheet share an image. */
  readonly sheet: string;
  readonly draw: () => Canvas;
  /** Borders that keep their width: left, top, right, bottom. */
  readonly borders?: readonly [number, number, number, number];
  /** Has the image to itself, which is then known by the same path. Only one that is 'clear' may have clear parts. */
  readonly alone?: boolean | 'clear';
  /** The whole sheet is only ever added as light to what lies below: black adds nothing, so it needs no transparency. */
  readonly isLight?: boolean;
  /** The id by which others know an image that is alone. */
  readonly id?: string;
}

export interface AssetRow {
  readonly path: string;
  readonly type: AssetType;
  readonly write: (writer: BundleWriter, find: Find, path: string) => AssetLink;
  /** The id by which others know it, where it isn't the path that they ask for. */
  readonly id?: string;
  /** Nodes that a clip switches on and off. */
  readonly switches?: Switches;
  /** What a sound lets be heard. */
  readonly play?: () => Samples;
  /** What a skeleton shows. */
  readonly figure?: () => Rig;
  /** It is stored as text. */
  readonly asText?: boolean;
}

/** A picture or sound that is known by a second path too. */
export interface SameRow {
  readonly path: string;
  readonly type: 'cc.SpriteFrame' | 'cc.ImageAsset' | 'cc.AudioClip';
  readonly same: string;
}

export type Size = readonly [width: number, height: number];
export type Drawn = readonly [...size: Size, paint: Paint] | (() => Canvas);

const canvasOf = (drawn: Drawn): Canvas => {
  if (typeof drawn === 'function') return drawn();
  const [w, h, paint] = drawn;
  return picture(w, h, (pen) => paint(pen, { x: 0, y: 0, w, h }));
};

/** `pictures('texture/MainUI', { pic_coin: [56, 56, coin] })` */
export const pictures = (folder: string, drawings: Readonly<Record<string, Drawn>>, sheet = folder): PictureRow[] =>
  Object.entries(drawings).map(([name, drawn]) => ({
    path: `${folder}/${name}`,
    sheet,
    draw: () => canvasOf(drawn),
  }));

/** A picture whose borders keep their width. */
export const frame = (path: string, drawn: Drawn, borders: PictureRow['borders']): PictureRow => ({
  path,
  sheet: path.slice(0, path.lastIndexOf('/')),
  draw: () => canvasOf(drawn),
  borders,
});

/** A large picture without clear parts. */
export const backdrop = (path: string, draw: () => Canvas): PictureRow => ({ path, sheet: path, draw, alone: true });

/** A picture for models, which have it to themselves. */
export const skin = (path: string, draw: () => Canvas, id?: string): PictureRow => ({
  path,
  sheet: path,
  draw,
  alone: 'clear',
  id,
});

/** Paths of pictures that follow each other: "texture/coin_1" and so on. */
export const series = (stem: string, count: number): string[] =>
  Array.from({ length: count }, (_, i) => `${stem}_${i + 1}`);

/** The pictures of a movie, each drawn at its share of the whole. */
export const movie = (
  stem: string,
  count: number,
  draw: (share: number) => Canvas,
  sheet = stem.slice(0, stem.lastIndexOf('/')),
): PictureRow[] => series(stem, count).map((path, i) => ({ path, sheet, draw: () => draw(i / count) }));

/** The same for pictures that are painted into a box. */
export const moments = (
  stem: string,
  count: number,
  [w, h]: Size,
  paint: (share: number) => Paint,
  sheet?: string,
): PictureRow[] => movie(stem, count, (share) => canvasOf([w, h, paint(share)]), sheet);

/** For pictures that only sprites with `glow` show, on a sheet without others. */
export const lights = (rows: readonly PictureRow[]): PictureRow[] => rows.map((row) => ({ ...row, isLight: true }));

export interface Film {
  readonly pictures: readonly (string | null)[];
  /** Pictures a second. */
  readonly rate: number;
}

export type Moves = Omit<Motion, 'frames'> & {
  readonly switches?: Switches;
  /** Pictures by the path from the animated node. */
  readonly films?: Readonly<Record<string, Film>>;
};

export const clip = (clipPath: string, { films = {}, switches, ...motion }: Moves, id?: string): AssetRow => ({
  path: clipPath,
  type: 'cc.AnimationClip',
  id,
  switches,
  write: (writer, find, path) => {
    const frames = Object.entries(films).map(([node, { pictures: shown, rate }]) =>
      flipbook(
        shown.map((each) => (each === null ? null : find('cc.SpriteFrame', each))),
        rate,
        node,
      ),
    );
    return writer.clip(path, { ...motion, frames });
  },
});

export const prefab = (prefabPath: string, root: Branch): AssetRow => ({
  path: prefabPath,
  type: 'cc.Prefab',
  write: (writer, find, path) => writer.prefab(path, grow(root, find)),
});

export const scene = (path: string, ...roots: readonly Branch[]): AssetRow => ({
  path,
  type: 'cc.SceneAsset',
  write: (writer, find) =>
    writer.scene(
      path,
      roots.map((root) => grow(root, find)),
    ),
});

/** A figure that becomes a skeleton. */
export const skeleton = (path: string, figure: () => Rig, asText = false): AssetRow => ({
  path,
  type: 'sp.SkeletonData',
  figure,
  asText,
  write: (writer) => skeletonFile(writer, path, drawnSkeleton(figure(), asText)),
});

export const sound = (path: string, play: () => Samples, id?: string): AssetRow => ({
  path,
  type: 'cc.AudioClip',
  id,
  play,
  write: (writer) => soundFile(writer, path, id, mp3(play())),
});

export const soundFile = (writer: BundleWriter, path: string, id?: string, bytes?: Uint8Array): AssetLink =>
  writer.native(path, 'cc.AudioClip', { suffix: '.mp3', bytes, id: id && expandId(id) });

/** The same assets under further names, by those that they have. Clips and prefabs become assets of their own. */
export const also = (rows: readonly Row[], names: Readonly<Record<string, string>>): Row[] =>
  Object.entries(names).flatMap(([path, same]): Row | Row[] => {
    const row = rows.find((each) => each.path === same);
    if (!row) throw new Error(`HOSTED_ART_MISSING ${same}`);
    if ('draw' in row) {
      const frame = { path, type: 'cc.SpriteFrame', same } as const;
      return row.alone ? [frame, { path, type: 'cc.ImageAsset', same }] : frame;
    }
    if ('write' in row && row.type !== 'cc.AudioClip') return { ...row, path, id: undefined };
    return { path, type: 'cc.AudioClip', same };
  });
