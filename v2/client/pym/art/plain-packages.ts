/*
 * Reads a game's manifest and turns the paths of its resources and sheets into addresses, leaving
 * its other fields as they are.
 */
import { assets } from '../../../../engine/index';
import { failArt } from './pack-files';
import type { PymPackMeta } from './pack-meta';
import type { PackageAccess } from './package-access';

/** Game packages as plain folders below one address, without versions: for trials and tests. */
export function plainPackages(base: string): PackageAccess {
  // The base has to bring its own closing slash: "/packs/" gives "/packs/7003/" and so on.
  const url = (game: number, path: string) => `${base}${game}/${path}`;
  return {
    url,
    // Files changed below the same base keep their key.
    cacheKey: (game) => `${game}:${base}`,
    async meta(game) {
      const address = url(game, `dragon${game}/meta.json`);
      const faults = await assets.load([address]);
      const meta = assets.json<PymPackMeta>(address) ?? failArt('PACK_META_MISSING', faults);
      const files = Object.entries(meta.resources).map(([name, path]) => [name, url(game, path)]);
      return {
        ...meta,
        resources: Object.fromEntries(files),
        sheets: meta.sheets.map((sheet) => ({ ...sheet, json: url(game, sheet.json), png: url(game, sheet.png) })),
      };
    },
  };
}
