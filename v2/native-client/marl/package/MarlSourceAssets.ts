/*
 * Answers questions about a game's build from its settings and a list of its files. Opening reads
 * and parses the settings; the constructor then indexes files, packs, paths and Chinese pictures,
 * and the JSON of assets is read later, on demand. Refs go through uuid and expandId before a
 * lookup among the files or packs, so that short and long spellings meet. The base is asset, which
 * looks in the packs first and then for an asset's own file; record, scene, spine, frame and the
 * clips build on it. Searches by name walk through the packs instead.
 */
import { expandId } from '../../../src/packages';
import { fieldsOf, isFinite, list } from '../../../src/packages/model/records';
import { fail, isRecord, requireValue, type Fields } from '../../../src/primitives';
import { readOnce } from '../../kit/package/read-once';
import { componentsOf, isPrefab, refOf, type AssetRef, type Rows } from './rows';
import { marlAssetId, parseMarlSettings, type MarlSettings } from './settings';
import { readSpriteClip, type MarlSpriteClip } from './sprite-clip';

export type ReadText = (path: string) => Promise<string>;

type Four = readonly [number, number, number, number];

/** A picture as the build cuts it out of an atlas. Its y runs up. */
export interface MarlSpriteFrame {
  /** Path of the atlas in the package. */
  readonly image: string;
  readonly rect: Four;
  readonly offset: readonly [x: number, y: number];
  readonly originalSize: readonly [width: number, height: number];
  readonly rotated: boolean;
  readonly capInsets?: Four;
}

export interface MarlSpineAsset {
  readonly json: unknown;
  readonly atlas: string;
  readonly pages: readonly { readonly name: string; readonly image: string }[];
}

/**
 * Takes res/import/0a/0a1b.abcde.json apart into import, 0a1b and json. The five hex digits are
 * optional and dropped, so lookups don't need to know them.
 */
const FILE = /^res\/(import|raw-assets)\/[0-9a-f]{2}\/([0-9a-f-]+)(?:\.[0-9a-f]{5})?\.([a-z0-9]+)$/;

export const packagePrefix = (sourceId: number): string => `migration/marl/${sourceId}/`;

/** Reads a fourth-family game's build as data: where each asset lies, and what it says. */
export class MarlSourceAssets {
  /** By "import/" or "raw-assets/", name and extension. */
  private readonly files = new Map<string, string>();
  /**
   * The ref at a place names the record at the same place in the pack's file. The file is
   * undefined where the package lacks it.
   */
  private readonly packs: readonly { readonly file: string | undefined; readonly refs: readonly AssetRef[] }[];
  /**
   * By full id, the places where packs hold the asset, in the order in which asset tries them.
   */
  private readonly packPlaces = new Map<string, { file: string | undefined; place: number }[]>();
  /**
   * By type and path, as in cc.JsonAsset:ResConfig/fish_config.json. A later entry with the same
   * key replaces an earlier one.
   */
  private readonly ids = new Map<string, string>();
  /** Pictures with Chinese words, by full id. */
  private readonly chinese = new Set<string>();
  private readonly documents = new Map<string, Promise<unknown>>();
  private readonly frames = new Map<string, Promise<MarlSpriteFrame>>();

  /**
   * The constructor can't wait for the settings to be read, so this is the way in.
   */
  static async open(sourceId: number, files: readonly string[], readText: ReadText): Promise<MarlSourceAssets> {
    const path = `${packagePrefix(sourceId)}src/settings.js`;
    requireValue(files.includes(path), 'MARL_NATIVE_SETTINGS_MISSING');
    return new MarlSourceAssets(sourceId, parseMarlSettings(await readText(path)), files, readText);
  }

  private constructor(
    readonly sourceId: number,
    readonly settings: MarlSettings,
    files: readonly string[],
    private readonly readText: ReadText,
  ) {
    const prefix = packagePrefix(sourceId);
    for (const path of files) {
      const [, kind, name, extension] = (path.startsWith(prefix) && FILE.exec(path.slice(prefix.length))) || [];
      if (!kind) continue;
      const key = `${kind}/${name}.${extension}`;
      // Two files that differ only in their five digits would share a key, and one would hide the
      // other.
      requireValue(!this.files.has(key), `MARL_NATIVE_DUPLICATE_FILE: ${key}`);
      this.files.set(key, path);
    }
    this.packs = Object.entries(settings.packedAssets).map(([pack, refs]) => {
      const file = this.files.get(`import/${pack}.json`);
      const members = list(refs) as AssetRef[];
      members.forEach((ref, place) => {
        const id = expandId(this.uuid(ref));
        const places = this.packPlaces.get(id) ?? [];
        this.packPlaces.set(id, [...places, { file, place }]);
      });
      return { file, refs: members };
    });
    for (const [ref, entry] of Object.entries(settings.rawAssets.assets)) {
      const [path, type] = list(entry);
      this.ids.set(`${String(settings.assetTypes[Number(type)])}:${String(path)}`, this.uuid(ref));
      // Put in lower case first, so that a folder written Lang_ZH counts too.
      if (String(path).toLowerCase().includes('lang_zh')) this.chinese.add(expandId(this.uuid(ref)));
    }
  }

  /** The id that is meant. */
  uuid(ref: unknown): string {
    return marlAssetId(this.settings, ref);
  }

  /** What the build has stored of an asset: a record, or a list of them. */
  async asset(ref: AssetRef): Promise<unknown> {
    const id = this.uuid(ref);
    const whole = expandId(id);
    // A pack without a file, or one with null at the place, doesn't end the search: the next pack
    // is tried, then the asset's own file.
    for (const { file, place } of this.packPlaces.get(whole) ?? []) {
      const record = file && list(await this.document(file))[place];
      if (record !== undefined && record !== null) return record;
    }
    const file = this.files.get(`import/${whole}.json`);
    return file ? this.document(file) : fail(`MARL_NATIVE_ASSET_MISSING: ${id}`);
  }

  /** An asset's one record. */
  async record(ref: AssetRef): Promise<Fields> {
    const asset = await this.asset(ref);
    // Of a list, the first record stands for the asset and the rest is dropped, so scene and
    // prefabSpine, which need all rows, call asset instead.
    return fieldsOf(Array.isArray(asset) ? asset[0] : asset);
  }

  named(path: string, type: string): string | undefined {
    return this.ids.get(`${type}:${path}`);
  }

  rawFile(path: string, type: string): string | undefined {
    const id = this.named(path, type);
    const [, extension] = /\.([a-z0-9]+)$/.exec(path) ?? [];
    return id && extension ? this.raw(id, extension) : undefined;
  }

  textureFile(ref: AssetRef): string | undefined {
    return this.raw(this.uuid(ref), 'png', 'webp', 'jpg');
  }

  /** The property list of a particle asset. */
  particleFile(ref: AssetRef): string | undefined {
    return this.raw(this.uuid(ref), 'plist');
  }

  async scene(name: string): Promise<unknown> {
    // The slash keeps HallScene from matching a longer name such as BigHallScene.
    const scene = this.settings.scenes.map(fieldsOf).find(({ url }) => String(url).endsWith(`/${name}.fire`));
    // A uuid of 0 is a good ref, so only a missing one may fail; hence ?? and not ||.
    return this.asset((scene?.uuid as AssetRef | undefined) ?? fail(`MARL_NATIVE_SCENE_MISSING: ${name}`));
  }

  async spine(ref: AssetRef): Promise<MarlSpineAsset> {
    const { __type__: type, _skeletonJson: json, _atlasText: atlas, textureNames, textures } = await this.record(ref);
    const names = list(textureNames);
    const images = list(textures);
    const isSkeleton = type === 'sp.SkeletonData' && !!json && typeof atlas === 'string';
    // Names and textures are paired by place below, so lists of different lengths would leave a
    // page without its picture or a picture without its page.
    requireValue(isSkeleton && names.length > 0 && names.length === images.length, `MARL_NATIVE_SPINE_ASSET: ${ref}`);
    const pages = names.map((name, i) => {
      const id = this.uuid(refOf(images[i]));
      return { name: String(name), image: this.image(id) ?? fail(`MARL_NATIVE_SPINE_TEXTURE: ${id}`) };
    });
    return { json, atlas: atlas.trimStart(), pages };
  }

  /** The skeleton that a prefab shows. */
  async prefabSpine(ref: AssetRef): Promise<string> {
    const rows = await this.asset(ref);
    requireValue(isPrefab(rows), 'MARL_NATIVE_SPINE_PREFAB');
    for (const row of rows) {
      for (const component of componentsOf(rows, fieldsOf(row))) {
        const data = component.__type__ === 'sp.Skeleton' && refOf(component._N$skeletonData);
        // False means another component, and undefined a skeleton without data. Both are passed
        // over, but a ref of 0 must not be.
        if (data !== undefined && data !== false) return this.uuid(data);
      }
    }
    return fail('MARL_NATIVE_SPINE_PREFAB_COMPONENT');
  }

  /** Ids of packed assets by their own names. Some exist only as parts of prefabs. */
  async packedByName(type: string, names: Iterable<string>): Promise<Map<string, string>> {
    const wanted = new Set(names);
    const found = new Map<string, string>();
    // Goes through all the packs even when each name has been found, since a second asset with the
    // same name must be noticed.
    for await (const { record, ref } of this.packed()) {
      if (record.__type__ !== type) continue;
      const name = type === 'cc.SpriteFrame' ? fieldsOf(record.content).name : record._name;
      if (typeof name !== 'string' || !wanted.has(name)) continue;
      const id = this.uuid(ref);
      // One asset lying in several packs is fine; two different ids under one name fail.
      requireValue((found.get(name) ?? id) === id, `MARL_NATIVE_AMBIGUOUS_ASSET: ${name}`);
      found.set(name, id);
    }
    return found;
  }

  clipsByName(names: Iterable<string>): Promise<Map<string, string>> {
    return this.packedByName('cc.AnimationClip', names);
  }

  /** Ids of pictures by name. Names come again in other languages and looks: Chinese art first, then what comes first. */
  async packedSpriteFrames(names: Iterable<string>): Promise<Map<string, string>> {
    const wanted = new Set(names);
    const chinese = new Map<string, string>();
    const others = new Map<string, string>();
    for await (const { record, ref } of this.packed()) {
      // Only Chinese finds can end the walk early, as one may still come for a name found in
      // another language.
      if (chinese.size === wanted.size) break;
      const { name, texture } = fieldsOf(record.content);
      if (record.__type__ !== 'cc.SpriteFrame' || typeof name !== 'string' || !wanted.has(name)) continue;
      const isChinese = typeof texture === 'string' && this.chinese.has(expandId(texture));
      const found = isChinese ? chinese : others;
      if (!found.has(name)) found.set(name, this.uuid(ref));
    }
    // Later entries of a Map replace earlier ones, so Chinese pictures win over the others. Names
    // not found are left out.
    return new Map([...others, ...chinese]);
  }

  frame(ref: AssetRef): Promise<MarlSpriteFrame> {
    const id = this.uuid(ref);
    return readOnce(this.frames, expandId(id), () => this.readFrame(id));
  }

  /** A clip of pictures: its own, or those of a node below the one that it moves. */
  async spriteClip(ref: AssetRef, path?: string): Promise<MarlSpriteClip> {
    return readSpriteClip(await this.record(ref), String(ref), (frame) => this.frame(frame), path);
  }

  /** Game 5009 stores its tenth fish without pictures: they lie beside it, ten a second. */
  async fish10Clip(ref: AssetRef): Promise<MarlSpriteClip> {
    const clip = await this.record(ref);
    const sprites = fieldsOf(fieldsOf(fieldsOf(clip.curveData).comps)['cc.Sprite']).spriteFrame;
    const isEmpty = Array.isArray(sprites) && sprites.length === 0;
    // All four conditions must hold; another clip, or one that has pictures, is read the usual
    // way.
    if (!(this.sourceId === 5009 && clip._name === 'fish10' && clip.sample === 10 && isEmpty)) {
      return this.spriteClip(ref);
    }
    const names = Array.from({ length: 10 }, (_, i) => `fish10_${String(i + 1).padStart(2, '0')}`);
    const ids = await this.packedByName('cc.SpriteFrame', names);
    // The picture at place 3 starts at 0.3 seconds, and the last, at 0.9, runs to the duration of
    // 1.
    const frames = names.map(async (name, i) => ({
      at: i / 10,
      sprite: await this.frame(ids.get(name) ?? fail(`MARL_NATIVE_FISH_FRAME_MISSING: ${name}`)),
    }));
    return { duration: 1, frames: await Promise.all(frames), props: undefined, events: [] };
  }

  private async readFrame(id: string): Promise<MarlSpriteFrame> {
    const { __type__: type, content } = await this.record(id);
    const { texture, rect, offset, originalSize, rotated, capInsets } = fieldsOf(content);
    // Tested before the casts below, which check nothing themselves. The insets may be missing or
    // malformed: the frame is then built without them.
    const isFrame =
      type === 'cc.SpriteFrame' &&
      typeof texture === 'string' &&
      areNumbers(rect, 4) &&
      areNumbers(offset, 2) &&
      areNumbers(originalSize, 2);
    requireValue(isFrame, `MARL_NATIVE_SPRITE_FRAME: ${id}`);
    return {
      image: this.image(texture) ?? fail(`MARL_NATIVE_TEXTURE_MISSING: ${texture}`),
      rect: rect as unknown as Four,
      offset: offset as unknown as [number, number],
      originalSize: originalSize as unknown as [number, number],
      rotated: rotated === true || rotated === 1,
      ...(areNumbers(capInsets, 4) && { capInsets: capInsets as unknown as Four }),
    };
  }

  /** Every packed record, in the order of the packs. */
  private async *packed(): AsyncGenerator<{ record: Fields; ref: AssetRef }> {
    // A pack is read only when the walk reaches it, so a caller that stops early spares the rest.
    for (const { file, refs } of this.packs) {
      const records = file ? list(await this.document(file)) : [];
      for (const [place, ref] of refs.entries()) {
        const entry = records[place];
        // A packed asset may be a list of records; its first one is taken, as in record. Null
        // entries are passed over.
        const record: unknown = Array.isArray(entry) ? entry[0] : entry;
        if (isRecord(record)) yield { record, ref };
      }
    }
  }

  /**
   * The first extension with a file wins, so the order of the arguments matters.
   */
  private raw(id: string, ...extensions: readonly string[]): string | undefined {
    const name = `raw-assets/${expandId(id)}`;
    return extensions.map((extension) => this.files.get(`${name}.${extension}`)).find(Boolean);
  }

  /** Pictures of frames and skeletons are looked for in another order than plain ones. */
  private image(id: string): string | undefined {
    return this.raw(id, 'png', 'jpg', 'webp');
  }

  /**
   * Kept by path and not by asset, since many assets of one pack lie in the same file.
   */
  private document(path: string): Promise<unknown> {
    return readOnce(this.documents, path, async () => JSON.parse(await this.readText(path)) as unknown);
  }
}

const areNumbers = (value: unknown, count: number): value is readonly number[] =>
  Array.isArray(value) && value.length === count && value.every(isFinite);

export type { Rows };
