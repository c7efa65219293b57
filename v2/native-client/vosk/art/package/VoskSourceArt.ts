import { Assets, assets, type Texture } from '../../../../../engine/index';
import { expandId, ownerId, readBundleConfig, readImport } from '../../../../src/packages';
import {
  IMAGE_FILE,
  type AssetDocument,
  type OriginalAssetRef,
  type OriginalAssetSource,
} from '../../../../src/packages/model/asset-source';
import { fail } from '../../../../src/primitives';
import { readClipArt, type VoskClip } from '../../../kit/picture/clip-art';
import { readFrameArt, type VoskFrameArt } from '../../../kit/picture/frame-art';
import { bundleConfigs, folderOf } from './game-bundles';
import { voskPackages } from '../../../kit/package/packages';
import { readOnce } from '../../../kit/package/read-once';
import { SourceBundle, type FileKind } from './SourceBundle';

const CONTAINER = /\.cconb$/;
const SOUND = /\.(?:mp3|ogg|wav)$/i;

type Cache<Value> = Map<string, Promise<Value>>;

/**
 * Reads a first-family game's package. Paths are looked up in the game's own bundle, ids in all bundles. Whatever is read
 * is kept and shared as long as the reader lives.
 */
export class VoskSourceArt implements OriginalAssetSource {
  /** Pictures go with the reader: another game's art takes their place. */
  private readonly pictures = new Assets();
  private readonly documents: Cache<unknown> = new Map();
  private readonly records: Cache<AssetDocument> = new Map();
  private readonly frames: Cache<VoskFrameArt> = new Map();
  private readonly clips: Cache<VoskClip> = new Map();

  constructor(
    readonly sourceId: number,
    /** The game's own one first. */
    private readonly bundles: readonly [SourceBundle, ...SourceBundle[]],
  ) {
    this.pictures.source = { bytes: (url) => assets.source.bytes(url) };
  }

  static async open(sourceId: number): Promise<VoskSourceArt> {
    const files = await voskPackages().files(sourceId);
    const bundles = bundleConfigs(sourceId, files).map(async (path) => {
      const config = readBundleConfig(parseJson(await voskPackages().text(sourceId, path)));
      return new SourceBundle(folderOf(path), config, files);
    });
    return new VoskSourceArt(sourceId, (await Promise.all(bundles)) as [SourceBundle]);
  }

  // ── By path ────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Whether the game's own bundle names such an asset. */
  has(path: string, type: string): boolean {
    return this.bundles[0].index.named(path, type) !== undefined;
  }

  /** Paths of that type, in the order of their assets. */
  matching(type: string, pattern: RegExp): string[] {
    return this.bundles[0].index.matching(type, pattern);
  }

  async image(path: string): Promise<Texture> {
    return this.texture(this.nativeFile(this.own(path, 'cc.ImageAsset', 'VOSK_NATIVE_IMAGE'), IMAGE_FILE));
  }

  async frame(path: string): Promise<VoskFrameArt> {
    return this.frameUuid(this.own(path, 'cc.SpriteFrame', 'VOSK_NATIVE_FRAME'));
  }

  async clip(path: string): Promise<VoskClip> {
    return this.clipUuid(this.own(path, 'cc.AnimationClip', 'VOSK_NATIVE_CLIP'));
  }

  async prefab(path: string, isScene = false): Promise<AssetDocument> {
    const [{ name }] = this.bundles;
    return this.read(this.namedAsset({ bundle: name, path }, isScene ? 'cc.SceneAsset' : 'cc.Prefab'), name);
  }

  /** The address of a sound. Games do without those that can't be found. */
  audio(path: string, bundle = this.bundles[0].name): string | undefined {
    try {
      const id = this.find({ bundle, path }, 'cc.AudioClip');
      const file = id && this.file('native', id, SOUND);
      return file && voskPackages().url(this.sourceId, file);
    } catch {
      return undefined;
    }
  }

  private own(path: string, type: string, code: string): string {
    return this.find({ bundle: this.bundles[0].name, path }, type) ?? fail(`${code}: ${path}`);
  }

  namedAsset(ref: OriginalAssetRef, type: string): string {
    return this.find(ref, type) ?? fail(`VOSK_NATIVE_MODEL_NAME: ${ref.path}`);
  }

  private find({ bundle, path }: OriginalAssetRef, type: string): string | undefined {
    const index = this.bundles.find(({ name }) => name === bundle)?.index;
    return index?.idAt(index.named(path, type) ?? -1);
  }

  // ── By id ──────────────────────────────────────────────────────────────────────────────────────────────────────

  read(id: string, preferred?: string): Promise<AssetDocument> {
    return readOnce(this.records, `${preferred ?? ''}:${expandId(id)}`, async () => {
      const held = this.holder(id, preferred) ?? fail(`VOSK_NATIVE_MODEL_ASSET: ${expandId(id)}`);
      return this.record(id, held);
    });
  }

  frameUuid(id: string): Promise<VoskFrameArt> {
    return readOnce(this.frames, expandId(id), async () => {
      const held = this.holder(id) ?? fail(`VOSK_NATIVE_SPRITE_UUID: ${id}`);
      const record = await this.record(id, held);
      const name = held.bundle.index.pathAt(held.index) ?? id;
      const atlas = (image: string) => this.texture(this.nativeFile(ownerId(image), IMAGE_FILE, held.bundle.name));
      return readFrameArt(this.sourceId, record, name, atlas);
    });
  }

  clipUuid(id: string): Promise<VoskClip> {
    return readOnce(this.clips, expandId(id), async () => {
      const path = this.file('import', id, /\.(?:cconb|json)$/) ?? this.missing(id);
      const content = CONTAINER.test(path) ? await this.binary(path) : await this.data(path);
      return readClipArt(content, (frame) => this.frameUuid(frame));
    });
  }

  hasAsset(id: string, type: string): boolean {
    return this.bundles.some(({ index }) => index.typeAt(index.indexOf(id) ?? -1) === type);
  }

  assetName(id: string): string | undefined {
    for (const { index } of this.bundles) {
      const path = index.pathAt(index.indexOf(id) ?? -1);
      if (path !== undefined) return path;
    }
    return undefined;
  }

  nativeFile(id: string, extension: RegExp, preferred?: string): string {
    return this.file('native', id, extension, preferred) ?? this.missing(id);
  }

  animationFile(id: string, preferred?: string): string | undefined {
    return this.file('import', id, CONTAINER, preferred);
  }

  private missing(id: string): never {
    return fail(`VOSK_NATIVE_ASSET_FILE: ${this.bundles[0].name}/${expandId(id)}`);
  }

  private file(kind: FileKind, id: string, extension: RegExp, preferred?: string): string | undefined {
    for (const bundle of this.searched(preferred)) {
      const found = bundle.file(kind, id, extension);
      if (found) return found;
    }
    return undefined;
  }

  private searched(preferred?: string): readonly SourceBundle[] {
    if (preferred === undefined) return this.bundles;
    return this.bundles.toSorted((one, other) => Number(other.name === preferred) - Number(one.name === preferred));
  }

  /** The bundle that has an asset's record, and the asset's place there. */
  private holder(id: string, preferred?: string): Held | undefined {
    for (const bundle of this.searched(preferred)) {
      const index = bundle.index.indexOf(id);
      const file = index === undefined ? undefined : bundle.recordFile(index);
      if (index !== undefined && file) return { bundle, index, file };
    }
    return undefined;
  }

  private async record(id: string, { bundle, index, file }: Held): Promise<AssetDocument> {
    const place = bundle.index.packOf(index);
    const where = [bundle.name, place ? `${place.pack}:${place.position}` : bundle.index.idAt(index)].join('/');
    return Object.assign(readImport(await this.data(file), place?.position, where), { id: expandId(id) });
  }

  // ── Files ──────────────────────────────────────────────────────────────────────────────────────────────────────

  data(path: string): Promise<unknown> {
    return readOnce(this.documents, path, async () => parseJson(await voskPackages().text(this.sourceId, path)));
  }

  async binary(path: string): Promise<Uint8Array> {
    return new Uint8Array(await assets.source.bytes(voskPackages().url(this.sourceId, path)));
  }

  async texture(path: string): Promise<Texture> {
    const url = voskPackages().url(this.sourceId, path);
    await this.pictures.load([{ url, kind: 'image' }]);
    return this.pictures.texture(url) ?? fail(`VOSK_NATIVE_TEXTURE_LOAD: ${path}`);
  }
}

interface Held {
  readonly bundle: SourceBundle;
  readonly index: number;
  /** With the record. */
  readonly file: string;
}

const parseJson = (text: string): unknown => JSON.parse(text);
