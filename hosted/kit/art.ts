import {
  AnimationClip,
  assetManager,
  AudioClip,
  instantiate,
  Prefab,
  SpriteFrame,
  type Asset,
  type Node,
} from '../engine';
import { fateOf } from '../../files/file-fate';
import { fail } from '../../v2/src/primitives';
import type { Point } from '../../v2/src/records/geometry';
import { addPicture, nodeNamed, type Size } from './nodes';

/** One picture, clip, prefab or sound of a game's packages. "#" in a path stands for the numbers from the first to the last. */
export interface ArtRow {
  readonly kind: 'picture' | 'clip' | 'prefab' | 'sound';
  readonly path: string;
  /** The game's own where none is named. */
  readonly bundle?: string | undefined;
  readonly numbers?: readonly [first: number, last: number];
  /** In which the game shows a picture, where it isn't the picture's own. */
  readonly size?: Size;
  /** The node of a prefab that is used by itself. */
  readonly part?: string;
  /** For whoever draws it. */
  readonly means?: string;
}

export type ArtTable<Key extends string> = Readonly<Partial<Record<Key, ArtRow>>>;

const TYPES = { picture: SpriteFrame, clip: AnimationClip, prefab: Prefab, sound: AudioClip } as const;

const nameOf = (key: string, number?: number) => (number === undefined ? key : `${key}#${number}`);

const pathOf = ({ path }: ArtRow, number?: number) => path.replace('#', String(number));

function numbersOf({ numbers }: ArtRow): (number | undefined)[] {
  if (!numbers) return [undefined];
  const [first, last] = numbers;
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}

export type Art<Key extends string> = ReturnType<typeof artOf<Key>>;

/**
 * A game's art by the keys of its table. What a package lacks, the game goes on without; what the line has lost keeps the room
 * from opening. `needed`: what a room can't be played without. `late`: what a room can begin without, in the order in which players
 * may need it; its pictures come once they can shoot. "sea#2" is one of several.
 */
export function artOf<Key extends string>(needed: readonly Key[], late: readonly (Key | `${Key}#${number}`)[] = []) {
  /** 0 for what a room begins with. */
  const turnOf = (key: Key, number?: number) =>
    Math.max(late.indexOf(key), late.indexOf(nameOf(key, number) as Key)) + 1;
  const loaded = new Map<string, Asset>();
  let rows = {} as ArtTable<Key>;

  async function load(key: Key, row: ArtRow, ownBundle: string, number?: number): Promise<void> {
    const bundle = assetManager.getBundle(row.bundle ?? ownBundle);
    const path = pathOf(row, number);
    const isNeeded = needed.includes(key);
    const pictures = turnOf(key, number) > 0 ? 'late' : isNeeded ? 'needed' : 'wanted';
    if (bundle && !bundle.has(path, TYPES[row.kind])) return;
    try {
      if (!bundle) fail('HOSTED_ART_BUNDLE');
      loaded.set(nameOf(key, number), await bundle.read<Asset>(path, TYPES[row.kind], pictures));
    } catch (error) {
      if (isNeeded || fateOf(error) === 'FILE_LOST') throw error;
    }
  }

  /** Past the last of its numbers, the last one serves. */
  const get = <Type extends Asset>(key: Key, number?: number) => {
    const last = rows[key]?.numbers?.[1] ?? Infinity;
    return loaded.get(nameOf(key, number && Math.min(number, last))) as Type | undefined;
  };

  const pictureOf = (key: Key, number?: number): SpriteFrame | null => get<SpriteFrame>(key, number) ?? null;
  const sizeOf = (key: Key): Size => {
    const { width = 100, height = 100 } = pictureOf(key)?.originalSize ?? {};
    return rows[key]?.size ?? [width, height];
  };

  /** Each piece of a table, once all of its bundles are open. */
  async function piecesOf(table: ArtTable<Key>, bundle: string) {
    const entries = (Object.entries(table) as [Key, ArtRow][]).sort(([one], [other]) => turnOf(one) - turnOf(other));
    const bundles = new Set(entries.map(([, row]) => row.bundle ?? bundle));
    await Promise.allSettled([...bundles].map((name) => assetManager.openBundle(name)));
    return entries.flatMap(([key, row]) => numbersOf(row).map((number) => ({ key, row, number })));
  }

  return {
    /** Loads all art of a game. */
    async loadArt(table: ArtTable<Key>, bundle: string): Promise<void> {
      loaded.clear();
      rows = table;
      const pieces = await piecesOf(table, bundle);
      await Promise.all(pieces.map(({ key, row, number }) => load(key, row, bundle, number)));
    },
    /** Addresses of the large files that a room of the game begins with. */
    async firstFiles(table: ArtTable<Key>, bundle: string): Promise<string[]> {
      const pieces = (await piecesOf(table, bundle)).filter(({ key, number }) => turnOf(key, number) === 0);
      const files = pieces.map(({ row, number }) =>
        assetManager
          .getBundle(row.bundle ?? bundle)
          ?.filesOf(pathOf(row, number), TYPES[row.kind])
          .catch(() => []),
      );
      const addresses = (await Promise.all(files)).flatMap((each) => each ?? []);
      return Array.from(new Set(addresses), (address) => new URL(address, location.href).href);
    },
    pictureOf,
    clipOf: (key: Key, number?: number) => get<AnimationClip>(key, number),
    soundOf: (key: Key, number?: number) => get<AudioClip>(key, number),
    sizeOf,
    /** A new copy of a prefab, or of the part of it that the table names. */
    nodeOf(key: Key, number?: number): Node | undefined {
      const root = get<Prefab>(key, number)?.data;
      const part = rows[key]?.part;
      const original = part && root ? nodeNamed(root, part) : root;
      if (!original) return undefined;
      const node = instantiate(original);
      node.active = true;
      return node;
    },
    /** A picture of the game's art, in its size. */
    addArt: (parent: Node, key: Key, at?: Point, number?: number): Node =>
      addPicture(parent, key, pictureOf(key, number), at, sizeOf(key)),
  };
}
