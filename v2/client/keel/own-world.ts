import type { WorldStamp } from '../../src/combat/world-stamps';
import type { CatalogGame } from '../../src/records/hall';

/** A room is playable only when the authority moves its fish through the very world that this client draws. */
export function isOwnWorld({ presentation }: CatalogGame, ownFamily: string, own: WorldStamp): boolean {
  const { family, amountScale, world } = presentation;
  return family === ownFamily && amountScale === 10000 && world?.version === own.version && world.sha256 === own.sha256;
}
