/*
 * Puts a source in front of the loader's own that looks on the device first. Addresses with
 * `file:` are read as game files, pictures come from the app's package if it has them, and the
 * rest goes to the server unless the build forbids it.
 */
import type { Assets } from '../../../engine/index';
import { keepArt, readInStay } from '../../../files/stay';
import { BUILD } from '../build';
import { nativeShell } from '../shell/native-shell';
import { decodeUtf8, wholeBuffer } from './bytes';
import { packedImagePath, readPacked } from './NativeShellAssets';
import { embeddedSubgameAsset, localSubgamePath } from './SceneAssets';

/** An app that holds all its files asks nobody else for one. */
export const remoteBlocked = (url: string): boolean => BUILD.embeddedSubgames && /^(?:https?:)?\/\//i.test(url);

/** The file behind an address of a game's package. */
export async function readLocalBytes(url: string, signal?: AbortSignal): Promise<ArrayBuffer> {
  const asset = embeddedSubgameAsset(url);
  const shell = nativeShell();
  const read = async (life: AbortSignal) =>
    asset ? shell.readAsset(asset) : shell.readFile(localSubgamePath(url), life);
  const bytes = wholeBuffer(await readInStay(url, read, signal));
  if (!bytes) throw new Error('子游戏资源读取失败');
  return bytes;
}

export const readLocalText = async (url: string): Promise<string> => decodeUtf8(await readLocalBytes(url));

const isOfGame = (url: string) => url.startsWith('file:');

/** From now on the engine's files come from the device where it has them. */
export function installLocalAssetLoader(loader: Pick<Assets, 'source' | 'drainAll'>): void {
  // Held before `source` is replaced; read later, it would be the new source calling itself.
  const remote = loader.source;
  const drainGames = () => loader.drainAll(isOfGame);
  loader.source = {
    async bytes(url, signal) {
      if (isOfGame(url)) {
        keepArt(drainGames);
        return readLocalBytes(url, signal);
      }
      const packed = packedImagePath(url);
      // With embedded games a failed read is final. Otherwise the next line swallows the failure
      // and the server is asked.
      if (packed && BUILD.embeddedSubgames) return readPacked(packed);
      const own = packed && (await readPacked(packed).catch(() => undefined));
      if (own) return own;
      // Made absolute before the check, as `remoteBlocked` only matches addresses that name a
      // host.
      const address = new URL(url, `${BUILD.server}/`).href;
      if (remoteBlocked(address)) throw new Error('包内资源读取失败');
      return remote.bytes(address, signal);
    },
  };
}
