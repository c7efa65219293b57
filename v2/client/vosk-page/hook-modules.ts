import { requireValue } from '../../src/primitives';
import { applyHook, type HostedClass, type ModuleHook } from './module-hook';
import { scriptId, virtual, type ExportFunction, type ModuleLoader, type ModuleRegistry } from './modules';
import { replaceMember } from './replace';

type PatchExport = (module: string, value: unknown) => unknown;

/**
 * Changes every module of the hosted game as it registers, before any other module gets hold of it. After the function that
 * it returns, modules that come are left alone; classes that have been changed stay so.
 */
export function hookModules(
  loader: ModuleLoader,
  registry: ModuleRegistry,
  hooks: readonly ModuleHook[],
  missingLoader: string,
): () => void {
  requireValue(typeof loader?.register === 'function', missingLoader);
  const register = loader.register;
  const patch = patcher(hooks);
  return replaceMember(loader, 'register', (...parameters) => {
    const [name, dependencies, declare] = parameters;
    // A module without a name isn't one of the game's.
    if (typeof name !== 'string') return register.apply(loader, parameters);
    return register.call(loader, name, dependencies, (exports, context) =>
      declare(exportInto(registry, scriptId(name), patch, exports), context),
    );
  });
}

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

/** Classes and records are changed, each once: a module may export one under two names. */
function patcher(hooks: readonly ModuleHook[]): PatchExport {
  const patched = new WeakSet<object>();
  return (module, value) => {
    const rows = hooks.filter((row) => row.when !== false && virtual(row.module) === module);
    const isClass = typeof value === 'function' && Boolean(value.prototype);
    const isRecord = typeof value === 'object' && value !== null;
    if (rows.length === 0 || !(isClass || isRecord) || patched.has(value)) return value;
    patched.add(value);
    for (const row of rows) {
      if (isClass) applyHook(row, value as unknown as HostedClass);
      else row.record?.(value as Record<string, unknown>);
    }
    return value;
  };
}
