import { assets } from '../../../../engine/index';
import { packRow } from '../../../src/pym/capture/dispatch';
import { activePack, dragonData } from './active-pack';
import { dragonSheets } from './images';

/** A skeleton or an image by its name, a frame movie by its number. */
export type ArtName = string | number;

/** Which pictures of such art are on their way. Nobody waits for what the pack lacks. */
export const picturesToCome = (art: readonly ArtName[]): string[] => filesOf(art).filter((url) => assets.awaits(url));

/** The files that such art is drawn from, as far as the pack has them. */
export function filesOf(art: readonly ArtName[]): string[] {
  const { resources } = activePack().meta;
  const files = art.flatMap((name) => {
    if (typeof name === 'string') return [resources[`${name}_tex_png`], ...dragonSheets([name])];
    return resources[`${packRow(dragonData(), 'MovieClipData', name)?.jsonName}_png`];
  });
  return files.filter((url) => url !== undefined);
}
