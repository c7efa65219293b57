import type { BundleConfig } from '../bundle-config';
import { compressId, expandId, grouped } from '../ids';
import { writeClip } from './clip';
import { hashOf } from './hash';
import { writeImport, writePack, type AssetDraft } from './import-document';
import { clipOf, type Motion } from './motions';
import { AssetLink, AssetObject, type Data, type FieldValue } from './values';

export type FileContent = string | Uint8Array;

export interface FrameOptions {
  /** Where the picture lies in the image, in pixels. */
  readonly rect: { readonly x: number; readonly y: number; readonly width: number; readonly height: number };
  /** The image holds it a quarter turn clockwise, in height × width pixels. `rect` has its upright size. */
  readonly rotated?: boolean;
  /** Its size before clear borders were cut off, and how far its middle has moved from that one's, y upwards. */
  readonly originalSize?: { readonly width: number; readonly height: number };
  readonly offset?: { readonly x: number; readonly y: number };
  /** Borders that keep their width: left, top, right, bottom. */
  readonly capInsets?: readonly [number, number, number, number];
  readonly id?: string;
}

export interface Glyph {
  readonly rect: { readonly x: number; readonly y: number; readonly width: number; readonly height: number };
  readonly xOffset: number;
  readonly yOffset: number;
  readonly xAdvance: number;
}

export interface FontOptions {
  readonly fontSize: number;
  readonly lineHeight: number;
  /** By character. Places in the font's picture, before clear borders were cut off. */
  readonly glyphs: Readonly<Record<string, Glyph>>;
}

interface NativeFile {
  /** What follows the id in the file's name, such as ".png". */
  readonly suffix: string;
  /** Left out where the package lists a file that it doesn't have. */
  readonly bytes?: FileContent;
  readonly id?: string;
}

export interface AssetExtras {
  readonly links?: AssetDraft['links'];
  readonly native?: NativeFile;
  readonly id?: string;
}

interface Entry {
  readonly id: string;
  readonly path: string;
  readonly type: string;
  /** A scene is large and read alone; all other records share one file. */
  readonly record?: AssetDraft;
  readonly clip?: FileContent;
  readonly native?: NativeFile;
}

/** Names that readers go by. All follow from the content where none is given. */
export interface BundleNames {
  /** What stands in the configuration's name. */
  readonly config?: string;
  /** The id of the file that holds all records. Scenes then lie in it too. */
  readonly pack?: string;
}

const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1);

/**
 * Gathers the assets of one bundle and writes its files. Each asset gives the link by which others name it. Ids follow from
 * the path; an asset that games ask for by an id takes that one, short or full.
 */
export class BundleWriter {
  private readonly entries = new Map<string, Entry>();

  constructor(
    readonly name: string,
    private readonly names: BundleNames = {},
  ) {}

  /** A png, jpg or webp file. */
  image(path: string, bytes: Uint8Array, extension = 'png'): AssetLink {
    return this.native(path, 'cc.ImageAsset', { suffix: `.${extension}`, bytes });
  }

  frame(path: string, image: AssetLink, options: FrameOptions): AssetLink {
    const { rect, rotated = false, offset = { x: 0, y: 0 }, capInsets = [0, 0, 0, 0], id } = options;
    const { width, height } = options.originalSize ?? rect;
    const name = nameOf(path);
    const head = { name, rect, offset, originalSize: { width, height }, rotated, capInsets };
    const texture = new AssetLink(`${image.id}@6c48a`);
    return this.add({ path, type: 'cc.SpriteFrame', id, record: { head: head as Data, links: { texture } } });
  }

  /** Frames that the game finds by their names. */
  atlas(path: string, frames: Readonly<Record<string, AssetLink>>, id?: string): AssetLink {
    const fields = { names: Object.keys(frames), spriteFrames: Object.values(frames) };
    return this.asset(path, 'cc.SpriteAtlas', fields, { id });
  }

  font(path: string, frame: AssetLink, { fontSize, lineHeight, glyphs }: FontOptions, id?: string): AssetLink {
    const fontDefDictionary = Object.fromEntries(
      Object.entries(glyphs).map(([character, glyph]) => [character.charCodeAt(0), glyph]),
    );
    const fntConfig = { fontSize, commonHeight: lineHeight, fontDefDictionary } as unknown as Data;
    return this.asset(path, 'cc.BitmapFont', { fntConfig, spriteFrame: frame }, { id });
  }

  clip(path: string, motion: Motion, id?: string): AssetLink {
    return this.clipFile(path, writeClip(clipOf(nameOf(path), motion)), id);
  }

  /** A clip that is written already. */
  clipFile(path: string, clip: Uint8Array, id?: string): AssetLink {
    return this.add({ path, type: 'cc.AnimationClip', clip, id });
  }

  prefab(path: string, root: AssetObject, id?: string): AssetLink {
    return this.asset(path, 'cc.Prefab', { data: root }, { id });
  }

  scene(path: string, nodes: readonly AssetObject[]): AssetLink {
    const name = nameOf(path);
    const scene = new AssetObject('cc.Scene', { _name: name, _children: nodes });
    return this.asset(path, 'cc.SceneAsset', { scene });
  }

  /** An mp3, ogg or wav file. */
  sound(path: string, bytes: Uint8Array, extension: string): AssetLink {
    return this.native(path, 'cc.AudioClip', { suffix: `.${extension}`, bytes });
  }

  json(path: string, data: unknown): AssetLink {
    return this.native(path, 'cc.JsonAsset', { suffix: '.json', bytes: JSON.stringify(data) });
  }

  /** Any asset that is a file and nothing else. */
  native(path: string, type: string, native: NativeFile): AssetLink {
    return this.add({ path, type, native, id: native.id });
  }

  /** Any asset that is a record, and what it needs besides: other assets by name, or a file of its own. */
  asset(path: string, type: string, fields: Record<string, FieldValue>, more: AssetExtras = {}): AssetLink {
    const { links, ...rest } = more;
    const head = new AssetObject(type, { _name: nameOf(path), ...fields });
    return this.add({ path, type, record: { head, links }, ...rest });
  }

  /** An asset whose record is plain data. */
  data(path: string, type: string, data: Data, { links, ...rest }: AssetExtras = {}): AssetLink {
    return this.add({ path, type, record: { head: data, links }, ...rest });
  }

  private add(entry: Omit<Entry, 'id'> & { id?: string }): AssetLink {
    const id = entry.id ? expandId(entry.id) : grouped(hashOf(`${this.name}/${entry.path}:${entry.type}`));
    if (this.entries.has(id)) throw new Error(`PACKAGE_PATH_TAKEN: ${entry.path}`);
    this.entries.set(id, { ...entry, id });
    return new AssetLink(id);
  }

  /** The bundle's files by their paths within its folder, the configuration first. */
  files(): Map<string, FileContent> {
    const files = new Map<string, FileContent>();
    const config = this.config(files);
    const text = JSON.stringify(config);
    return new Map([[`config.${this.names.config ?? hashOf(text).slice(0, 5)}.json`, text], ...files]);
  }

  private config(files: Map<string, FileContent>): BundleConfig {
    const entries = [...this.entries.values()];
    const types = [...new Set(entries.map(({ type }) => type))];
    const suffixes = { import: {} as Record<string, string>, native: {} as Record<string, string> };
    const packed: number[] = [];
    const put = (kind: keyof typeof suffixes, id: string, suffix: string, content: FileContent) =>
      files.set(`${kind}/${id.slice(0, 2)}/${id}${suffix}`, content);

    for (const [index, { id, type, record, clip, native }] of entries.entries()) {
      if (record && type === 'cc.SceneAsset' && !this.names.pack)
        put('import', id, '.json', JSON.stringify(writeImport(record)));
      else if (record) packed.push(index);
      if (clip) put('import', id, (suffixes.import[id] = '.cconb'), clip);
      if (native) suffixes.native[index] = native.suffix;
      if (native?.bytes !== undefined) put('native', id, native.suffix, native.bytes);
    }
    const pack = this.names.pack ?? hashOf(`${this.name} pack`).slice(0, 9);
    const records = packed.map((index) => entries[index]!.record!);
    if (packed.length) {
      const text = JSON.stringify(writePack(records));
      if (this.names.pack) suffixes.import[pack] = `.${hashOf(text).slice(0, 5)}.json`;
      put('import', pack, suffixes.import[pack] ?? '.json', text);
    }
    return {
      name: this.name,
      importBase: 'import',
      nativeBase: 'native',
      uuids: entries.map(({ id }) => compressId(id)),
      paths: Object.fromEntries(entries.map(({ path, type }, index) => [index, [path, types.indexOf(type)]])),
      types,
      packs: packed.length ? { [pack]: packed } : {},
      suffixes,
    };
  }
}
