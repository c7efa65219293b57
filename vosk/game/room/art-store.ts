import { artOf } from '../../../hosted/kit/art';
import { LATE, type ArtKey } from '../art';

/** The art of the game that runs. */
export const art = artOf<ArtKey>(LATE);
export const { addArt, clipOf, loadArt, nodeOf, pictureOf, sizeOf, soundOf } = art;
