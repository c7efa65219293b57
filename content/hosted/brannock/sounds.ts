import { CALLS } from '../../music/calls';
import { sound, type Row } from '../bundle/rows';
import { COURT_SONG, LAGOON_SONG, RACE_SONG, SURGE_SONG } from '../game/music';

/** Music that takes turns with the game's own, and what is called out to a catch. */
export const SOUNDS: readonly Row[] = [
  sound('audio/BNMain2', LAGOON_SONG),
  sound('audio/BNMain3', COURT_SONG),
  sound('audio/BNFishComing2', RACE_SONG),
  sound('audio/BNFishComing3', SURGE_SONG),
  ...Object.values(CALLS)
    .flat()
    .map((call, i) => sound(`audio/VOX${String(i + 1).padStart(2, '0')}`, call)),
];
