/*
 * Builds the library of scene fish while the module loads: each row of the configuration gets an
 * effect name, and each effect name a clip. The row's key finds the pictures, and its source id
 * chooses the kind of clip. Pictures come from the catalogue, so the keys of both lists have to
 * agree.
 */
import rows from '../../../../v2/config/scene-fish.json';
import { spriteMap, type Trim } from '../build/sprites';
import { FISHING_SCENE_FISH_CATALOG } from '../fish/fishingSceneFishCatalog';
import type { FishArtLibrary, RecoveredEffectClip } from '../records/motion';
import { bubbleClip } from './fish/bubble';
import { MERMAID, mermaidClip } from './fish/mermaid';
import { fishPictures, swimClip } from './fish/swim';

export interface SceneFishLibrary extends FishArtLibrary {
  readonly fish: Readonly<Record<string, { readonly effect: string; readonly countType: number }>>;
}

/**
 * The offset runs from the middle of the untrimmed box to that of the cut: 23 + 54 / 2 - 90 / 2 =
 * 5 across, and 90 / 2 - (3 + 84 / 2) = 0 upwards.
 */
const TRIMS: Readonly<Record<string, Trim & { size: readonly [number, number] }>> = {
  shuijingyu: { at: [23, 3], size: [54, 84], raw: [90, 90], offset: [5, 0] },
};

/** Each fish's own pictures. */
export const SCENE_PICTURES = new Map(
  FISHING_SCENE_FISH_CATALOG.fish.map((fish) => {
    return [fish.key, fishPictures(fish, 'scene-fish', 'original-scene-fish', TRIMS[fish.key])] as const;
  }),
);

/** Colours of the bubbles by their prefab: lightning, a disc and the light of a boss. */
export const BUBBLES: Readonly<Record<number, string>> = { 19: '#ffe45c', 42: '#7fd8ff', 50: '#ff9ae8' };
const MERMAID_PREFAB = 22;

/**
 * Runs during module load, so the constants it reads must be declared above the exported library.
 * When rows share an id, the clip made for the last of them stays.
 */
function clipOf(key: string, countType: number): RecoveredEffectClip {
  const pictures = SCENE_PICTURES.get(key)!;
  const bubble = BUBBLES[countType];
  if (bubble) return bubbleClip(countType, pictures[0]!, bubble);
  return countType === MERMAID_PREFAB ? mermaidClip : swimClip(countType, pictures);
}

/**
 * The sprite map takes MERMAID's pictures as well, so this key's own pictures are left out.
 */
const drawn = [...SCENE_PICTURES].filter(([key]) => key !== 'meirenyu_boss').flatMap(([, pictures]) => pictures);

/** The fish of the scenes and their tides. Fish with one body share its clip. */
export const FISHING_SCENE_FISH_ART: SceneFishLibrary = {
  schema: 1,
  fish: Object.fromEntries(
    rows.map(({ key, sourceFishId }) => [key, { effect: `sceneFish${sourceFishId}`, countType: sourceFishId }]),
  ),
  effects: Object.fromEntries(
    rows.map(({ key, sourceFishId }) => [`sceneFish${sourceFishId}`, clipOf(key, sourceFishId)]),
  ),
  sprites: spriteMap(MERMAID, drawn),
};
