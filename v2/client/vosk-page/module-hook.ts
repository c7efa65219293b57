import { fail } from '../../src/primitives';

/** A method of the hosted game, as whoever takes its place may call it. */
export type HostedMethod = (this: unknown, ...parameters: unknown[]) => unknown;

/** Makes what takes a method's place. It gets the game's own, or one that does nothing where the game has none. */
export type Patch = (own: HostedMethod) => (this: never, ...parameters: never[]) => unknown;

type Patches = Readonly<Record<string, Patch>>;

export interface HostedClass {
  readonly prototype: object;
}

/** What the page changes about the classes of one module of the hosted game. */
export interface ModuleHook {
  readonly module: string;
  /** Whether this room wants it. */
  readonly when?: boolean;
  /** Only for a class that has this member. */
  readonly has?: string;
  readonly members?: Patches;
  /** Members that are only replaced, never added. */
  readonly present?: Patches;
  readonly statics?: Patches;
  /** Any other change. */
  readonly install?: (type: HostedClass) => void;
  /** Changes what the module exports besides classes. */
  readonly record?: (exports: Record<string, unknown>) => void;
}

export function applyHook({ has, members, present, statics, install }: ModuleHook, type: HostedClass): void {
  const { prototype } = type;
  if (has !== undefined && !(has in prototype)) return;
  for (const [name, patch] of Object.entries(members ?? {})) replace(prototype, name, patch);
  for (const [name, patch] of Object.entries(present ?? {})) if (name in prototype) replace(prototype, name, patch);
  for (const [name, patch] of Object.entries(statics ?? {})) replace(type, name, patch);
  install?.(type);
}

function replace(owner: object, name: string, patch: Patch): void {
  const own = (owner as Record<string, unknown>)[name];
  const value = patch(typeof own === 'function' ? (own as HostedMethod) : () => undefined);
  Object.defineProperty(owner, name, { value, configurable: true, writable: true });
}

/** Makes a class do nothing, whatever it is asked for. */
export function silence({ prototype }: HostedClass): void {
  for (const [name, { value }] of Object.entries(Object.getOwnPropertyDescriptors(prototype))) {
    if (name !== 'constructor' && typeof value === 'function') {
      Object.defineProperty(prototype, name, { value: () => undefined });
    }
  }
}

/** The game must not reach its own servers. Whatever tries to, fails there. */
export const offline: Patch = () => () => fail('VOSK_ORIGINAL_NETWORK_DISABLED');
export const nothing: Patch = () => () => undefined;
