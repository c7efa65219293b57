import { openParcel } from '../../files/fetch-file';
import { ENGINE } from '../../v2/src/packages/script-ids';

export type Exports = Record<string, unknown>;
/** Gives one value by name, or several; importers see them at once. */
export type ExportFunction = (name: string | Exports, value?: unknown) => unknown;

export interface ModuleBody {
  /** For each dependency: takes its exports, and takes them again whenever one has changed. */
  readonly setters?: readonly ((dependency: Exports) => void)[];
  readonly execute?: () => unknown;
}

export type Declare = (exports: ExportFunction, context: unknown) => ModuleBody;

/** The page's module system. Its functions may be taken off, wrapped and put back. */
export interface ModuleLoader {
  register(name: string, dependencies: readonly string[], declare: Declare): unknown;
  import(this: void, id: string): Promise<Exports>;
  /** The exports of a registered module, which is run at once where it hasn't been yet. */
  require(this: void, id: string): Exports;
}

interface Module {
  readonly dependencies: readonly string[];
  readonly declare: Declare;
  readonly exports: Exports;
  readonly followers: ((exports: Exports) => void)[];
  linked: boolean;
  ran: boolean;
  execute?: (() => unknown) | undefined;
}

/** `sources` are modules that are fetched when they are first imported. */
export function moduleLoader(sources: Readonly<Record<string, () => Promise<object>>> = {}): ModuleLoader {
  const modules = new Map<string, Module>();
  const fetching = new Map<string, Promise<void>>();

  function link(id: string): Module {
    const module = modules.get(id);
    if (!module) throw new Error(`MODULE_MISSING: ${id}`);
    if (module.linked) return module;
    module.linked = true;
    const { exports, followers } = module;
    const give: ExportFunction = (name, value) => {
      if (typeof name === 'string') exports[name] = value;
      else Object.assign(exports, name);
      for (const follow of followers) follow(exports);
      return value;
    };
    const { setters = [], execute } = module.declare(give, { id });
    module.execute = execute;
    for (const [i, dependency] of module.dependencies.entries()) {
      const other = link(dependency);
      const set = setters[i];
      if (!set) continue;
      other.followers.push(set);
      set(other.exports);
    }
    return module;
  }

  /** Runs what a module needs, then itself. In a ring, whoever was asked for first runs last. */
  function run(module: Module): void {
    if (module.ran) return;
    module.ran = true;
    for (const dependency of module.dependencies) run(modules.get(dependency)!);
    module.execute?.();
  }

  const loader: ModuleLoader = {
    register(name, dependencies, declare) {
      // What has run stays as others know it.
      if (modules.get(name)?.linked) return;
      modules.set(name, { dependencies, declare, exports: {}, followers: [], linked: false, ran: false });
    },
    async import(id) {
      await fetchAll(id);
      return loader.require(id);
    },
    require(id) {
      const module = link(id);
      run(module);
      return module.exports;
    },
  };

  /** Fetches what a module needs that isn't registered yet. */
  async function fetchAll(id: string, seen = new Set<string>()): Promise<void> {
    if (seen.has(id)) return;
    seen.add(id);
    const source = sources[id];
    if (!modules.has(id) && source) {
      let fetched = fetching.get(id);
      if (!fetched) {
        fetched = source().then(
          (exports) => void loader.register(id, [], (give) => ({ execute: () => give({ ...exports }) })),
        );
        fetching.set(id, fetched);
        // May be asked for again.
        fetched.catch(() => fetching.delete(id));
      }
      await fetched;
    }
    for (const dependency of modules.get(id)?.dependencies ?? []) await fetchAll(dependency, seen);
  }

  return loader;
}

/**
 * The engine puts itself on its page's window, where the client around the page can halt it. The package's small files come
 * beside it.
 */
async function fetchEngine(): Promise<object> {
  openParcel('./');
  const engine = await import('./index');
  Object.assign(globalThis, { [ENGINE]: engine });
  return engine;
}

/** The page's own. The engine comes with the first that imports it. */
export const modules = moduleLoader({ [ENGINE]: fetchEngine });

/**
 * What fetches the game's scripts. The engine runs them when it is set up, after whoever wants to change them has wrapped
 * the module system.
 */
export const gameScripts: (() => Promise<unknown>)[] = [];
