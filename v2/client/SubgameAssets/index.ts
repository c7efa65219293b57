import { buildId } from './build-id';
import { SubgameRegistry } from './SubgameRegistry';

export { adoptBuildId, buildId } from './build-id';
export { subgameLoading, type LoadingHandle } from './loading-dialog';
export { pathOK, type SubgameRecord } from './records';
export { sha256 as subgameSha256 } from '../../src/primitives/sha256';
export { SubgameRegistry, type PublishedGames } from './SubgameRegistry';
export { checkLoadSignal, isCancellation, waitForSubgame } from './waiting';

export const registry = new SubgameRegistry(buildId);

export const prepareSubgame = (sourceId: number, signal?: AbortSignal) => registry.prepare(sourceId, signal);
export const publishedSubgames = () => registry.published();
export const subgameUrl = (sourceId: number, path: string) => registry.url(sourceId, path);
export const subgameEvidence = () => registry.evidence();
