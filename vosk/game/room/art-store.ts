import { artOf } from '../../../hosted/kit/art';
import type { ArtKey } from '../art';

/** The art of the game that runs. */
export const art = artOf<ArtKey>();
export const { addArt, clipOf, loadArt, nodeOf, pictureOf, sizeOf, soundOf } = art;
