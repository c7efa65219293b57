import { fail, isRecord } from '../primitives';
import { expandId } from './ids';

/** What a bundle's "config….json" says. An asset is known by its place in `uuids`. */
export interface BundleConfig {
  readonly name: string;
  readonly importBase?: 'import';
  readonly nativeBase?: 'native';
  readonly uuids: readonly string[];
  /** By asset index: the path and the place of the type in `types`. Assets that only others refer to have no row. */
  readonly paths: Readonly<Record<string, readonly [path: string, type: number, ...more: unknown[]]>>;
  readonly types: readonly string[];
  /** By pack id: the assets whose records the pack's file holds, in their order. Some bundles name them by their ids. */
  readonly packs: Readonly<Record<string, readonly (number | string)[]>>;
  /**
   * What follows the id in a file's name, for those who can't list the package's files. Native files by asset index;
   * import files by asset or pack id, and ".json" where none is named.
   */
  readonly suffixes?: {
    readonly import: Readonly<Record<string, string>>;
    readonly native: Readonly<Record<string, string>>;
  };
}

export interface PackPlace {
  readonly pack: string;
  readonly position: number;
}

/** A bundle's assets by path, by id and by pack. Where a bundle has something twice, the last one counts. */
export class BundleIndex {
  /** By `typedPath`. */
  private readonly byPath = new Map<string, number[]>();
  private readonly byId = new Map<string, number[]>();
  /** Short or full. Packs may hold assets that the bundle lists nowhere else. */
  private readonly ids: string[];
  private readonly places = new Map<number, PackPlace[]>();

  constructor(readonly config: BundleConfig) {
    for (const [index, [path, type]] of rows(config)) put(this.byPath, typedPath(config.types[type], path), index);
    for (const [index, id] of config.uuids.entries()) put(this.byId, expandId(id), index);
    this.ids = [...config.uuids];
    for (const [pack, assets] of Object.entries(config.packs))
      for (const [position, asset] of assets.entries()) put(this.places, this.placeOf(asset), { pack, position });
  }

  private placeOf(asset: number | string): number {
    if (typeof asset === 'number') return asset;
    const known = this.indexOf(asset);
    if (known !== undefined) return known;
    const index = this.ids.push(asset) - 1;
    put(this.byId, expandId(asset), index);
    return index;
  }

  /** The asset of that path and type. */
  named(path: string, type: string): number | undefined {
    return this.allNamed(path, type).at(-1);
  }

  allNamed(path: string, type: string): readonly number[] {
    return this.byPath.get(typedPath(type, path)) ?? [];
  }

  /** The asset of that id, short or full. */
  indexOf(id: string): number | undefined {
    return this.allOf(id).at(-1);
  }

  allOf(id: string): readonly number[] {
    return this.byId.get(expandId(id)) ?? [];
  }

  idAt(index: number): string | undefined {
    return this.ids[index];
  }

  pathAt(index: number): string | undefined {
    return this.config.paths[index]?.[0];
  }

  typeAt(index: number): string | undefined {
    const row = this.config.paths[index];
    return row && this.config.types[row[1]];
  }

  /** Where in which pack the asset's record lies; nothing for one that has a file of its own. */
  packOf(index: number): PackPlace | undefined {
    return this.packsOf(index).at(-1);
  }

  packsOf(index: number): readonly PackPlace[] {
    return this.places.get(index) ?? [];
  }

  /** Paths of that type, in the order of their assets. */
  matching(type: string, pattern: RegExp): string[] {
    return rows(this.config).flatMap(([, [path, at]]) =>
      this.config.types[at] === type && path.search(pattern) >= 0 ? [path] : [],
    );
  }
}

/** Folders have fixed names. A bundle that says otherwise is none of ours. */
const isFolder = (value: unknown, name: string) => value === undefined || value === name;

export function readBundleConfig(value: unknown, code = 'PACKAGE_BUNDLE_CONFIG'): BundleConfig {
  const sound =
    isRecord(value) &&
    isFolder(value.importBase, 'import') &&
    isFolder(value.nativeBase, 'native') &&
    Array.isArray(value.uuids) &&
    Array.isArray(value.types) &&
    isRecord(value.paths) &&
    isRecord(value.packs);
  if (!sound) return fail(code);
  const { name = '' } = value;
  return { ...(value as unknown as BundleConfig), name: String(name) };
}

const FILE = /^(import|native)\/[\da-f]{2}\/([^./]+)(?:\.[\da-f]{5,})?\.[a-z\d]+$/i;

/** A package's files below a bundle's folder by "import:" or "native:" and the asset's full id. Others are left out. */
export function filesByAsset(folder: string, files: Iterable<string>): Map<string, string[]> {
  const found = new Map<string, string[]>();
  for (const file of files) {
    const [, kind, id] = (file.startsWith(folder) && FILE.exec(file.slice(folder.length))) || [];
    if (kind && id) put(found, `${kind.toLowerCase()}:${expandId(id)}`, file);
  }
  return found;
}

function put<Key, Value>(lists: Map<Key, Value[]>, key: Key, value: Value): void {
  const known = lists.get(key);
  if (known) known.push(value);
  else lists.set(key, [value]);
}

const typedPath = (type: string | undefined, path: string) => `${type}:${path}`;

/** JSON keeps number keys in ascending order. */
const rows = (config: BundleConfig) =>
  Object.entries(config.paths).map(([index, row]) => [Number(index), row] as const);
