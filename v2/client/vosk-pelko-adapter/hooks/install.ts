import { hookModules } from '../../vosk-page/hook-modules';
import type { ModuleLoader, ModuleRegistry } from '../../vosk-page/modules';
import type { PageMessage } from '../../vosk-page/page';
import type { HostedRequests } from '../authority/PelkoAuthorityAdapter';
import type { PelkoMain } from '../hosted/game';
import type { HookedGame } from './HookedGame';
import { moduleHooks } from './table';

export interface PelkoModuleHooks {
  readonly registry: ModuleRegistry;
  /** From now on, what the player does reaches the authority. */
  setController(controller: HostedRequests): void;
  /** Modules that come later are left alone. */
  restore(): void;
}

/** Changes the game's modules as they register. `onMain` takes the main component over once the game is ready. */
export function installPelkoModuleHooks(
  loader: ModuleLoader,
  onMain: (main: PelkoMain, registry: ModuleRegistry) => void,
  emit: (message: PageMessage) => void,
  viewport?: HookedGame['viewport'],
): PelkoModuleHooks {
  const registry: ModuleRegistry = new Map();
  const restores: (() => void)[] = [];
  const game: HookedGame = { loader, registry, onMain, emit, viewport, restores, controller: undefined };
  restores.push(hookModules(loader, registry, moduleHooks(game), 'PELKO_LOADER'));
  return {
    registry,
    setController(controller) {
      game.controller = controller;
    },
    restore() {
      for (const undo of restores.splice(0)) undo();
    },
  };
}
