/*
 * Opens a bundle folder on disk and answers questions about its assets. A type and a name lead to
 * an id, the id to a file, and the file to a record, from which a frame can be read. The
 * constructor reads the config and lists the folder once, so files added later are not found.
 * Parsed import files are kept by their path for the life of the object.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import {
  BundleIndex,
  filesByAsset,
  ownerId,
  expandId,
  readBundleConfig,
  readClip,
  readImport,
  type AssetRecord,
  type Clip,
} from '../../../v2/src/packages';

export interface Frame {
  readonly image: string;
  readonly rect: { readonly x: number; readonly y: number; readonly width: number; readonly height: number };
  readonly offset: { readonly x: number; readonly y: number };
  readonly originalSize: { readonly width: number; readonly height: number };
}

/** A written bundle as its readers find it. */
export class OpenedBundle {
  readonly index: BundleIndex;
  private readonly files: Map<string, string[]>;
  private readonly documents = new Map<string, unknown>();

  constructor(readonly folder: string) {
    // Accepts the plain name as well as one with a hexadecimal part, such as config.1a2b.json.
    const config = readdirSync(folder).find((file) => /^config\.(?:[\da-f]+\.)?json$/.test(file));
    this.index = new BundleIndex(readBundleConfig(JSON.parse(readFileSync(path.join(folder, config!), 'utf8'))));
    const all = readdirSync(folder, { recursive: true, encoding: 'utf8' });
    // Backslashes become slashes, so that paths listed on Windows have the same form as elsewhere.
    this.files = filesByAsset(
      '',
      all.map((file) => file.replaceAll('\\', '/')),
    );
  }

  id(type: string, name: string): string {
    const index = this.index.named(name, type);
    if (index === undefined) throw new Error(`${type} ${name} is missing.`);
    return expandId(this.index.idAt(index)!);
  }

  /** The asset's file, native or import. */
  file(kind: 'native' | 'import', id: string): string {
    // Only the first file under the key counts. One that was listed at the start but has since
    // gone from the disk is reported just like one that never existed.
    const [found] = this.files.get(`${kind}:${expandId(ownerId(id))}`) ?? [];
    if (!found || !existsSync(path.join(this.folder, found))) throw new Error(`${kind} ${id} has no file.`);
    return path.join(this.folder, found);
  }

  /**
   * An asset in a pack is read from the pack's file, and its position there picks it out. One
   * outside a pack has its own file and no position. Either way the record is built anew on each
   * call; only the parsed JSON is shared.
   */
  record(id: string): AssetRecord {
    const index = this.index.indexOf(id);
    if (index === undefined) throw new Error(`${id} is missing.`);
    const place = this.index.packOf(index);
    const file = this.file('import', place?.pack ?? id);
    if (!this.documents.has(file)) this.documents.set(file, JSON.parse(readFileSync(file, 'utf8')));
    return readImport(this.documents.get(file), place?.position);
  }

  /**
   * The first instance holds the measures and the first dependency names the image, whose native
   * file completes the frame.
   */
  frame(id: string): Frame {
    const { instances, dependencies } = this.record(id);
    const frame = instances[0] as Omit<Frame, 'image'>;
    return { ...frame, image: this.file('native', dependencies[0]!.uuid) };
  }

  /**
   * Reads the raw bytes without asking for a pack, so a clip must have an import file of its own.
   */
  clip(id: string): Clip {
    return readClip(readFileSync(this.file('import', id)));
  }

  paths(type: string): string[] {
    // The pattern matches at the start of any text, so no path of the type is left out.
    return this.index.matching(type, /^/);
  }
}
