import type { Piece } from './build/pieces';
import { SKELETON_PIECES } from './figures';
import { FISH_PIECES } from './fish/models';
import { LOBBY_SCENE } from './lobby-scene';
import { LOADING_SCENE } from './page/loading-scene';
import { PARTICLE_PIECES } from './particles';
import { PICTURE_PIECES } from './pictures/hud';
import { NUMBER_PIECES } from './pictures/numbers';
import { SOUND_PIECES } from './sounds';
import { TABLES } from './tables';

/** All that the game's package holds. */
export const PIECES: readonly Piece[] = [
  ...PICTURE_PIECES,
  ...NUMBER_PIECES,
  ...SKELETON_PIECES,
  ...FISH_PIECES,
  ...PARTICLE_PIECES,
  ...SOUND_PIECES,
  TABLES,
  LOBBY_SCENE,
  LOADING_SCENE,
];
