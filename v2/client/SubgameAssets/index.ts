import { bringFiles } from '../../../files/bring-files';
import { buildId } from './build-id';
import type { LoadingHandle } from './loading-dialog';
import { SubgameRegistry } from './SubgameRegistry';

export { adoptBuildId, buildId } from './build-id';
export { subgameLoading, type LoadingHandle } from './loading-dialog';
export { pathOK, type SubgameRecord } from './records';
export { sha256 as subgameSha256 } from '../../src/primitives/sha256';
export { SubgameRegistry, type PublishedGames } from './SubgameRegistry';
export { checkLoadSignal, isCancellation, waitForSubgame } from './waiting';

export const registry = new SubgameRegistry(buildId);

export const prepareSubgame = (sourceId: number, signal?: AbortSignal) => registry.prepare(sourceId, signal);

/** Has the pages of a hosted game come before one of them opens: what breaks off inside a frame is lost to it. */
export async function bringPages(sourceId: number, load: Pick<LoadingHandle, 'signal' | 'told'>): Promise<void> {
  const files = registry.pageFiles(sourceId);
  const total = [...files.values()].reduce((sum, bytes) => sum + bytes, 0);
  let done = 0;
  const onBytes = (count: number) => load.told((done += count) / total);
  await bringFiles(files.keys(), { signal: load.signal, onBytes });
}

export const publishedSubgames = () => registry.published();
export const subgameUrl = (sourceId: number, path: string) => registry.url(sourceId, path);
export const subgameEvidence = () => registry.evidence();
