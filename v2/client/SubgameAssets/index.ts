/*
 * Gives the client one registry shared by the whole page, with short functions around it, so that
 * a game verified by one caller is ready for the others. Fetching a hosted page's files ahead
 * needs only the game's manifest, whereas addresses are handed out only after the game has been
 * prepared.
 */
import { bringFiles } from '../../../files/bring-files';
import { sum } from '../../src/numeric/sum';
import { buildId } from './build-id';
import type { LoadingHandle } from './loading-dialog';
import { SubgameRegistry } from './SubgameRegistry';

export { adoptBuildId, buildId } from './build-id';
export { subgameLoading, type LoadingHandle } from './loading-dialog';
export { pathOK, type SubgameRecord } from './records';
export { sha256 as subgameSha256 } from '../../src/primitives/sha256';
export { SubgameRegistry, type PublishedGames } from './SubgameRegistry';
export { checkLoadSignal, isCancellation, waitForSubgame } from './waiting';

/**
 * Takes the function, not its result: the build is looked up when the index is read, so it may be
 * adopted after this module has loaded.
 */
export const registry = new SubgameRegistry(buildId);

export const prepareSubgame = (sourceId: number, signal?: AbortSignal) => registry.prepare(sourceId, signal);

/** Has all come that a hosted game's first page begins with. */
export async function bringLobby(sourceId: number, { signal, told }: Pick<LoadingHandle, 'signal' | 'told'>) {
  const files = await registry.pageFiles(sourceId, ['lobby'], signal);
  const total = sum([...files.values()]);
  let done = 0;
  // Shares are of the manifest's sizes: with files of 300 and 100 bytes, the first 300 tell 0.75.
  const onBytes = (count: number) => told((done += count) / total);
  await bringFiles(files.keys(), { signal, onBytes });
}

/** Has the scripts come that a hosted game's room begins with: one that breaks off inside a frame is lost to it. */
export async function bringRoomScripts(sourceId: number, signal: AbortSignal): Promise<void> {
  const files = await registry.pageFiles(sourceId, ['lobby', 'room'], signal);
  // Listed paths can't contain "?" or "#", so the ending of the address is enough to go by.
  const scripts = [...files.keys()].filter((file) => /\.(?:js|css)$/.test(file));
  await bringFiles(scripts, { signal });
}

export const publishedSubgames = () => registry.published();
export const subgameUrl = (sourceId: number, path: string) => registry.url(sourceId, path);
export const subgameEvidence = () => registry.evidence();
