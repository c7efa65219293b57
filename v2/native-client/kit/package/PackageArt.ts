import type { Texture } from '../../../../engine/index';
import { failAs, fateOf } from '../../../../files/file-fate';
import { expandId, isId, ownerId, readBundleConfig, readImport } from '../../../src/packages';
import {
  IMAGE_FILE,
  type AssetDocument,
  type OriginalAssetRef,
  type OriginalAssetSource,
} from '../../../src/packages/model/asset-source';
import { fail } from '../../../src/primitives';
import { readClipArt, type ClipArt } from '../picture/clip-art';
import { readFrameArt, type AtlasRules, type FrameArt } from '../picture/frame-art';
import { Bundle, type FileKind, type RecordPlace } from './Bundle';
import { LearnedAssets } from './LearnedAssets';
import type { PackageFiles } from './PackageFiles';
import { readOnce } from './read-once';

const CONTAINER = /\.cconb$/;
const SOUND = /\.(?:mp3|ogg|wav)$/i;

/** How a family calls what goes wrong. What it is about comes behind, where a code ends in a colon. */
export interface PackageCodes {
  /** Begins the codes of pictures and clips, and all others that have no row here. */
  readonly prefix: string;
  /** A bundle's configuration isn't one. */
  readonly config: string;
  /** No bundle lists the path, the asset, or has its file. */
  readonly path: string;
  readonly asset: string;
  readonly file: string;
  /** There are several files where one is asked for; without these the first one counts. */
  readonly ambiguousFile?: string;
  readonly ambiguousRecord?: string;
  /** The file with an asset's record is of another version, or the record is empty. */
  readonly format: string;
  readonly instances: string;
  /** A font lacks its picture, letters or size. */
  readonly font: string;
  /** An id that can't be one; without this it is looked for all the same. */
  readonly id?: string;
}

export interface PackageRules {
  readonly codes: PackageCodes;
  readonly atlas?: AtlasRules;
}

type Cache<Value> = Map<string, Promise<Value>>;

/**
 * Reads the art in a game's package. Paths are looked up in the game's own bundle, ids in all bundles. Whatever is read is
 * kept and shared until the reader is disposed of.
 */
export class PackageArt implements OriginalAssetSource {
  /** What a screen does without, a line for each piece. */
  readonly gaps: string[] = [];
  private readonly records: Cache<AssetDocument> = new Map();
  private readonly frames: Cache<FrameArt> = new Map();
  private readonly clips: Cache<ClipArt> = new Map();
  private readonly learned = new LearnedAssets(this);

  constructor(
    readonly files: PackageFiles,
    /** The game's own one first. */
    private readonly bundles: readonly [Bundle, ...Bundle[]],
    private readonly rules: PackageRules,
  ) {}

  /** Opens the bundles with these configurations, the game's own first. */
  static async readBundles(files: PackageFiles, configs: readonly string[], code: string) {
    const bundles = configs.map(async (path) => {
      const folder = path.slice(0, path.lastIndexOf('/') + 1);
      return new Bundle(folder, readBundleConfig(await files.json(path), code), files.paths);
    });
    return (await Promise.all(bundles)) as [Bundle];
  }

  get sourceId(): number {
    return this.files.game;
  }

  /**
   * The one rule for what a screen can do without: what the package lacks, or has broken, becomes a line in the gaps. What the
   * line has lost isn't missing: it may come when it is asked for again, so that this fails like all that is read without it.
   */
  async optional<Value>(what: string, reading: Promise<Value>): Promise<Value | undefined> {
    try {
      return await reading;
    } catch (error) {
      if (fateOf(error) === 'FILE_LOST') throw error;
      this.lacks(`${what}: ${error instanceof Error ? error.message : String(error)}`);
      return undefined;
    }
  }

  /** Notes something that the package doesn't have. */
  lacks(what: string): void {
    if (!this.gaps.includes(what)) this.gaps.push(what);
  }

  /** Frees the pictures. What shows them shows nothing from then on. */
  dispose(): void {
    this.files.dispose();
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

  /** Assets of that type whose paths end with a name, in all bundles. */
  endingWith(name: string, type: string): OriginalAssetRef[] {
    return this.bundles.flatMap(({ name: bundle, index }) =>
      index.matching(type, /./).flatMap((path) => (path.split('/').at(-1) === name ? [{ bundle, path }] : [])),
    );
  }

  async image(path: string): Promise<Texture> {
    return this.texture(this.nativeFile(this.own(path, 'cc.ImageAsset', 'IMAGE'), IMAGE_FILE));
  }

  async frame(path: string): Promise<FrameArt> {
    return this.frameUuid(this.own(path, 'cc.SpriteFrame', 'FRAME'));
  }

  async clip(path: string): Promise<ClipArt> {
    return this.clipUuid(this.own(path, 'cc.AnimationClip', 'CLIP'));
  }

  async prefab(path: string, isScene = false): Promise<AssetDocument> {
    const [{ name }] = this.bundles;
    return this.read(this.namedAsset({ bundle: name, path }, isScene ? 'cc.SceneAsset' : 'cc.Prefab'), name);
  }

  /** The address of a sound. Games do without those that their packages lack; one that is there twice is told. */
  audio(path: string, bundle = this.bundles[0].name): string | undefined {
    const id = this.find({ bundle, path }, 'cc.AudioClip');
    return id && this.audioUuid(id, path);
  }

  private own(path: string, type: string, code: string): string {
    return this.find({ bundle: this.bundles[0].name, path }, type) ?? fail(`${this.codes.prefix}_${code}: ${path}`);
  }

  namedAsset(ref: OriginalAssetRef, type: string): string {
    return this.find(ref, type) ?? fail(this.codes.path + ref.path);
  }

  find({ bundle, path }: OriginalAssetRef, type: string): string | undefined {
    const index = this.bundles.find(({ name }) => name === bundle)?.index;
    return index?.idAt(index.named(path, type) ?? -1);
  }

  // ── By id ──────────────────────────────────────────────────────────────────────────────────────────────────────

  read(id: string, preferred?: string): Promise<AssetDocument> {
    return readOnce(this.records, `${preferred ?? ''}:${expandId(id)}`, async () => {
      const held = this.holder(id, preferred) ?? fail(this.codes.asset + expandId(id));
      const document = await this.record(id, held);
      this.learned.learn(document);
      return document;
    });
  }

  /**
   * Reads what a model needs, so that the reader of models can ask what each of it is, and clips by their names. Clips that
   * the bundles list have the names of their paths where `listed` says so.
   */
  prepareMesh(ref: OriginalAssetRef, listed = false): Promise<void> {
    return this.learned.readModel(ref, (id) => listed && this.isListed(id));
  }

  frameUuid(id: string): Promise<FrameArt> {
    return readOnce(this.frames, expandId(id), async () => {
      const { prefix } = this.codes;
      const held = this.holder(id) ?? fail(`${prefix}_SPRITE_UUID: ${id}`);
      const record = await this.record(id, held);
      const name = held.bundle.index.pathAt(held.index) ?? id;
      const atlas = (image: string) => this.texture(this.nativeFile(ownerId(image), IMAGE_FILE, held.bundle.name));
      return readFrameArt(record, name, atlas, prefix, this.rules.atlas);
    });
  }

  /** One picture of many. */
  frameOrGap(id: string): Promise<FrameArt | undefined> {
    return this.optional(`picture ${id}`, this.frameUuid(id));
  }

  /** One clip of many. */
  clipOrGap(id: string): Promise<ClipArt | undefined> {
    return this.optional(`clip ${id}`, this.clipUuid(id));
  }

  clipUuid(id: string): Promise<ClipArt> {
    return readOnce(this.clips, expandId(id), async () => {
      const path = this.file('import', id, /\.(?:cconb|json)$/) ?? this.missing(id);
      const content = CONTAINER.test(path) ? await this.binary(path) : await this.files.json(path);
      return readClipArt(content, (frame) => this.frameUuid(frame), this.codes.prefix);
    });
  }

  /** The address of a sound by its id. `what` names it in the gaps. */
  audioUuid(id: string, what = `sound ${id}`): string | undefined {
    try {
      const file = this.file('native', id, SOUND);
      return file && this.files.url(file);
    } catch (error) {
      this.lacks(`${what}: ${(error as Error).message}`);
      return undefined;
    }
  }

  hasAsset(id: string, type: string): boolean {
    const known = this.learned.classOf(id);
    if (known !== undefined) return known === type;
    return this.bundles.some(({ index }) => index.typeAt(index.indexOf(id) ?? -1) === type);
  }

  private isListed(id: string): boolean {
    return this.bundles.some(({ index }) => index.typeAt(index.indexOf(id) ?? -1) !== undefined);
  }

  assetName(id: string): string | undefined {
    const clip = this.learned.clipName(id);
    if (clip !== undefined) return clip;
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
    return fail(`${this.codes.file}${this.bundles[0].name}/${expandId(id)}`);
  }

  private check(id: string): void {
    if (this.codes.id !== undefined && !isId(id)) fail(this.codes.id);
  }

  private file(kind: FileKind, id: string, extension: RegExp, preferred?: string): string | undefined {
    this.check(id);
    for (const bundle of this.searched(preferred)) {
      const { ambiguousFile } = this.codes;
      const found = bundle.file(kind, id, extension, ambiguousFile ? () => fail(ambiguousFile + id) : undefined);
      if (found) return found;
    }
    return undefined;
  }

  private searched(preferred?: string): readonly Bundle[] {
    if (preferred === undefined) return this.bundles;
    return this.bundles.slice().sort((one, other) => Number(other.name === preferred) - Number(one.name === preferred));
  }

  isHeld(id: string): boolean {
    return this.holder(id) !== undefined;
  }

  /** The bundle that has an asset's record, and the asset's place there. */
  private holder(id: string, preferred?: string): Held | undefined {
    this.check(id);
    for (const bundle of this.searched(preferred)) {
      const index = bundle.index.indexOf(id);
      if (index === undefined) continue;
      const { ambiguousRecord } = this.codes;
      const place = bundle.record(index, ambiguousRecord ? () => fail(ambiguousRecord) : undefined);
      if (place) return { bundle, index, place };
    }
    return undefined;
  }

  private async record(id: string, { bundle, place }: Held): Promise<AssetDocument> {
    const { format, instances } = this.codes;
    const { file, group, position } = place;
    const where = position === undefined ? group : `${group}:${position}`;
    const codes = { format: `${format}${bundle.name}/${where}`, instances };
    return Object.assign(readImport(await this.files.json(file), position, codes), { id: expandId(id) });
  }

  // ── Files ──────────────────────────────────────────────────────────────────────────────────────────────────────

  /** A parsed document. */
  data(path: string): Promise<unknown> {
    return this.files.json(path);
  }

  binary(path: string): Promise<Uint8Array> {
    return this.files.bytes(path);
  }

  texture(path: string): Promise<Texture> {
    return failAs(`${this.codes.prefix}_TEXTURE_LOAD: ${path}`, this.files.texture(path));
  }

  get codes(): PackageCodes {
    return this.rules.codes;
  }
}

interface Held {
  readonly bundle: Bundle;
  readonly index: number;
  readonly place: RecordPlace;
}
