import { requireValue } from '../../../src/primitives';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import type { PageMessage } from '../authority/PageRoom';
import type { HostedRequests } from '../authority/requests';
import type { GameMain } from '../hosted/game';
import { virtual, type ExportFunction, type ModuleLoader, type ModuleRegistry } from '../hosted/modules';
import { replaceMember } from '../hosted/replace';
import { HookedRoom } from './HookedRoom';
import { applyHook, type HostedClass, type ModuleHook } from './module-hook';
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
  requireValue(typeof loader?.register === 'function', 'VOSK_LOADER_NOT_READY');
  const register = loader.register;
  const patch = patcher(moduleHooks(room));
  const restore = replaceMember(loader, 'register', (...parameters) => {
    const [name, dependencies, declare] = parameters;
    // A module without a name isn't one of the game's.
    if (typeof name !== 'string') return register.apply(loader, parameters);
    return register.call(loader, name, dependencies, (exports, context) =>
      declare(exportInto(room.registry, name, patch, exports), context),
    );
  });
  return {
    registry: room.registry,
    setController(controller) {
      room.controller = controller;
    },
    restore,
  };
}

type PatchExport = (module: string, value: unknown) => unknown;

function exportInto(
  registry: ModuleRegistry,
  module: string,
  patch: PatchExport,
  exports: ExportFunction,
): ExportFunction {
  return (name, value) => {
    const known = registry.get(module) ?? {};
    registry.set(module, known);
    if (typeof name === 'string') return exports(name, (known[name] = patch(module, value)));
    for (const [key, each] of Object.entries(name)) known[key] = patch(module, each);
    return exports(known);
  };
}

/** Only classes are changed, each once: a module may export one under two names. */
function patcher(hooks: readonly ModuleHook[]): PatchExport {
  const patched = new WeakSet<object>();
  return (module, value) => {
    const rows = hooks.filter((row) => row.when !== false && virtual(row.module) === module);
    if (rows.length === 0 || typeof value !== 'function' || !value.prototype || patched.has(value)) return value;
    patched.add(value);
    for (const row of rows) applyHook(row, value as unknown as HostedClass);
    return value;
  };
}
