import type { VoskBridgeInit } from '../../../src/vosk/records';
import { hookModules } from '../../vosk-page/hook-modules';
import type { ModuleLoader, ModuleRegistry } from '../../vosk-page/modules';
import type { PageMessage } from '../authority/PageRoom';
import type { HostedRequests } from '../authority/requests';
import type { GameMain } from '../hosted/game';
import { HookedRoom } from './HookedRoom';
import { moduleHooks } from './table';

export interface TolmoModuleHooks {
  readonly registry: ModuleRegistry;
  /** From now on, what the player does reaches the authority. */
  setController(controller: HostedRequests): void;
  /** Modules that come later are left alone. Classes that have been changed stay so. */
  restore(): void;
}

/** Changes every module of the hosted game as it registers, before any other module gets hold of it. */
export function installTolmoModuleHooks(
  loader: ModuleLoader,
  init: VoskBridgeInit,
  onMain: (main: GameMain, registry: ModuleRegistry) => void,
  emit: (message: PageMessage) => void,
): TolmoModuleHooks {
  const room = new HookedRoom(loader, init, onMain, emit);
  return {
    registry: room.registry,
    setController(controller) {
      room.controller = controller;
    },
    restore: hookModules(loader, room.registry, moduleHooks(room), 'VOSK_LOADER_NOT_READY'),
  };
}
