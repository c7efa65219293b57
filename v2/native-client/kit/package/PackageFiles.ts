import { Assets, assets, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { gamePackages } from './packages';
import { readOnce } from './read-once';

/** The files of one game's package. Documents and pictures are read once and kept until it is disposed of. */
export class PackageFiles {
  private readonly pictures = new Assets();
  private readonly loaded = new Set<string>();
  private readonly documents = new Map<string, Promise<unknown>>();
  private isClosed = false;

  private constructor(
    readonly game: number,
    /** All paths, in the package's own order. */
    readonly paths: readonly string[],
  ) {
    this.pictures.source = { bytes: (url) => assets.source.bytes(url) };
  }

  static async open(game: number): Promise<PackageFiles> {
    return new PackageFiles(game, await gamePackages().files(game));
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
    await this.pictures.load([{ url, kind: 'image' }]);
    return this.pictures.texture(url);
  }

  dispose(): void {
    this.isClosed = true;
    for (const url of this.loaded) this.pictures.release(url);
  }
}
