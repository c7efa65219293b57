import type { FishFrames } from './records/catalogue';

/** Fish that belong to one scene: none so far. Each needs a clip in the scene fish library. */
export const FISHING_SCENE_FISH_CATALOG: { readonly fish: readonly FishFrames[] } = { fish: [] };
