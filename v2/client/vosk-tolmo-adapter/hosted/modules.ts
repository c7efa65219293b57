import { fail } from '../../../src/primitives';

/*
 * The hosted games' own module system. Every script of a game registers by name, so that whoever wraps `register` sees all
 * that a game is made of before the game itself does.
 */

export type ExportFunction = (name: string | Record<string, unknown>, value?: unknown) => unknown;

export interface ModuleBody {
  readonly setters?: readonly ((dependency: Record<string, unknown>) => void)[];
  readonly execute?: () => unknown;
}

export type Declare = (exports: ExportFunction, context: unknown) => ModuleBody;

export interface ModuleLoader {
  register(name: string, dependencies: readonly string[], declare: Declare): unknown;
  import(id: string): Promise<Record<string, unknown>>;
}

/** The id that a game's script has in its module system. */
export const virtual = (name: string): string => `chunks:///_virtual/${name}.ts`;

/** The id of the engine's own module. */
export const ENGINE = 'cc';

/** What the hosted modules export, by module id, as the page has changed it; and the engine's module under `ENGINE`. */
export type ModuleRegistry = Map<string, Record<string, unknown>>;

/** A hosted module's export: the one of that name, else its default one. */
export function exported<Type>(registry: ModuleRegistry, name: string, key = name): Type {
  const exports = registry.get(virtual(name)) ?? fail(`VOSK_MODULE_NOT_READY:${name}`);
  return (exports[key] || exports.default) as Type;
}

/** Most managers of a game exist once. */
export const instanceOf = <Type>(registry: ModuleRegistry, name: string): Type =>
  exported<{ getInstance(): Type }>(registry, name).getInstance();
