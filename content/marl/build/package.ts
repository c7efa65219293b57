/*
 * Gathers, makes and writes the assets of several games. Images and sounds are collected first
 * under a key that follows from what draws or plays them, so games that share one get copies of a
 * single result in their own folders. Making a piece writes its files and returns what the records
 * need, such as frame rectangles or skeleton data. Those results, kept under the same keys, must
 * be at hand before a game's records are written. Both passes derive ids from the rows' keys,
 * which is how records and files meet.
 */
import { webp } from '../../kit';
import { hashOf } from '../../../v2/src/packages/write/hash';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { marlWorld } from '../../../v2/src/mirror-marl/world/contract';
import type { Output } from '../../kit';
import { keyOf, numberOf } from '../../hosted/bundle/pieces';
import { drawSheet, sheetsOf, type SheetImage } from '../../hosted/bundle/sheets';
import { writeFile } from '../../hosted/bundle/write-file';
import { skeletonFiles } from '../../rig/skeleton';
import { armatureFiles } from './armature';
import { idOf, importFile, rawFile } from './ids';
import type { Link, PictureRow, Row } from './rows';

export interface PackagePlan {
  readonly sourceId: MarlSourceId;
  /** Records that are read together, in the order in which a player needs them. */
  readonly packs: Readonly<Record<string, readonly Row[]>>;
}

const homeOf = ({ sourceId }: PackagePlan) => `games/${sourceId}/migration/marl/${sourceId}`;
const isPicture = (row: Row): row is PictureRow => 'draw' in row;
const rowsOf = ({ packs }: PackagePlan): Row[] => Object.values(packs).flat();
/** A sheet may take several images. */
const sheetKey = (sheet: string, image: number) => `${sheet} ${image}.png`;

/** What takes long to make, and where it goes: the file's name without its ending. */
interface Piece {
  readonly make: (output: Output, places: readonly string[]) => Made;
  readonly places: readonly string[];
}

/** What the records have to know of a piece whose files are written. */
export type Made = readonly SheetImage[] | { readonly [field: string]: unknown };

type Making = readonly [key: string, home: string, make: Piece['make']];

const putAll = (output: Output, places: readonly string[], ending: string, bytes: Uint8Array) => {
  for (const place of places) writeFile(output, place + ending, bytes);
};

/**
 * Gives the key under which a result is shared, the id that names its file, and the maker, or
 * undefined for a row with nothing to draw or play. The key is built from the row's function and
 * not from the row's own key, so rows with the same function fall together.
 */
function makingOf(row: Exclude<Row, PictureRow>): Making | undefined {
  const home = idOf(row.key);
  if ('texture' in row) {
    // Only a path that ends in .png asks for that format; a row without a path becomes webp.
    const extension = row.path?.endsWith('.png') ? 'png' : 'webp';
    return [
      `texture ${numberOf(row.texture)}`,
      home,
      (output, places) => {
        const image = row.texture();
        putAll(output, places, `.${extension}`, extension === 'png' ? image.encodeSync('png') : webp(image));
        return {};
      },
    ];
  }
  if ('play' in row) {
    return [
      `sound ${numberOf(row.play)}`,
      home,
      (output, places) => {
        const samples = row.play();
        for (const place of places) output.sound(`${place}.mp3`, samples);
        return {};
      },
    ];
  }
  // The image takes its id from the key with " image" added, since the plain key's id belongs to
  // the skeleton record. storedOf derives the same id for the texture, so the two endings must
  // stay alike.
  if ('skeleton' in row) {
    return [
      `skeleton ${numberOf(row.skeleton)}`,
      idOf(`${row.key} image`),
      (output, places) => {
        const { json, atlas, page, image } = skeletonFiles(row.skeleton());
        putAll(output, places, '.webp', webp(image));
        return { json, atlas, page };
      },
    ];
  }
  if ('armature' in row) {
    return [
      `armature ${numberOf(row.armature)}`,
      idOf(`${row.key} image`),
      (output, places) => {
        const { image, ...files } = armatureFiles(row.armature());
        putAll(output, places, '.webp', webp(image));
        return files;
      },
    ];
  }
  return undefined;
}

/** By their keys. What the same function draws is made once for all games that have it. */
export function piecesOf(games: readonly PackagePlan[]): ReadonlyMap<string, Piece> {
  const pieces = new Map<string, Piece>();
  const add = (folder: string, [key, id, make]: Making) => {
    // With an empty extension rawFile ends in a dot, which is cut off so that each maker can add
    // its own ending.
    const place = folder + rawFile(id, '').slice(0, -1);
    // A key met again keeps the places gathered so far and adds one, so a texture that two games
    // use is drawn once and written twice.
    pieces.set(key, { make, places: [...(pieces.get(key)?.places ?? []), place] });
  };
  for (const game of games) {
    const folder = `${homeOf(game)}/`;
    const rows = rowsOf(game);
    for (const sheet of sheetsOf(rows.filter(isPicture))) {
      // How many images it takes shows when it is drawn: their ids are made from the sheet's name.
      const name = sheet[0]!.sheet;
      // The places registered for a sheet lend only their game folder: everything from "res/" on
      // is replaced by the path of each image. Image 0 of the sheet "kings" gets the id of "kings
      // 0.png", and writePackage derives it again in the same way.
      const make: Piece['make'] = (output, places) => {
        const images = drawSheet(sheet);
        images.forEach(({ bytes }, i) =>
          putAll(
            output,
            places.map((place) => place.replace(/res\/.*/, rawFile(idOf(sheetKey(name, i)), 'webp'))),
            '',
            bytes!,
          ),
        );
        // The results are kept until the records are written, which need the frames but not the
        // bytes.
        return images.map(({ bytes: _written, ...image }) => image);
      };
      add(folder, [keyOf(sheet), idOf(name), make]);
    }
    for (const row of rows) {
      const making = isPicture(row) ? undefined : makingOf(row);
      if (making) add(folder, making);
    }
  }
  return pieces;
}

export const makePiece = (output: Output, { make, places }: Piece): Made => make(output, places);

interface Stored {
  readonly id: string;
  readonly type: string;
  readonly path?: string;
  readonly record?: unknown;
}

/** Writes a game's records and settings, once its pieces are made. */
export function writePackage(output: Output, game: PackagePlan, made: ReadonlyMap<string, Made>): void {
  const folder = `${homeOf(game)}/`;
  const rows = rowsOf(game);
  const asked = new Set<string>();
  // Notes each key that a record names while the record is being built, for the check on missing
  // assets below.
  const link: Link = (key) => {
    asked.add(key);
    return { __uuid__: idOf(key) };
  };
  const frames = new Map<string, unknown>();
  const textures: Stored[] = [];
  // This has to run before storedOf, which looks up a picture's record in frames by its path. The
  // order of the images counts too, since each one's index is part of its id.
  for (const sheet of sheetsOf(rows.filter(isPicture))) {
    const name = sheet[0]!.sheet;
    (made.get(keyOf(sheet)) as readonly SheetImage[]).forEach((image, i) => {
      const id = idOf(sheetKey(name, i));
      textures.push({ id, type: 'cc.Texture2D', path: sheetKey(name, i) });
      for (const [path, frame] of Object.entries(image.frames)) frames.set(path, frameRecord(path, id, frame));
    });
  }

  const packs = Object.entries(game.packs).map(
    ([name, own]) => [name, own.flatMap((row) => storedOf(name, row, link, frames, made))] as const,
  );
  const stored = [...packs.flatMap(([, assets]) => assets), ...textures];
  const known = new Set(stored.map(({ id }) => id));
  // Holds only after the packs are built, because building the records is what fills asked.
  const missing = [...asked].filter((key) => !known.has(idOf(key)));
  if (missing.length > 0) throw new Error(`MARL_ART_MISSING ${game.sourceId}: ${missing.join(', ')}`);

  // An id may be stored once in a game. A row listed in two packs is stopped here; otherwise both
  // entries would share one place in uuids.
  const twice = stored.filter(({ id }, i) => stored.findIndex((other) => other.id === id) < i);
  if (twice.length > 0)
    throw new Error(`MARL_ART_TWICE ${game.sourceId}: ${twice.map(({ path, id }) => path ?? id).join(', ')}`);

  const uuids = [...known];
  // The settings point at assets by their index in uuids, so packs, paths and scenes all depend on
  // this one order.
  const placeOf = new Map(uuids.map((id, place) => [id, place]));
  const types = [...new Set(stored.map(({ type }) => type))];
  const packedAssets: Record<string, number[]> = {};
  for (const [name, assets] of packs) {
    // Textures and sounds have no record and stay out of the packs. The list of places and the
    // list of records are both read from this array and must keep its order, because the list of
    // places is what ties a record to its id.
    const packed = assets.filter(({ record }) => record !== undefined);
    const id = `0${hashOf(`${game.sourceId} ${name}`).slice(0, 8)}`;
    packedAssets[id] = packed.map((asset) => placeOf.get(asset.id)!);
    output.json(
      folder + importFile(id),
      packed.map(({ record }) => record),
    );
  }
  for (const row of rows) {
    if ('file' in row && row.file) output.text(folder + rawFile(idOf(row.key), row.file.extension), row.file.text);
  }
  // An asset without a path is left out of rawAssets and has only its id to be found by.
  const settings = {
    platform: 'web-mobile',
    uuids,
    assetTypes: types,
    rawAssets: {
      assets: Object.fromEntries(
        stored.flatMap(({ id, type, path }) => (path ? [[placeOf.get(id)!, [path, types.indexOf(type)]]] : [])),
      ),
    },
    packedAssets,
    scenes: stored.flatMap(({ id, type, path }) =>
      type === 'cc.SceneAsset' ? [{ url: path, uuid: placeOf.get(id)! }] : [],
    ),
  };
  output.text(`${folder}src/settings.js`, `window._CCSettings = ${JSON.stringify(settings)};\n`);
  output.json(`${folder}world-contract.json`, marlWorld(game.sourceId));
}

function storedOf(
  pack: string,
  row: Row,
  link: Link,
  frames: ReadonlyMap<string, unknown>,
  made: ReadonlyMap<string, Made>,
): Stored[] {
  if ('draw' in row) return [{ id: idOf(row.path), type: 'cc.SpriteFrame', record: frames.get(row.path) }];
  const { key } = row;
  const id = idOf(key);
  if ('record' in row) {
    const path = row.type === 'cc.SceneAsset' ? key : row.path;
    return [{ id, type: row.type, path, record: row.record(link) }];
  }
  if ('texture' in row) return [{ id, type: 'cc.Texture2D', path: row.path }];
  if ('play' in row) return [{ id, type: 'cc.AudioClip', path: key }];
  const image = `${key} image`;
  const picture: Stored = { id: idOf(image), type: 'cc.Texture2D', path: `${pack}/${image}` };
  // makingOf is called again only for its key; the maker does not run a second time. A skeleton's
  // result fills json, atlas and page, an armature's fills skeleton and atlas, and the remaining
  // names are undefined.
  const { json, skeleton, atlas, page } = made.get(makingOf(row)![0]) as Record<string, unknown>;
  if ('skeleton' in row) {
    const record = {
      __type__: 'sp.SkeletonData',
      _name: key,
      _skeletonJson: json,
      _atlasText: atlas,
      textureNames: [page],
      textures: [link(image)],
    };
    return [picture, { id, type: 'sp.SkeletonData', record }];
  }
  // One armature row becomes three assets: the texture, the bones and the atlas. The two endings
  // must match those that armaturePlayer links to, and the row's plain key names no asset.
  const [bones, regions] = [`${key} bones`, `${key} atlas`];
  return [
    picture,
    {
      id: idOf(bones),
      type: 'dragonBones.DragonBonesAsset',
      record: { __type__: 'dragonBones.DragonBonesAsset', _dragonBonesJson: JSON.stringify(skeleton) },
    },
    {
      id: idOf(regions),
      type: 'dragonBones.DragonBonesAtlasAsset',
      record: {
        __type__: 'dragonBones.DragonBonesAtlasAsset',
        _atlasJson: JSON.stringify(atlas),
        _texture: link(image),
      },
    },
  ];
}

function frameRecord(
  path: string,
  texture: string,
  { rect, offset, originalSize, capInsets }: SheetImage['frames'][string],
) {
  // A frame that gives no original size counts as uncut: it takes the size of its rectangle, and a
  // missing offset becomes 0, 0.
  const size = originalSize ?? rect;
  return {
    __type__: 'cc.SpriteFrame',
    content: {
      name: path.slice(path.lastIndexOf('/') + 1),
      texture,
      rect: [rect.x, rect.y, rect.width, rect.height],
      offset: [offset?.x ?? 0, offset?.y ?? 0],
      originalSize: [size.width, size.height],
      rotated: 0,
      ...(capInsets && { capInsets }),
    },
  };
}
