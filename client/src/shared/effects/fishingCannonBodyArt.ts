import { spriteMap } from '../build/sprites';
import type { CannonBodyLibrary } from '../records/cannon-body';
import { EARLY_CANNONS } from './cannons/early';
import { LATE_CANNONS } from './cannons/late';
import { CANNON_PARTS, FLAMES } from './cannons/pictures';

const BODIES = { ...EARLY_CANNONS, ...LATE_CANNONS };

/** The moving bodies of the cannons. Cannons without a row have theirs in the weapon motion library. */
export const FISHING_CANNON_BODY_ART: CannonBodyLibrary = {
  sprites: spriteMap(CANNON_PARTS, FLAMES),
  effects: Object.fromEntries(Object.values(BODIES).flatMap(({ clips }) => clips.map((clip) => [clip.name, clip]))),
  weapons: Object.fromEntries(Object.entries(BODIES).map(([id, { binding }]) => [id, binding])),
};
