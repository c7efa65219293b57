import type { ModuleLoader, ModuleRegistry } from '../../vosk-page/modules';
import type { PageMessage } from '../../vosk-page/page';
import type { HostedRequests } from '../authority/PelkoAuthorityAdapter';
import type { PelkoMain } from '../hosted/game';
import type { ResizeToolClass } from '../syncs/viewport/resize-tool';

/** The game that is about to start. All its hooks share this. */
export interface HookedGame {
  readonly loader: ModuleLoader;
  readonly registry: ModuleRegistry;
  readonly onMain: (main: PelkoMain, registry: ModuleRegistry) => void;
  readonly emit: (message: PageMessage) => void;
  readonly viewport: { bindResizeTool(type: ResizeToolClass): void } | undefined;
  /** Comes once the game has started. What the player does before leads to nothing. */
  controller: HostedRequests | undefined;
  /** Ends what lasts only as long as the page shows the game. */
  readonly restores: (() => void)[];
}
