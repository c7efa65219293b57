import { shellClass, type ClassBridge } from '../shell/native-shell';

/** The shell's store of downloaded game packages, and its randomness. */
export interface GameCache {
  /** True: a download has started. It ends when the game can be opened. */
  prepare(gameId: string): Promise<boolean>;
  /** Lets the shell bring what is still missing of a package that can be opened. */
  complete(gameId: string): void;
  cancel(gameId: string): Promise<boolean>;
  /** How the download stands, as JSON. Nothing from a shell that fails. */
  status(): Promise<unknown>;
  randomBytes(count: number): unknown;
}

export function nativeResourceBridge(platform: ClassBridge): GameCache {
  const cache = shellClass(platform, 'demo.TidewynGameCache');
  return {
    prepare: async (gameId) => (await cache.call('prepare', gameId)) === true,
    complete: (gameId) => void cache.call('complete', gameId),
    cancel: async (gameId) => (await cache.call('cancel', gameId)) === true,
    status: async () => cache.call('status'),
    randomBytes: (count) => cache.call('randomBytes', String(count)),
  };
}
