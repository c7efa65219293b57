import { BundleIndex, expandId, filesByAsset, type BundleConfig } from '../../../src/packages';

export type FileKind = 'import' | 'native';

const JSON_FILE = /\.json$/;
const LOSSLESS_OR_SMALL = /\.(?:png|webp)$/i;

/** What one bundle of a package lists, and which files it has. */
export class Bundle {
  readonly index: BundleIndex;
  private readonly files: ReadonlyMap<string, readonly string[]>;

  constructor(
    /** Ends in "/". */
    folder: string,
    config: BundleConfig,
    packageFiles: readonly string[],
  ) {
    this.index = new BundleIndex(config);
    this.files = filesByAsset(folder, packageFiles);
  }

  get name(): string {
    return this.index.config.name;
  }

  /** The files of an asset or a pack. */
  filesOf(kind: FileKind, id: string, extension: RegExp): readonly string[] {
    const known = this.files.get(`${kind}:${expandId(id)}`) ?? [];
    return known.filter((file) => extension.test(file));
  }

  /** The one file; nothing where the bundle has none. A picture may lie there as a png and as a smaller copy. */
  file(kind: FileKind, id: string, extension: RegExp, ambiguous: () => never): string | undefined {
    const found = this.filesOf(kind, id, extension);
    if (found.length <= 1) return found[0];
    const originals = found.filter((file) => /\.png$/i.test(file));
    const areCopies = kind === 'native' && found.every((file) => LOSSLESS_OR_SMALL.test(file));
    return areCopies && originals.length === 1 ? originals[0] : ambiguous();
  }

  /** The file with an asset's record. Bundles also list assets whose records only another bundle has. */
  recordFile(index: number, ambiguous: () => never): string | undefined {
    const group = this.index.packOf(index)?.pack ?? this.index.idAt(index)!;
    const found = this.filesOf('import', group, JSON_FILE);
    return found.length > 1 ? ambiguous() : found[0];
  }
}
