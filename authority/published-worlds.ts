import { readFileSync } from 'node:fs';
import path from 'node:path';
import { adoptCorvoWorld } from '../v2/src/mirror-corvo/world/contract';
import { adoptMarlWorld } from '../v2/src/mirror-marl/world/contract';
import { fieldsOf, list } from '../v2/src/packages/model/records';
import { codeOf } from '../v2/src/primitives';
import { familyOf, type Family } from '../v2/src/primitives/sources';

/** Families whose packages tell of their world in a file of their own. */
const ADOPT: { readonly [Word in Family]?: (world: unknown) => void } = {
  marl: adoptMarlWorld,
  corvo: adoptCorvoWorld,
};

const read = (file: string): unknown => JSON.parse(readFileSync(file, 'utf8'));

/**
 * A package tells how its game's sea lies and where its fish swim: real ones otherwise than ours. Fails where authority and
 * clients can't go by that.
 */
export function adoptWorld(game: number, readPackage: (file: string) => unknown): void {
  const family = familyOf(game);
  if (family) ADOPT[family]?.(readPackage(`migration/${family}/${game}/world-contract.json`));
}

export function adoptPublishedWorlds(site: string): void {
  for (const { sourceId, baseUrl } of publishedGames(site)) {
    try {
      adoptWorld(Number(sourceId), (file) => read(path.join(site, String(baseUrl), file)));
    } catch (error) {
      console.error(`No client can play game ${sourceId}: the world in its package can't be used.`, error);
    }
  }
}

function publishedGames(site: string) {
  try {
    return list(fieldsOf(read(path.join(site, 'subgames.json'))).games).map(fieldsOf);
  } catch (error) {
    // A site may have no games.
    if (codeOf(error) === 'ENOENT') return [];
    throw error;
  }
}
