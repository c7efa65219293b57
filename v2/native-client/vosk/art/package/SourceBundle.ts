import { BundleIndex, expandId, filesByAsset, type BundleConfig } from '../../../../src/packages';
import { fail } from '../../../../src/primitives';

export type FileKind = 'import' | 'native';

const JSON_FILE = /\.json$/;
const LOSSLESS_OR_SMALL = /\.(?:png|webp)$/i;

/** What one bundle of a package lists, and which files it has. */
export class SourceBundle {
  readonly index: BundleIndex;
  private readonly files: ReadonlyMap<string, readonly string[]>;

  constructor(folder: string, config: BundleConfig, packageFiles: readonly string[]) {
    this.index = new BundleIndex(config);
    this.files = filesByAsset(folder, packageFiles);
  }

  get name(): string {
    return this.index.config.name;
  }

  ownFiles(kind: FileKind, id: string, extension: RegExp): readonly string[] {
    const known = this.files.get(`${kind}:${expandId(id)}`) ?? [];
    return known.filter((file) => extension.test(file));
  }

  /** The one file; nothing where the bundle has none. A picture may lie there as a png and as a smaller copy. */
  file(kind: FileKind, id: string, extension: RegExp): string | undefined {
    const found = this.ownFiles(kind, id, extension);
    if (found.length <= 1) return found[0];
    const originals = found.filter((file) => /\.png$/i.test(file));
    const areCopies = kind === 'native' && found.every((file) => LOSSLESS_OR_SMALL.test(file));
    return areCopies && originals.length === 1 ? originals[0] : fail(`VOSK_NATIVE_AMBIGUOUS_FILE: ${id}`);
  }

  /** The file with an asset's record. Bundles also list assets whose records only another bundle has. */
  recordFile(index: number): string | undefined {
    const group = this.index.packOf(index)?.pack ?? this.index.idAt(index) ?? fail('VOSK_NATIVE_ASSET_INDEX');
    const found = this.ownFiles('import', group, JSON_FILE);
    return found.length > 1 ? fail('VOSK_NATIVE_AMBIGUOUS_IMPORT') : found[0];
  }
}
