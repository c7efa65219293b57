import { failAs } from '../../../../files/file-fate';
import { freeSurfaceTexture, surfaceTexture, type Texture } from '../../../../engine/index';
import { CORVO_ASSETS, CORVO_BUNDLES, type CorvoAssetName } from '../../../src/mirror-corvo/art';
import { CORVO_SOURCE_ID } from '../../../src/mirror-corvo/geometry';
import { expandId, ownerId, readBundleConfig, readImport, type AssetRecord } from '../../../src/packages';
import { fieldsOf, isFinite, list } from '../../../src/packages/model/records';
import { fail, requireValue } from '../../../src/primitives';
import { Bundle, type RecordPlace } from '../../kit/package/Bundle';
import { PackageFiles } from '../../kit/package/PackageFiles';
import { openPackage } from '../../kit/package/packages';
import { readOnce } from '../../kit/package/read-once';
import { readFrameArt, type FrameArt } from '../../kit/picture/frame-art';
import type { PictureFont } from '../../kit/picture/picture-font';

const FILES = {
  image: /\.(?:png|jpe?g|webp)$/,
  sound: /\.(?:mp3|ogg|wav)$/,
  bin: /\.bin$/,
} as const;

/** Of all amounts, whatever their fonts say of themselves. */
const LINE = 18;

type NativeKind = keyof typeof FILES;

/** What an asset's record says. Most of this game's are lists that are read by position. */
export interface CorvoAssetRecord {
  readonly uuid: string;
  readonly value: unknown;
  /** Ids in full. */
  readonly dependencies: readonly string[];
  /** By name, where the record says which names its values have. */
  readonly fields: Readonly<Record<string, unknown>>;
}

/** Reads the package of game 21008: one index over its three bundles. Whatever is read is kept until another game is opened. */
export class CorvoSourceAssets {
  private readonly records = new Map<string, Promise<CorvoAssetRecord>>();
  private readonly frames = new Map<string, Promise<FrameArt>>();
  private readonly buffers = new Map<string, Promise<Uint8Array>>();
  private readonly straight = new Set<Texture>();

  private constructor(
    readonly files: PackageFiles,
    private readonly bundles: readonly Bundle[],
  ) {}

  static open(): Promise<CorvoSourceAssets> {
    return openPackage(CORVO_SOURCE_ID, async () => CorvoSourceAssets.read(await PackageFiles.open(CORVO_SOURCE_ID)));
  }

  static async read(files: PackageFiles): Promise<CorvoSourceAssets> {
    const bundles = Object.keys(CORVO_BUNDLES).map(async (name) => {
      const folder = `${CORVO_ASSETS}${name}/`;
      const isConfig = (path: string) =>
        path.startsWith(folder) && /^config\.[0-9a-f]{5}\.json$/.test(path.slice(folder.length));
      const [config, ...others] = files.paths.filter(isConfig);
      if (!config || others.length > 0) return fail('CORVO_NATIVE_ASSET_CONFIG');
      return new Bundle(folder, readBundleConfig(await files.json(config), 'CORVO_NATIVE_ASSET_CONFIG'), files.paths);
    });
    return new CorvoSourceAssets(files, await Promise.all(bundles));
  }

  /** Frees the pictures. */
  dispose(): void {
    this.files.dispose();
    for (const texture of this.straight) freeSurfaceTexture(texture);
  }

  /** The ids of all assets with that path and type. */
  find(path: string, type: string): string[] {
    return this.bundles.flatMap(({ index }) => index.allNamed(path, type).map((at) => expandId(index.idAt(at)!)));
  }

  resolve(path: string, type: string): string {
    const [found, ...others] = this.find(path, type);
    return found && others.length === 0 ? found : fail(`CORVO_NATIVE_ASSET_NAME: ${path}`);
  }

  /** The asset that a table of names means. A prefab stands for the one skeleton in it. */
  async idOf(name: CorvoAssetName, type: string): Promise<string> {
    if ('id' in name) return name.id;
    if ('path' in name) return this.resolve(name.path, type);
    const { dependencies } = await this.original(this.resolve(name.prefab, 'cc.Prefab'));
    const isWanted = (id: string) => this.type(id) === type && this.hasNative(id, 'bin');
    const [found, ...others] = new Set(dependencies.filter(isWanted));
    return found && others.length === 0 ? found : fail(`CORVO_NATIVE_PREFAB_SPINE: ${name.prefab}`);
  }

  type(id: string): string | undefined {
    for (const { index } of this.bundles) {
      const type = index.typeAt(index.indexOf(id) ?? -1);
      if (type !== undefined) return type;
    }
    return undefined;
  }

  /** Path of an asset's own file; a picture's png where there are smaller copies. */
  native(id: string, kind: NativeKind): string {
    return this.findNative(id, kind) ?? fail(`CORVO_NATIVE_FILE_MISSING: ${id}`);
  }

  hasNative(id: string, kind: NativeKind): boolean {
    return this.findNative(id, kind) !== undefined;
  }

  private findNative(id: string, kind: NativeKind): string | undefined {
    const filesOf = (asset: string) => this.bundles.flatMap((bundle) => bundle.filesOf('native', asset, FILES[kind]));
    // Parts of a model have files of their own; a part of an image is shown by the image's.
    const own = filesOf(id);
    const found = own.length > 0 ? own : filesOf(ownerId(id));
    return found.find((path) => path.endsWith('.png')) ?? found[0];
  }

  original(id: string): Promise<CorvoAssetRecord> {
    const uuid = expandId(id);
    return readOnce(this.records, uuid, async () => {
      const record = await this.record(uuid);
      return {
        uuid,
        value: record.instances[0],
        dependencies: record.dependencies.map((each) => expandId(each.uuid)),
        fields: record.fields(0)?.data ?? {},
      };
    });
  }

  /** A later bundle's word about where a record lies holds. */
  private async record(uuid: string): Promise<AssetRecord> {
    for (const bundle of this.bundles.slice().reverse()) {
      const at = bundle.index.indexOf(uuid);
      const place =
        at === undefined ? unlisted(bundle, uuid) : bundle.record(at, () => fail('CORVO_NATIVE_ASSET_DUPLICATE'));
      if (!place) continue;
      const codes = {
        format: `CORVO_NATIVE_IMPORT_FORMAT: ${uuid}`,
        instances: `CORVO_NATIVE_IMPORT_RECORD: ${uuid}`,
        isPlain: true,
      };
      return readImport(await this.files.json(place.file), place.position, codes);
    }
    return fail(`CORVO_NATIVE_IMPORT: ${uuid}`);
  }

  /** The table in a JSON asset. */
  async table(path: string, code: string): Promise<Readonly<Record<string, unknown>>> {
    const { value } = await this.original(this.resolve(path, 'cc.JsonAsset'));
    const table = list(value)[2];
    return table !== null && typeof table === 'object' ? (table as Record<string, unknown>) : fail(code);
  }

  async frame(name: CorvoAssetName): Promise<FrameArt> {
    const id = await this.idOf(name, 'cc.SpriteFrame');
    return readOnce(this.frames, expandId(id), () => this.readFrame(id));
  }

  private async readFrame(id: string): Promise<FrameArt> {
    const { value, dependencies } = await this.original(id);
    const { rect, offset, originalSize, rotated } = (value ?? {}) as Record<string, unknown>;
    const isFrame = areNumbers(rect, 4) && areNumbers(offset, 2) && areNumbers(originalSize, 2);
    if (!isFrame || dependencies.length !== 1) return fail(`CORVO_NATIVE_SPRITE: ${id}`);
    const [x, y, width, height] = rect;
    const frame = {
      rect: { x, y, width, height },
      offset: { x: offset[0], y: offset[1] },
      originalSize: { width: originalSize[0], height: originalSize[1] },
      rotated: rotated === true || rotated === 1,
    };
    const record = { instances: [frame], dependencies: [{ uuid: dependencies[0]!, field: 'texture' }] };
    const load = (image: string) => this.image(image);
    return readFrameArt(record as unknown as AssetRecord, id, load, 'CORVO_NATIVE', { loose: true });
  }

  async font(name: CorvoAssetName): Promise<PictureFont> {
    const { value, dependencies } = await this.original(await this.idOf(name, 'cc.BitmapFont'));
    const { fontDefDictionary: glyphs } = fieldsOf(list(value)[3]);
    if (!glyphs || dependencies.length !== 1) return fail('CORVO_NATIVE_HUD_FONT');
    const frame = await this.frame({ id: dependencies[0]! });
    return { glyphs: glyphs as PictureFont['glyphs'], size: LINE, lineHeight: LINE, frame };
  }

  /** An asset's whole picture. */
  async image(id: string): Promise<Texture> {
    return this.texture(this.native(id, 'image'));
  }

  texture(path: string): Promise<Texture> {
    return failAs(`CORVO_NATIVE_TEXTURE: ${path}`, this.files.texture(path));
  }

  /** A picture whose colours aren't multiplied by their alpha: some particles mix them otherwise. */
  async straightImage(id: string): Promise<Texture> {
    const texture = await surfaceTexture(new Uint8Array(await this.files.bytes(this.native(id, 'image'))), {
      premultiplied: false,
    });
    this.straight.add(texture);
    return texture;
  }

  /** The first picture that a record needs. */
  imageOf({ dependencies }: CorvoAssetRecord): string | undefined {
    return dependencies.find((id) => this.hasNative(id, 'image'));
  }

  /** The bytes of an asset's file of numbers. */
  bytes(id: string): Promise<Uint8Array> {
    const path = this.native(id, 'bin');
    return readOnce(this.buffers, path, async () => {
      const bytes = await this.files.bytes(path);
      requireValue(bytes.length > 0, `CORVO_NATIVE_BINARY: ${path}`);
      return bytes;
    });
  }

  /** Address of a sound. The game does without those that its package lacks. */
  sound(path: string): string | undefined {
    const [id] = this.find(path, 'cc.AudioClip');
    if (id && this.hasNative(id, 'sound')) return this.files.url(this.native(id, 'sound'));
    console.warn('[tidewyn] CORVO sound unavailable', path);
    return undefined;
  }
}

/** What only other records name may stand in no list: it is known by its file. */
function unlisted(bundle: Bundle, uuid: string): Pick<RecordPlace, 'file' | 'position'> | undefined {
  const [file] = bundle.filesOf('import', uuid, /\.json$/);
  return file === undefined ? undefined : { file };
}

const areNumbers = (value: unknown, count: number): value is readonly number[] =>
  Array.isArray(value) && value.length === count && value.every(isFinite);
