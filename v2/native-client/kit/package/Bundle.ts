import { BundleIndex, expandId, filesByAsset, type BundleConfig } from '../../../src/packages';
import type { PackPlace } from '../../../src/packages/bundle-config';

export type FileKind = 'import' | 'native';

const JSON_FILE = /\.json$/;
const LOSSLESS_OR_SMALL = /\.(?:png|webp)$/i;

export interface RecordPlace {
  readonly file: string;
  /** The id of the asset or of its pack. */
  readonly group: string;
  /** In the pack. */
  readonly position?: number;
}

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

  /**
   * The asset's file; nothing where the bundle has none. A picture may lie there as a png and as a smaller copy. Of others
   * the first one counts, unless `ambiguous` refuses them.
   */
  file(kind: FileKind, id: string, extension: RegExp, ambiguous?: () => never): string | undefined {
    const found = this.filesOf(kind, id, extension);
    if (found.length <= 1) return found[0];
    const originals = found.filter((file) => /\.png$/i.test(file));
    const areCopies = kind === 'native' && found.every((file) => LOSSLESS_OR_SMALL.test(file));
    return areCopies && originals.length === 1 ? originals[0] : (ambiguous?.() ?? found[0]);
  }

  /**
   * Where an asset's record lies: in a file of its own, else in the first pack whose file is there. Bundles also list assets
   * whose records only another bundle has.
   */
  record(index: number, ambiguous?: () => never): RecordPlace | undefined {
    const places = [{ group: this.index.idAt(index)! }, ...this.index.packsOf(index).map(toPlace)];
    for (const place of places) {
      const [file, ...others] = this.filesOf('import', place.group, JSON_FILE);
      if (others.length > 0) ambiguous?.();
      if (file) return { ...place, file };
    }
    return undefined;
  }
}

const toPlace = ({ pack, position }: PackPlace) => ({ group: pack, position });
