/*
 * Turns nested tables of asset names into tables of the same shape that hold loaded frames and
 * fonts. One recursive walk does this for the HUD frames, the HUD fonts and the scope fonts, with
 * the caller supplying the reader for a leaf. Everything is requested together, and one failed
 * leaf fails the table it belongs to.
 */
import type { Texture } from '../../../../engine/index';
import { CORVO_HUD_FONTS, CORVO_HUD_FRAMES, CORVO_SCOPE_ART, type CorvoAssetName } from '../../../src/mirror-corvo/art';
import type { FrameArt } from '../../kit/picture/frame-art';
import type { PictureFont } from '../../kit/picture/picture-font';
import type { CorvoSourceAssets } from '../package/CorvoSourceAssets';

/** The same table with what its names stand for. */
type Read<Names, Art> = Names extends CorvoAssetName ? Art : { readonly [Key in keyof Names]: Read<Names[Key], Art> };

export type CorvoHudArt = Read<typeof CORVO_HUD_FRAMES, FrameArt> & {
  readonly fonts: Read<typeof CORVO_HUD_FONTS, PictureFont>;
};

export interface CorvoScopeArt {
  readonly whaleTrail: Texture;
  readonly whaleMarker: FrameArt;
  readonly fonts: Read<typeof CORVO_SCOPE_ART.fonts, PictureFont>;
}

/**
 * An object with any of these three keys is a leaf. A group in a table therefore can't use `path`,
 * `id` or `prefab` as the key of a member, or the walk would stop there.
 */
const isName = (names: object): names is CorvoAssetName => 'path' in names || 'id' in names || 'prefab' in names;

/** Reads everything that a table names, all at once. */
async function readAll<Names extends object, Art>(
  names: Names,
  read: (name: CorvoAssetName) => Promise<Art>,
): Promise<Read<Names, Art>> {
  if (isName(names)) return (await read(names)) as Read<Names, Art>;
  const parts = Object.entries(names).map(async ([key, inner]) => [key, await readAll(inner as object, read)] as const);
  const all = await Promise.all(parts);
  // The entries of an array come in index order and Promise.all keeps it, so dropping the keys
  // restores the array.
  return (Array.isArray(names) ? all.map(([, art]) => art) : Object.fromEntries(all)) as Read<Names, Art>;
}

export async function loadHud(source: CorvoSourceAssets): Promise<CorvoHudArt> {
  const [frames, fonts] = await Promise.all([
    readAll(CORVO_HUD_FRAMES, (name) => source.frame(name)),
    readAll(CORVO_HUD_FONTS, (name) => source.font(name)),
  ]);
  // Spread first, so a frame group called `fonts` would be replaced by the fonts.
  return { ...frames, fonts };
}

export async function loadScopeArt(source: CorvoSourceAssets): Promise<CorvoScopeArt> {
  const [whaleTrail, whaleMarker, fonts] = await Promise.all([
    source.image(CORVO_SCOPE_ART.whaleTrail.id),
    source.frame(CORVO_SCOPE_ART.whaleMarker),
    readAll(CORVO_SCOPE_ART.fonts, (name) => source.font(name)),
  ]);
  return { whaleTrail, whaleMarker, fonts };
}
