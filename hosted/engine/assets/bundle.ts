import { assets } from '../../../engine/index';
import { FileError } from '../../../files/file-fate';
import { BundleIndex, expandId, readBundleConfig, readImport, type AssetRecord } from '../../../v2/src/packages';
import { classNameOf, type Constructor } from '../class-registry';
import type { AssetStore, Pictures } from './asset-store';
import { answer, type Downloader, type DownloadLimits, type Loaded } from './downloader';

type Progress = (finished: number, total: number) => void;

export interface AssetPlace {
  readonly bundle: Bundle;
  readonly index: number;
}

/** The assets of one folder of a package, by path and type. */
export class Bundle {
  readonly index: BundleIndex;
  /** For the files that are asked for from now on. */
  limits: DownloadLimits | undefined;
  private readonly folder: string;
  private readonly documents = new Map<string, Promise<unknown>>();

  constructor(
    configUrl: string,
    config: unknown,
    private readonly downloader: Downloader,
    private readonly store: AssetStore,
  ) {
    this.index = new BundleIndex(readBundleConfig(config));
    this.folder = configUrl.slice(0, configUrl.lastIndexOf('/') + 1);
  }

  get name(): string {
    return this.index.config.name;
  }

  /** Whether its package has such an asset. */
  has(path: string, type: Constructor<unknown>): boolean {
    return this.idOf(path, type) !== undefined;
  }

  /** The asset if it has been loaded. */
  get<Type>(path: string, type: Constructor<Type>): Type | null {
    const id = this.idOf(path, type);
    return id === undefined ? null : ((this.store.get(id) ?? null) as Type | null);
  }

  load<Type>(path: string, type: Constructor<Type>, done: Loaded<Type>): void {
    void answer(this.read(path, type, 'needed'), done);
  }

  /** Loads an asset and all that it needs. */
  async read<Type>(path: string, type: Constructor<Type>, pictures?: Pictures): Promise<Type> {
    const id = this.idOf(path, type);
    if (id === undefined) throw new Error(`HOSTED_ASSET: ${this.name}/${path}`);
    return (await this.store.load(id, pictures)) as Type;
  }

  /** Addresses of the large files that an asset is loaded with. */
  async filesOf(path: string, type: Constructor<unknown>): Promise<string[]> {
    const id = this.idOf(path, type);
    return id === undefined ? [] : this.store.filesOf(id);
  }

  /** All assets of that type below a folder of the bundle, or in all of it where the folder is "". There may be none. */
  loadDir<Type>(folder: string, type: Constructor<Type>, done: Loaded<Type[]>, progress?: Progress): void {
    const paths = this.pathsOf(type, folder);
    let finished = 0;
    const read = async (path: string) => {
      const asset = await this.read(path, type);
      progress?.(++finished, paths.length);
      return asset;
    };
    void answer(Promise.all(paths.map(read)), done);
  }

  /** The bundle's scenes, for one, are those of `SceneAsset`. */
  pathsOf(type: Constructor<unknown>, folder = ''): string[] {
    const paths = this.index.matching(classNameOf(type), /^/);
    return folder ? paths.filter((path) => path.startsWith(`${folder}/`)) : [...paths];
  }

  private idOf(path: string, type: Constructor<unknown>): string | undefined {
    const index = this.index.named(path, classNameOf(type));
    return index === undefined ? undefined : this.index.idAt(index);
  }

  // ── For those who read assets ──────────────────────────────────────────────────────────────────────────────────

  async record(index: number): Promise<AssetRecord> {
    const place = this.index.packOf(index);
    const group = place?.pack ?? expandId(this.index.idAt(index)!);
    const url = this.importUrl(group);
    let document = this.documents.get(url);
    if (!document) {
      document = this.downloader.download(url, this.limits);
      this.documents.set(url, document);
      // May be asked for again.
      document.catch(() => this.documents.delete(url));
    }
    const code = `HOSTED_IMPORT: ${this.name}/${group}`;
    return readImport(await document, place?.position, { format: code, instances: code });
  }

  importFile(index: number): Promise<unknown> {
    return this.downloader.download(this.importUrl(expandId(this.index.idAt(index)!)), this.limits);
  }

  hasNativeFile(index: number): boolean {
    return this.index.config.suffixes?.native[index] !== undefined;
  }

  nativeFile(index: number): Promise<unknown> {
    return this.downloader.download(this.nativeUrl(index), this.limits);
  }

  /** The same as it is stored, whatever it holds. */
  nativeBytes(index: number): Promise<ArrayBuffer> {
    return assets.source.bytes(this.nativeUrl(index));
  }

  /** Where an asset lies in any of the open bundles, by its id. */
  find(id: string): AssetPlace | undefined {
    return this.store.find(id);
  }

  nativeUrl(index: number): string {
    const suffix = this.index.config.suffixes?.native[index];
    if (suffix === undefined) throw new FileError('FILE_ABSENT', `${this.name}/${this.index.pathAt(index)}`);
    return this.url('native', expandId(this.index.idAt(index)!), suffix);
  }

  private importUrl(group: string): string {
    return this.url('import', group, this.index.config.suffixes?.import[group] ?? '.json');
  }

  private url(kind: 'import' | 'native', id: string, suffix: string): string {
    return `${this.folder}${kind}/${id.slice(0, 2)}/${id}${suffix}`;
  }
}
