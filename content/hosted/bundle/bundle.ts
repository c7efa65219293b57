/*
 * Turns a plan's rows into the files of one bundle, held in memory. Pictures are written first,
 * then the other assets in the order of their types, so that a row can look up links to what is
 * already written. The finished files are then changed in three steps: switches are put into
 * clips, further paths are listed in the configuration, and ids are replaced. These steps find
 * things by the ids that the writer gave, which is why the replacing comes last.
 */
import { compressId, expandId, type BundleConfig } from '../../../v2/src/packages';
import { BundleWriter, type AssetLink, type FileContent } from '../../../v2/src/packages/write';
import type { AssetType, Find } from './find';
import type { AssetRow, PictureRow, Row, SameRow } from './rows';
import { drawSheet, writePictures } from './sheets';
import { withSwitches, type Switches } from './switches';

export interface BundlePlan {
  readonly name: string;
  /** Where it lies in its package. */
  readonly folder: `${'assets' | 'remote'}/${string}`;
  readonly rows: readonly Row[];
  /** A script that belongs to it. */
  readonly script?: string;
}

/** Assets are written after those that they may name. */
const ORDER: readonly AssetType[] = [
  'cc.EffectAsset',
  'cc.Material',
  'cc.AudioClip',
  'cc.BitmapFont',
  'cc.AnimationClip',
  'sp.SkeletonData',
  'cc.Prefab',
  'cc.SceneAsset',
];

/** The bundle's files by their paths within its folder, the configuration first. */
export function makeBundle({ name, rows }: BundlePlan, draw = drawSheet): Map<string, FileContent> {
  const writer = new BundleWriter(name);
  // Keyed by type and path together, since a picture that is alone is kept under one path both as
  // an image and as a sprite frame.
  const links = new Map<string, AssetLink>();
  const keep = (type: AssetType, path: string, link: AssetLink) => links.set(`${type}:${path}`, link);
  const pictured = rows.filter((row): row is PictureRow => 'draw' in row);
  const same = rows.filter((row): row is SameRow => 'same' in row);
  // A second name for a picture becomes a frame of its own on the same image. Images and sounds
  // get no new asset, only a further path in `withPaths`.
  const frames = same.filter(({ type }) => type === 'cc.SpriteFrame');
  const files = same.filter(({ type }) => type !== 'cc.SpriteFrame');
  for (const [type, path, link] of writePictures(writer, pictured, frames, draw)) keep(type, path, link);

  const find: Find = (type, path) => {
    const link = links.get(`${type}:${path}`);
    if (!link) throw new Error(`HOSTED_ART_MISSING ${name}: ${type} ${path}`);
    return link;
  };
  const others = rows.filter((row): row is AssetRow => 'write' in row);
  const ids = new Map<string, string>();
  const switched = new Map<string, Switches>();
  // The sort is stable, so rows of one type keep their order. A type that `ORDER` lacks has index
  // -1 and comes first.
  for (const row of others.toSorted((one, other) => ORDER.indexOf(one.type) - ORDER.indexOf(other.type))) {
    const link = row.write(writer, find, row.path);
    keep(row.type, row.path, link);
    if (row.switches) switched.set(link.id, row.switches);
    // Rows whose link already has the wanted id need no renaming.
    if (row.id && expandId(row.id) !== link.id) ids.set(link.id, expandId(row.id));
  }
  const known = files.map(({ path, type, same: original }) => [path, find(type, original).id] as const);
  const written = writer.files();
  for (const [id, switches] of switched) {
    // An id that starts with "ab" lies in `import/ab/`. The name still holds the writer's id here,
    // so this has to come before `renamed`.
    const file = `import/${id.slice(0, 2)}/${id}.cconb`;
    written.set(file, withSwitches(written.get(file) as Uint8Array, switches));
  }
  return renamed(withPaths(written, known), ids);
}

/** Puts the ids by which games ask for some assets in the place of those that follow from their paths. */
function renamed(files: Map<string, FileContent>, ids: ReadonlyMap<string, string>): Map<string, FileContent> {
  const rename = (text: string) => {
    for (const [from, to] of ids) {
      // The quotes limit the match to whole strings, in the compressed and the full form. The next
      // line handles file paths, where the folder repeats the id's first two characters and must
      // change with it.
      text = text.replaceAll(`"${compressId(from)}"`, `"${compressId(to)}"`).replaceAll(`"${from}"`, `"${to}"`);
      text = text.replaceAll(`${from.slice(0, 2)}/${from}`, `${to.slice(0, 2)}/${to}`);
    }
    return text;
  };
  // The order of the entries stays, so the configuration is still first. Binary content is passed
  // on as it is.
  return new Map(
    Array.from(files, ([path, content]) => [rename(path), typeof content === 'string' ? rename(content) : content]),
  );
}

/** Lists files that the bundle has under further paths. */
function withPaths(
  files: Map<string, FileContent>,
  names: readonly (readonly [path: string, id: string])[],
): Map<string, FileContent> {
  if (names.length === 0) return files;
  const [[configPath, text] = ['', '']] = files;
  const config = JSON.parse(text as string) as BundleConfig;
  const uuids = [...config.uuids];
  const paths = { ...config.paths };
  const native = { ...config.suffixes!.native };
  for (const [path, id] of names) {
    const original = config.uuids.indexOf(compressId(id));
    // An index holds one path, so the same id is listed again: with 10 ids, the first further name
    // gets index 10. Type and native suffix are copied from the original's index.
    const index = uuids.push(compressId(id)) - 1;
    paths[index] = [path, config.paths[original]![1]];
    native[index] = native[original]!;
  }
  const suffixes = { import: config.suffixes!.import, native };
  // Setting a key that exists keeps its place in the map, and so the configuration stays first.
  return files.set(configPath, JSON.stringify({ ...config, uuids, paths, suffixes }));
}
