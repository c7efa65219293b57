import { artOf } from '../../../hosted/kit/art';
import { LATE, NEEDED, type ArtKey } from '../art';

/** Grounds by their numbers. */
export const SEAS = [1, 2, 3, 4] as const;

const HOUR_MS = 3_600_000;

/** With which a room begins. The others come late. It goes by the clock, so that the lobby knows it, too. */
export const FIRST_SEA = SEAS[Math.floor(Date.now() / HOUR_MS) % SEAS.length]!;

/** The art of the game that runs. */
export const art = artOf<ArtKey>(NEEDED, [
  ...LATE,
  ...SEAS.filter((sea) => sea !== FIRST_SEA).map((sea) => `sea#${sea}` as const),
]);
export const { addArt, clipOf, loadArt, nodeOf, pictureOf, sizeOf, soundOf } = art;
