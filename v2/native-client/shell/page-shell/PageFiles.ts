import { fetchFile } from '../../../../files/fetch-file';
import { fail, isRecord } from '../../../src/primitives';
import { parseRecord } from '../../files/bytes';
import type { PagePackages } from './PagePackages';

const PACKED_GAMES = 'tidewyn-games/files/';
const PACKED = 'tidewyn-shell/';

/** The texts packed in the app, by their paths. The site keeps them beside the app's page. */
export type PackedTexts = Readonly<Record<string, string>>;

const encode = (path: string) => path.split('/').map(encodeURIComponent).join('/');

/** The device's files: what was written is kept in memory, all else is the site's. */
export class PageFiles {
  private readonly written = new Map<string, Uint8Array>();
  /** The release that publishes each packed file of a game. */
  private readonly releases = new Map<string, string>();

  constructor(
    readonly texts: PackedTexts,
    private readonly packages: PagePackages,
  ) {
    const { games } = parseRecord(texts['tidewyn-games/index.json']) ?? {};
    for (const game of Array.isArray(games) ? games.filter(isRecord) : []) {
      for (const file of game.files as string[]) this.releases.set(file, `/__games/${game.sourceId}/${game.version}/`);
    }
  }

  /** The address at which the site publishes a file that the app takes to be packed with it. */
  private address(path: string): string {
    if (path.startsWith(PACKED)) return `/${encode(path.slice(PACKED.length))}`;
    if (!path.startsWith(PACKED_GAMES)) fail('PAGE_FILE_UNKNOWN');
    const file = path.slice(PACKED_GAMES.length);
    return (this.releases.get(file) ?? '/') + encode(file);
  }

  read(path: string, signal?: AbortSignal): Uint8Array | Promise<Uint8Array> {
    return this.written.get(path) ?? this.packages.read(path, signal) ?? fetchFile(this.address(path), { signal });
  }

  write(path: string, bytes: Uint8Array): boolean {
    this.written.set(path, bytes);
    return true;
  }

  remove(path: string): void {
    this.written.delete(path);
  }
}
