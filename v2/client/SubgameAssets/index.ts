import { SubgameRegistry } from './SubgameRegistry';

export { subgameLoading, type LoadingHandle } from './loading-dialog';
export { pathOK, type SubgameRecord } from './records';
export { subgameSha256 } from './sha256';
export { SubgameRegistry } from './SubgameRegistry';
export { checkLoadSignal, isCancellation, waitForSubgame } from './waiting';

declare global {
  interface Window {
    /** Written into the page when the site is built. */
    readonly __TIDEWYN_BUILD__?: { readonly id?: string };
  }
}

/** The build that this page runs; nothing where the page doesn't say. */
export const buildId = (): string | undefined => globalThis.window?.__TIDEWYN_BUILD__?.id;

export const registry = new SubgameRegistry(buildId);

export const prepareSubgame = (sourceId: number, signal?: AbortSignal) => registry.prepare(sourceId, signal);
export const subgameUrl = (sourceId: number, path: string) => registry.url(sourceId, path);
export const subgameEvidence = () => registry.evidence();
