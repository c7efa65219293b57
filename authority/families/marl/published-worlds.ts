import { readFileSync } from 'node:fs';
import path from 'node:path';
import { isMarlSource } from '../../../v2/src/mirror-marl/sources';
import { adoptMarlWorld } from '../../../v2/src/mirror-marl/world/contract';
import { fieldsOf, list } from '../../../v2/src/packages/model/records';
import { codeOf } from '../../../v2/src/primitives';

const read = (file: string): unknown => JSON.parse(readFileSync(file, 'utf8'));

/** Each published package tells how its sea lies and where its fish swim: real ones otherwise than ours. */
export function adoptPublishedWorlds(site: string): void {
  for (const { sourceId, baseUrl } of publishedGames(site)) {
    if (!isMarlSource(sourceId)) continue;
    try {
      adoptMarlWorld(read(path.join(site, String(baseUrl), `migration/marl/${sourceId}/world-contract.json`)));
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
