import {
  isManifestOf,
  isReleaseIndex,
  readFiles,
  readGames,
  type SubgameFile,
  type SubgameRecord,
} from '../../../client/SubgameAssets/records';
import { sha256 } from '../../../src/primitives/sha256';
import { parseRecord } from '../../files/bytes';
import { randomHex } from '../../platform/WindowsPlatform';
import type { ShellClass } from '../native-shell';
import { packageDirectory, readSite } from './PageFiles';

const AT_ONCE = 6;

/** Fetches published packages, one at a time, and checks every file. The browser's own cache keeps them. */
export class PageGameCache implements ShellClass {
  private job: { readonly gameId: string; readonly life: AbortController } | undefined;
  private status: object = {};

  call(method: string, detail = ''): unknown {
    switch (method) {
      case 'prepare':
        return this.prepare(detail);
      case 'cancel':
        if (this.job?.gameId !== detail) return false;
        this.job.life.abort();
        return true;
      case 'status':
        return JSON.stringify(this.status);
      case 'randomBytes':
        return randomHex(Number(detail));
      default:
        return undefined;
    }
  }

  private prepare(gameId: string): boolean {
    if (this.job) return false;
    const life = new AbortController();
    this.job = { gameId, life };
    this.status = { gameId, state: 'starting' };
    void this.download(gameId, life.signal)
      .then(
        (ready) => ({ state: 'ready', ...ready }),
        (error: Error) => (life.signal.aborted ? { state: 'cancelled' } : { state: 'failed', message: error.message }),
      )
      .then((end) => {
        life.abort();
        this.status = { gameId, ...end };
        this.job = undefined;
      });
    return true;
  }

  private async download(gameId: string, signal: AbortSignal): Promise<object> {
    const index = parseRecord((await read('/subgames.json', signal)).buffer);
    // The app may be older than the site: any build's index will do.
    const game = isReleaseIndex(index) ? readGames(index.games)?.get(Number(gameId)) : undefined;
    if (!game) throw new Error('该游戏暂未开放，请先玩其他游戏。');
    const { version } = game;
    if (!isChecked(game)) {
      await this.fetchAll(game, await filesOf(game, signal), signal);
      keepChecked(game);
    }
    return { version, directory: packageDirectory(gameId, version) };
  }

  private async fetchAll({ gameId, baseUrl }: SubgameRecord, files: SubgameFile[], signal: AbortSignal): Promise<void> {
    const total = files.reduce((sum, { bytes }) => sum + bytes, 0);
    let received = 0;
    const fetchNext = async (): Promise<void> => {
      for (let file = files.pop(); file; file = files.pop()) {
        const bytes = await read(baseUrl + file.path.split('/').map(encodeURIComponent).join('/'), signal);
        if (bytes.length !== file.bytes || (await digest(bytes)) !== file.sha256) throw new Error(BROKEN);
        // Another file's end may have ended the job, whose last word stands.
        signal.throwIfAborted();
        received += bytes.length;
        this.status = { gameId, state: 'downloading', received, total };
      }
    };
    await Promise.all(Array.from({ length: AT_ONCE }, fetchNext));
  }
}

/** By game: the release whose files have all been checked on this device. */
const keyOf = ({ gameId }: SubgameRecord) => `tidewyn-app:checked:${gameId}`;

function isChecked(game: SubgameRecord): boolean {
  try {
    return localStorage.getItem(keyOf(game)) === game.version;
  } catch {
    return false;
  }
}

function keepChecked(game: SubgameRecord): void {
  try {
    localStorage.setItem(keyOf(game), game.version);
  } catch {
    // Checked anew after the next start.
  }
}

const BROKEN = '游戏资源校验失败，请重试';

async function filesOf(game: SubgameRecord, signal: AbortSignal): Promise<SubgameFile[]> {
  const bytes = await read(game.manifestUrl, signal);
  const manifest = (await digest(bytes)) === game.manifestSha256 ? parseRecord(bytes.buffer) : undefined;
  const files = isManifestOf(game, manifest) ? readFiles(manifest.files) : undefined;
  if (!files) throw new Error(BROKEN);
  return [...files.values()];
}

const read = (address: string, signal: AbortSignal) =>
  readSite(address, { signal }).catch((error: unknown) => {
    throw signal.aborted ? error : new Error('游戏资源下载失败，请重试', { cause: error });
  });

/** The browser's own digest doesn't hold up the picture; pages without TLS lack it. */
async function digest(bytes: Uint8Array<ArrayBuffer>): Promise<string> {
  if (!globalThis.crypto.subtle) return sha256(bytes);
  const hash = new Uint8Array(await crypto.subtle.digest('SHA-256', bytes));
  return Array.from(hash, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
