import type { Texture } from '../../../../../engine/index';
import {
  assetManager,
  AudioClip,
  BitmapFont,
  classNameOf,
  ImageAsset,
  JsonAsset,
  SpriteFrame,
  type Asset,
} from '../../../../../hosted/engine';
import type { Pictures } from '../../../../../hosted/engine/assets/asset-store';
import { SkeletonData } from '../../../../../hosted/engine/skeleton';
import { fateOf } from '../../../../../files/file-fate';
import {
  CORVO_BACKGROUNDS,
  CORVO_GUIDE,
  CORVO_HUD_FONTS,
  CORVO_HUD_FRAMES,
  CORVO_LATE,
  CORVO_LOBBY,
  CORVO_LOBBY_SOUNDS,
  CORVO_MUSIC,
  CORVO_PARTICLES,
  CORVO_SCOPE_ART,
  CORVO_SKELETONS,
  CORVO_SOUNDS,
  CORVO_TABLES,
  corvoModelPath,
  corvoSoundPath,
  type CorvoAssetName,
  type CorvoSkeletonName,
} from '../../../../../v2/src/mirror-corvo/art';
import { path } from '../../../../../v2/src/mirror-corvo/art/asset';
import { corvoSymbols } from '../../../../../v2/src/mirror-corvo/source/symbols';

type AssetType<Type extends Asset> = new () => Type;

/** What has been loaded, by `keyOf`. */
const loaded = new Map<string, Asset>();
/** Pieces that have been asked for, and those about which nothing is open any more. */
const counts = { asked: 0, settled: 0 };

/** How much has come of what has been asked for, from 0 to 1. */
export const loadedShare = (): number => counts.settled / counts.asked;

/** A prefab of the package is a list of what it needs; its one skeleton lies beside it. */
const placeOf = (name: CorvoAssetName) =>
  'prefab' in name ? `${name.prefab}/skeleton` : 'path' in name ? name.path : '';
const keyOf = (name: CorvoAssetName, type: AssetType<Asset>) =>
  `${classNameOf(type)}:${'id' in name ? name.id : placeOf(name)}`;

const isName = (value: object): value is CorvoAssetName => 'path' in value || 'id' in value || 'prefab' in value;

/** All names in a table, however deep. */
const namesIn = (table: object): CorvoAssetName[] =>
  isName(table) ? [table] : Object.values(table).flatMap((inner: object) => namesIn(inner));

/**
 * What the package lacks, the game goes on without, unless it is needed. Gives whether all is there that may still come, or
 * has to.
 */
async function load<Type extends Asset>(
  type: AssetType<Type>,
  names: readonly CorvoAssetName[],
  pictures?: Pictures,
  home = 'resources',
): Promise<boolean> {
  const bundle = assetManager.getBundle(home)!;
  const read = async (name: CorvoAssetName) => {
    const asset =
      'id' in name ? assetManager.readAsset<Type>(name.id) : bundle.read<Type>(placeOf(name), type, pictures);
    loaded.set(keyOf(name, type), await asset);
  };
  counts.asked += names.length;
  const results = await Promise.allSettled(names.map((name) => read(name).finally(() => counts.settled++)));
  const failures = results.filter((result) => result.status === 'rejected');
  for (const { reason } of failures) console.warn('[21008]', reason);
  return failures.every(({ reason }) => pictures !== 'needed' && fateOf(reason) !== 'FILE_LOST');
}

const SILENT_SECONDS = 30;

/** Waits for files as long as any still come. Gives nothing when those that are left don't. */
export async function whileFilesCome<Result>(work: Promise<Result>): Promise<Result | undefined> {
  let [known, silent] = [loaded.size, 0];
  let timer: ReturnType<typeof setInterval> | undefined;
  const silence = new Promise<undefined>((resolve) => {
    timer = setInterval(() => {
      silent = loaded.size === known ? silent + 1 : 0;
      known = loaded.size;
      if (silent >= SILENT_SECONDS) resolve(undefined);
    }, 1000);
  });
  try {
    return await Promise.race([work, silence]);
  } finally {
    clearInterval(timer);
  }
}

/** Gives whether the lobby can be seen. It can do without its sounds. */
export async function loadLobbyArt(): Promise<boolean> {
  void load(AudioClip, Object.values(CORVO_LOBBY_SOUNDS).map(path));
  const pictures = await Promise.all([
    load(SkeletonData, Object.values(CORVO_LOBBY.skeletons).map(path), 'needed'),
    load(SpriteFrame, Object.values(CORVO_LOBBY.frames).map(path), 'needed'),
    load(SpriteFrame, [...CORVO_HUD_FRAMES.system.home], 'needed'),
  ]);
  return pictures.every(Boolean);
}

const loadSkeletons = (names: readonly CorvoSkeletonName[]): Promise<boolean> =>
  load(
    SkeletonData,
    names.map((name) => CORVO_SKELETONS[name]),
  );

/** Loads once. What hasn't come is asked for again by the next one who wants it. */
function untilThere(read: () => Promise<boolean>): () => Promise<boolean> {
  let reading: Promise<boolean> | undefined;
  return () =>
    (reading ??= read().then((isThere) => {
      if (!isThere) reading = undefined;
      return isThere;
    }));
}

/** Begun while the player chooses his tier, and waited for when he enters. Gives whether a first shot can be fired. */
export const loadRoomArt = untilThere(async () => {
  const sea = [...CORVO_BACKGROUNDS, ...corvoSymbols.map((symbol) => path(corvoModelPath(symbol)))];
  const names = Object.keys(CORVO_SKELETONS) as CorvoSkeletonName[];
  const pieces = await Promise.all([
    load(SpriteFrame, sea, 'needed'),
    load(JsonAsset, Object.values(CORVO_TABLES).map(path)),
    load(SpriteFrame, [...namesIn(CORVO_HUD_FRAMES), CORVO_SCOPE_ART.whaleMarker]),
    load(BitmapFont, [...namesIn(CORVO_HUD_FONTS), ...namesIn(CORVO_SCOPE_ART.fonts)]),
    loadSkeletons(names.filter((name) => !CORVO_LATE.includes(name))),
    load(AudioClip, [...CORVO_MUSIC, ...CORVO_SOUNDS.map(corvoSoundPath)].map(path)),
  ]);
  return pieces.every(Boolean);
});

const [GLOW, STAR] = CORVO_PARTICLES.attached;

/** Begun when the player can shoot. What shows some of it before it has come shows nothing there. */
export const loadLateArt = untilThere(async () => {
  const pieces = await Promise.all([
    load(ImageAsset, [path(GLOW)], undefined, 'internal'),
    load(ImageAsset, [path(STAR)]),
    loadSkeletons(CORVO_LATE),
  ]);
  return pieces.every(Boolean);
});

/** Read when the player first asks for it. */
export const loadGuide = (): Promise<boolean> => load(SkeletonData, [path(CORVO_GUIDE)]);

const get = <Type extends Asset>(type: AssetType<Type>, name: CorvoAssetName) =>
  (loaded.get(keyOf(name, type)) ?? null) as Type | null;

export const frameOf = (name: CorvoAssetName): SpriteFrame | null => get(SpriteFrame, name);
export const fishPicture = (symbol: number): SpriteFrame | null => frameOf(path(corvoModelPath(symbol)));
/** What the lights on fish are made of. */
export const lightPicture = (picture: 'glow' | 'star'): Texture | undefined =>
  get(ImageAsset, path(picture === 'star' ? STAR : GLOW))?.texture;
export const fontOf = (name: CorvoAssetName): BitmapFont | null => get(BitmapFont, name);
export const soundOf = (place: string): AudioClip | null => get(AudioClip, path(place));
export const skeletonOf = (name: CorvoAssetName): SkeletonData | null => get(SkeletonData, name);
export const tableOf = (name: keyof typeof CORVO_TABLES): Readonly<Record<string, unknown>> =>
  (get(JsonAsset, path(CORVO_TABLES[name]))?.json ?? {}) as Readonly<Record<string, unknown>>;
