import type { SubgameFile, SubgameRecord } from '../../../client/SubgameAssets/records';
import { isForApp, needsFirst } from '../../files/package-parts';
import { randomHex } from '../../platform/WindowsPlatform';
import type { ShellClass } from '../native-shell';
import type { PagePackages, PageRelease } from './PagePackages';

const QUIET_MS = 250;

/**
 * Installs published packages, each in two parts: a game opens with the first one, and `complete` brings the rest in the
 * background. The browser's own cache keeps the files.
 */
export class PageGameCache implements ShellClass {
  private job: { readonly gameId: string; readonly life: AbortController } | undefined;
  private status: object = {};
  /** The game that was installed last. Its life ends with the next one's press. */
  private latest:
    | { readonly release: PageRelease; readonly life: AbortController; completing?: Promise<void> }
    | undefined;

  constructor(private readonly packages: PagePackages) {}

  call(method: string, detail = ''): unknown {
    switch (method) {
      case 'prepare':
        return this.prepare(detail);
      case 'complete':
        return this.complete(detail);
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
    this.latest?.life.abort();
    const life = new AbortController();
    this.job = { gameId, life };
    this.status = { gameId, state: 'starting' };
    void this.install(gameId, life)
      .then(
        (ready) => ({ state: 'ready', ...ready }),
        (error: Error) => {
          const isCancelled = life.signal.aborted;
          life.abort();
          return isCancelled ? { state: 'cancelled' } : { state: 'failed', message: error.message };
        },
      )
      .then((end) => {
        this.status = { gameId, ...end };
        this.job = undefined;
      });
    return true;
  }

  private async install(gameId: string, life: AbortController): Promise<object> {
    const { signal } = life;
    const release = await this.packages.open(gameId, signal);
    const files = [...release.files.values()].filter(({ path }) => needsFirst(release.game.sourceId, path));
    const total = files.reduce((sum, { bytes }) => sum + bytes, 0);
    let received = 0;
    const fetchOne = async ({ path, bytes }: SubgameFile): Promise<void> => {
      await release.read(path, signal);
      // Another file's end may have ended the job, whose last word stands.
      signal.throwIfAborted();
      received += bytes;
      this.status = { gameId, state: 'downloading', received, total };
    };
    await Promise.all(files.map(fetchOne));
    this.latest = { release, life };
    return { version: release.game.version, directory: release.directory };
  }

  /** Goes on with the second part, unless another game has been opened. */
  private complete(gameId: string): boolean {
    if (this.latest?.release.game.gameId !== gameId) return false;
    const { release, life } = this.latest;
    // What fails here is asked for when it is needed, and after the next start.
    this.latest.completing ??= completeRelease(release, life.signal).catch(() => {});
    return true;
  }
}

/** Small files first: most pieces are there soonest. They give way to files that somebody waits for. */
async function completeRelease(release: PageRelease, signal: AbortSignal): Promise<void> {
  if (isWhole(release.game)) return;
  const files = [...release.files.values()].filter(({ path }) => isForApp(path));
  for (const { path } of files.slice().sort((one, other) => one.bytes - other.bytes)) {
    while (!release.isQuiet) await new Promise((resolve) => setTimeout(resolve, QUIET_MS));
    signal.throwIfAborted();
    await release.install(path, signal);
  }
  keepWhole(release.game);
}

/** By game: the release that this device has whole. */
const keyOf = ({ gameId }: SubgameRecord) => `tidewyn-app:whole:${gameId}`;

function isWhole(game: SubgameRecord): boolean {
  try {
    return localStorage.getItem(keyOf(game)) === game.version;
  } catch {
    return false;
  }
}

function keepWhole(game: SubgameRecord): void {
  try {
    localStorage.setItem(keyOf(game), game.version);
  } catch {
    // Looked through again after the next start.
  }
}
