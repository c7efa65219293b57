import { ENGINE, scriptId, virtual } from '../../src/packages/script-ids';
import { fail } from '../../src/primitives';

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

/** The module system is the page's global `System`. */
export const loaderOf = (page: object): ModuleLoader => (page as { readonly System: ModuleLoader }).System;

export { ENGINE, scriptId, virtual };

/** What the hosted modules export, by `virtual` id, as the page has changed it; and the engine's module under `ENGINE`. */
export type ModuleRegistry = Map<string, Record<string, unknown>>;

/** The engine, once the game has been started. */
export const engineOf = <Engine>(registry: ModuleRegistry) => registry.get(ENGINE) as unknown as Engine | undefined;

/** A hosted module's export: the one of that name, else its default one. */
export function exported<Type>(registry: ModuleRegistry, name: string, key = name): Type {
  const exports = registry.get(virtual(name)) ?? fail(`VOSK_MODULE_NOT_READY:${name}`);
  return (exports[key] || exports.default) as Type;
}

/** Most managers of a game exist once. */
export const instanceOf = <Type>(registry: ModuleRegistry, name: string): Type =>
  exported<{ getInstance(): Type }>(registry, name).getInstance();
