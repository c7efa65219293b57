/*
 * Loads the tracks of all weapons side by side and gives them back under the names that
 * `WEAPON_TRACKS` uses. If one can't be read, the whole call rejects.
 */
import { WEAPON_TRACKS } from '../../../../src/mirror-marl/art/weapons';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MarlSpriteTrack } from '../../art/sprite-track';
import { readTrack } from '../links';

/** The pictures of all weapons, by what they show. */
export type WeaponTracks = Readonly<Record<keyof typeof WEAPON_TRACKS, MarlSpriteTrack>>;

export async function readWeaponTracks(art: MarlVexaArt): Promise<WeaponTracks> {
  const read = Object.entries(WEAPON_TRACKS).map(
    async ([name, source]) => [name, await readTrack(art, source)] as const,
  );
  return Object.fromEntries(await Promise.all(read)) as WeaponTracks;
}
