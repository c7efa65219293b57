import {
  AnimationClip,
  assetManager,
  AudioClip,
  instantiate,
  Prefab,
  SpriteFrame,
  type Asset,
  type Node,
} from '../../../hosted/engine';
import { LATE, type ArtKey, type ArtRow, type ArtTable } from '../art';

const TYPES = { picture: SpriteFrame, clip: AnimationClip, prefab: Prefab, sound: AudioClip } as const;

const loaded = new Map<string, Asset>();
let rows: ArtTable = {};
const nameOf = (key: ArtKey, number?: number) => (number === undefined ? key : `${key}#${number}`);

/** Loads all art of a game. What isn't there, the game goes on without. */
export async function loadArt(table: ArtTable, bundle: string): Promise<void> {
  loaded.clear();
  rows = table;
  const entries = (Object.entries(table) as [ArtKey, ArtRow][]).toSorted(
    ([one], [other]) => turnOf(one) - turnOf(other),
  );
  const bundles = new Set(entries.map(([, row]) => row.bundle ?? bundle));
  await Promise.allSettled([...bundles].map((name) => assetManager.openBundle(name)));
  await Promise.all(entries.flatMap(([key, row]) => numbersOf(row).map((number) => load(key, row, bundle, number))));
}

/** 0 for what a room begins with. */
const turnOf = (key: ArtKey) => LATE.indexOf(key) + 1;

function numbersOf({ numbers }: ArtRow): (number | undefined)[] {
  if (!numbers) return [undefined];
  const [first, last] = numbers;
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}

async function load(key: ArtKey, row: ArtRow, ownBundle: string, number?: number): Promise<void> {
  const bundle = assetManager.getBundle(row.bundle ?? ownBundle);
  const path = row.path.replace('#', String(number));
  const asset = await bundle?.read<Asset>(path, TYPES[row.kind], turnOf(key) > 0).catch(() => undefined);
  if (asset) loaded.set(nameOf(key, number), asset);
}

/** Past the last of its numbers, the last one serves. */
const get = <Type extends Asset>(key: ArtKey, number?: number) => {
  const last = rows[key]?.numbers?.[1] ?? Infinity;
  return loaded.get(nameOf(key, number && Math.min(number, last))) as Type | undefined;
};

export const pictureOf = (key: ArtKey, number?: number): SpriteFrame | null => get<SpriteFrame>(key, number) ?? null;
export const clipOf = (key: ArtKey, number?: number) => get<AnimationClip>(key, number);
export const soundOf = (key: ArtKey, number?: number) => get<AudioClip>(key, number);

/** The size in which the game shows a picture. */
export const sizeOf = (key: ArtKey): readonly [number, number] => rows[key]?.size ?? [100, 100];

/** A new copy of a prefab, or of the part of it that the table names. */
export function nodeOf(key: ArtKey, number?: number): Node | undefined {
  const root = get<Prefab>(key, number)?.data;
  const part = rows[key]?.part;
  const original = part && root ? nodeNamed(root, part) : root;
  if (!original) return undefined;
  const node = instantiate(original);
  node.active = true;
  return node;
}

/** The first node of that name on or below another one. */
export function nodeNamed(node: Node, name: string): Node | undefined {
  if (node.name === name) return node;
  for (const child of node.children) {
    const found = nodeNamed(child, name);
    if (found) return found;
  }
  return undefined;
}
