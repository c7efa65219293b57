import { fetchFile, openParcel, type Bytes, type FileRequest } from '../../../../files/fetch-file';
import { FileError, fateOf } from '../../../../files/file-fate';
import { fitsParcel, PARCEL } from '../../../../files/parcel';
import { SharedReadings } from '../../../../files/shared-readings';
import {
  isManifestOf,
  isReleaseIndex,
  readFiles,
  readGames,
  type SubgameFile,
  type SubgameRecord,
} from '../../../client/SubgameAssets/records';
import { GAME_NOT_OPEN } from '../../../client/main/player-texts';
import { sha256 } from '../../../src/primitives/sha256';
import { parseRecord } from '../../files/bytes';
import { needsFirst } from '../../files/package-parts';
import { hexOf } from '../../../src/primitives';

/** Where downloaded packages lie on this device, as far as the app can tell. */
const PACKAGES = '/page/tidewyn-v2-games/';
const BROKEN = '游戏资源校验失败，请重试';
const LOST = '游戏资源下载失败，请重试';

export const packageDirectory = (gameId: string, version: string): string => `${PACKAGES}${gameId}/${version}`;

/** The packages that this page has opened. A file comes when it is asked for, and only as its release's list has it. */
export class PagePackages {
  private readonly releases = new Map<string, PageRelease>();

  /** The game as the site publishes it now. The signal ends what is read ahead for it, too. */
  async open(gameId: string, signal: AbortSignal): Promise<PageRelease> {
    const index = parseRecord((await readSite('/subgames.json', { signal })).buffer);
    // The app may be older than the site: any build's index will do.
    const game = isReleaseIndex(index) ? readGames(index.games)?.get(Number(gameId)) : undefined;
    if (!game) throw new Error(GAME_NOT_OPEN);
    const directory = packageDirectory(gameId, game.version);
    const release = this.releases.get(directory) ?? (await PageRelease.open(game, directory, signal));
    this.releases.set(directory, release);
    release.openParcel(signal);
    return release;
  }

  /** A file of an opened package, by its place on the device; nothing for what lies elsewhere. */
  read(place: string, signal?: AbortSignal): Promise<Bytes> | undefined {
    if (!place.startsWith(PACKAGES)) return undefined;
    const [gameId = '', version = '', ...path] = place.slice(PACKAGES.length).split('/');
    const release = this.releases.get(packageDirectory(gameId, version));
    return release ? release.read(path.join('/'), signal) : Promise.reject(new Error(LOST));
  }
}

/** One release of a game. All of its files are its own, however many the site has published since. */
export class PageRelease {
  private waiting = 0;
  private readonly installed = new Set<string>();
  private readonly coming = new SharedReadings<Bytes>();

  private constructor(
    readonly game: SubgameRecord,
    readonly directory: string,
    readonly files: ReadonlyMap<string, SubgameFile>,
  ) {}

  static async open(game: SubgameRecord, directory: string, signal: AbortSignal): Promise<PageRelease> {
    const { baseUrl, manifestUrl, manifestSha256 } = game;
    const bytes = await readSite(manifestUrl, { signal }, manifestSha256);
    const manifest = parseRecord(bytes.buffer);
    const files = isManifestOf(game, manifest) ? readFiles(manifest.files) : undefined;
    if (!files) throw new Error(BROKEN);
    const path = manifestUrl.slice(baseUrl.length);
    return new PageRelease(game, directory, files.set(path, { path, bytes: bytes.length, sha256: manifestSha256 }));
  }

  openParcel(signal: AbortSignal): void {
    const parcel = Array.from(this.files.keys()).find((file) => file.endsWith(`/${PARCEL}`));
    if (parcel) openParcel(this.game.baseUrl + parcel.slice(0, -PARCEL.length), signal);
  }

  /** Nobody waits for a file. */
  get isQuiet(): boolean {
    return this.waiting === 0;
  }

  /** For somebody who waits for it. */
  async read(path: string, signal?: AbortSignal): Promise<Bytes> {
    this.waiting += 1;
    try {
      return await this.fetch(path, signal);
    } finally {
      this.waiting -= 1;
    }
  }

  /** Sees to it that the device has a file. */
  async install(path: string, signal: AbortSignal): Promise<void> {
    if (!this.installed.has(path)) await this.fetch(path, signal);
  }

  private async fetch(path: string, signal?: AbortSignal): Promise<Bytes> {
    const file = this.files.get(path);
    if (!file) throw new Error(LOST, { cause: new FileError('FILE_ABSENT', path) });
    // What the game opens with is asked for together with the parcel.
    const isSingle = needsFirst(this.game.sourceId, path) && !fitsParcel(path, file.bytes);
    const address = this.game.baseUrl + encodeURI(path);
    const read = (life: AbortSignal) => readSite(address, { signal: life, isSingle }, file.sha256);
    const bytes = await this.coming.join(path, read, signal);
    this.installed.add(path);
    return bytes;
  }
}

/** What has no digest changes, so that the browser's own copy may name files that are gone. */
async function readSite(address: string, request: FileRequest, digest?: string): Promise<Bytes> {
  const isWhole = async (bytes: Bytes) => (await digestOf(bytes)) === digest;
  try {
    return await fetchFile(address, { ...request, ...(digest ? { isWhole } : { cache: 'no-cache' }) });
  } catch (error) {
    request.signal?.throwIfAborted();
    throw new Error(fateOf(error) === 'FILE_BROKEN' ? BROKEN : LOST, { cause: error });
  }
}

/** The browser's own digest doesn't hold up the picture; pages without TLS lack it. */
async function digestOf(bytes: Bytes): Promise<string> {
  if (!globalThis.crypto.subtle) return sha256(bytes);
  const hash = new Uint8Array(await crypto.subtle.digest('SHA-256', bytes));
  return hexOf(hash);
}
