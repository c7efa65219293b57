import { Assets, assets, type Texture } from '../../../../engine/index';
import { fieldsOf } from '../../../src/packages/model/records';
import { fail, isInteger } from '../../../src/primitives';
import { gamePackages } from './packages';
import { readOnce } from './read-once';

const RETRY_MS = 5000;

type Sizes = ReadonlyMap<string, readonly [width: number, height: number]>;

/**
 * The files of one game's package. Documents and pictures are read once and kept until it is disposed of. A package may
 * list pictures that can wait, with their sizes: they can be drawn at once, show nothing yet, and come after `bringLate`.
 */
export class PackageFiles {
  private readonly pictures = new Assets();
  private readonly loaded = new Set<string>();
  private readonly documents = new Map<string, Promise<unknown>>();
  /** Late pictures that somebody has asked for and that aren't there yet. */
  private readonly missing = new Set<string>();
  private isBringing = false;
  private isPlaying = false;
  private isClosed = false;

  private constructor(
    readonly game: number,
    /** All paths, in the package's own order. */
    readonly paths: readonly string[],
    /** In the order in which players may need them. */
    private readonly late: Sizes,
  ) {
    this.pictures.source = { bytes: (url) => assets.source.bytes(url) };
  }

  static async open(game: number): Promise<PackageFiles> {
    const packages = gamePackages();
    const paths = await packages.files(game);
    const list = `late/${game}.json`;
    const late = paths.includes(list) ? readSizes(await packages.text(game, list)) : new Map();
    return new PackageFiles(game, paths, late);
  }

  url(path: string): string {
    return gamePackages().url(this.game, path);
  }

  text(path: string): Promise<string> {
    return gamePackages().text(this.game, path);
  }

  json(path: string): Promise<unknown> {
    return readOnce(this.documents, path, async () => JSON.parse(await gamePackages().text(this.game, path)));
  }

  async bytes(path: string): Promise<Uint8Array> {
    return new Uint8Array(await assets.source.bytes(this.url(path)));
  }

  /** Nothing where the picture can't be loaded. */
  async texture(path: string): Promise<Texture | undefined> {
    // Nobody would free it.
    if (this.isClosed) return fail('PACKAGE_CLOSED');
    const url = this.url(path);
    this.loaded.add(url);
    const size = this.late.get(path);
    if (size && !this.pictures.texture(url)) {
      this.pictures.expect(url, ...size);
      this.missing.add(path);
      if (this.isPlaying) void this.bringLate();
    }
    if (!size) await this.pictures.load([{ url, kind: 'image' }]);
    return this.pictures.texture(url);
  }

  /** Brings the late pictures that have been asked for, one after the other; in play also those that will be. */
  async bringLate(isPlaying = false): Promise<void> {
    this.isPlaying ||= isPlaying;
    if (this.isBringing) return;
    this.isBringing = true;
    let isStuck = false;
    do {
      if (isStuck) await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
      const turn = [...this.late.keys()].filter((path) => this.missing.has(path));
      for (const path of turn) {
        if (this.isClosed) return;
        const failed = await this.pictures.load([{ url: this.url(path), kind: 'image' }]);
        if (failed.length === 0) this.missing.delete(path);
      }
      isStuck = turn.some((path) => this.missing.has(path));
    } while (isStuck || (this.isPlaying && this.missing.size > 0));
    this.isBringing = false;
  }

  dispose(): void {
    this.isClosed = true;
    for (const url of this.loaded) this.pictures.release(url);
  }
}

function readSizes(text: string): Sizes {
  const sizes = Object.entries(fieldsOf(JSON.parse(text)));
  const isSize = (size: unknown): size is [number, number] =>
    Array.isArray(size) && size.length === 2 && size.every((side) => isInteger(side, 1));
  return new Map(sizes.flatMap(([path, size]) => (isSize(size) ? [[path, size] as const] : [])));
}
