import rows from '../../../../v2/config/scene-fish.json';
import type { FishFrames } from '../records/catalogue';
import { swimFrames } from './swim-frames';

const FOLDER = 'fishing/scene-fish/original';

/** Fish that come with a scene or its tides. Each has a clip in the scene fish library. */
export const FISHING_SCENE_FISH_CATALOG: { readonly fish: readonly FishFrames[] } = {
  fish: rows.map(({ key, pictures, numbers, width, height }) => {
    return { key, frames: swimFrames(`${FOLDER}/${pictures}`, numbers), width, height };
  }),
};
