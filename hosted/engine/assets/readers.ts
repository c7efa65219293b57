/*
 * Turns an entry of a bundle into an asset, by a reader chosen by the name of its kind. A reader
 * makes the asset and lists the ids it needs, `link` hands it those once they are made, and
 * `finish` loads what is large. Since an asset exists before its needs are met, two assets can
 * need each other. Plain kinds are put together by `file` and `record`; the others have readers of
 * their own that keep to the same stages.
 */
import { readWholeClip, type AssetRecord } from '../../../v2/src/packages';
import { readMeshPieces, readSkeleton, type M7011MeshLayout } from '../../../v2/src/packages/model';
import { fieldsOf, list } from '../../../v2/src/packages/model/records';
import type { Texture } from '../../../engine/index';
import { AnimationClip } from '../animation/animation-clip';
import { BitmapFont, TTFFont, type FontConfig } from '../draw/fonts';
import { SpriteAtlas, SpriteFrame } from '../draw/sprite-frame';
import { Rect, Size, Vec2 } from '../math';
import { Material } from '../space/material';
import { Mesh, Skeleton } from '../space/mesh';
import { readMaterial } from '../space/read-material';
import { Asset, AudioClip, ImageAsset, JsonAsset, Prefab, SceneAsset } from './asset';
import { readSkeletonAsset } from '../skeleton/skeleton-asset';
import type { Bundle } from './bundle';
import { rebuild, type FindAsset } from './rebuild';

/** An asset on its way. */
export interface Reading {
  /**
   * May still be empty when it is handed out. `link` and `finish` fill this same object, so
   * whoever took it early holds the right one.
   */
  readonly asset: Asset;
  /** Ids of the assets that belong to it. */
  readonly needs: readonly string[];
  /** Gives it those assets, once all are made. */
  link?(find: FindAsset): void;
  /** Loads what is large. */
  finish?(): Promise<void>;
}

type Reader = (bundle: Bundle, index: number) => Promise<Reading>;

/** A file and nothing else. */
const file =
  <Type extends Asset>(make: () => Type, take: (asset: Type, content: unknown) => void): Reader =>
  async (bundle, index) => {
    // Nothing is fetched yet: the file is asked for in `finish`, and until then the asset has just
    // what its constructor gave it.
    const asset = make();
    return { asset, needs: [], finish: async () => take(asset, await bundle.nativeFile(index)) };
  };

/**
 * Dependencies without an id add nothing, so this list can be shorter than the record's. `rebuild`
 * is not upset by that, as it counts places in the record's own list.
 */
const needsOf = ({ dependencies }: AssetRecord) => dependencies.flatMap(({ uuid }) => uuid || []);

/** An asset whose record is its own fields and the things in them. */
const record =
  <Type extends Asset>(make: () => Type, take: (asset: Type, fields: Record<string, unknown>) => void): Reader =>
  async (bundle, index) => {
    const asset = make();
    const read = await bundle.record(index);
    // Rebuilding waits for `link`, because it looks up other assets as it goes and would put null
    // where one isn't made yet.
    return { asset, needs: needsOf(read), link: (find) => take(asset, rebuild(read, find)) };
  };

/**
 * Serves entries that have a native file; the table below turns to `jsonRecord` for those that
 * have none. Both give a `JsonAsset`.
 */
const jsonFile = file(
  () => new JsonAsset(),
  (asset, json) => (asset.json = json),
);
/** Small tables lie in the pack, with everything else. */
const jsonRecord = record(
  () => new JsonAsset(),
  (asset, { json }) => (asset.json = json),
);

/**
 * `readFrame` and `readMesh` can stand here above their bodies because function declarations are
 * hoisted. `file`, `record` and the two JSON readers are constants, so they have to come before
 * this table.
 */
export const READERS: Readonly<Record<string, Reader>> = {
  'cc.ImageAsset': file(
    () => new ImageAsset(),
    (image, texture) => (image.texture = texture as Texture),
  ),
  'cc.AudioClip': file(
    () => new AudioClip(),
    (clip, url) => (clip.url = url as string),
  ),
  'cc.JsonAsset': (bundle, index) => (bundle.hasNativeFile(index) ? jsonFile : jsonRecord)(bundle, index),
  'cc.TTFFont': file(
    () => new TTFFont(),
    (font, family) => (font.family = family as string),
  ),
  'cc.SpriteFrame': readFrame,
  'cc.AnimationClip': async (bundle, index) => {
    const clip = readWholeClip((await bundle.importFile(index)) as Uint8Array);
    const asset = new AnimationClip(clip);
    // Keys without a frame add nothing, while an id that several keys use is listed as often.
    const needs = clip.frames.flatMap(({ keys }) => keys.flatMap(({ frame }) => frame ?? []));
    return { asset, needs, link: (find) => asset.link(find as (id: string) => SpriteFrame | undefined) };
  },
  'cc.SpriteAtlas': record(
    () => new SpriteAtlas(),
    (atlas, { names, spriteFrames }) => {
      // The two lists run side by side: the name at place 2 belongs to the frame at place 2.
      for (const [i, name] of (names as string[]).entries())
        atlas.frames.set(name, (spriteFrames as SpriteFrame[])[i]!);
    },
  ),
  'cc.BitmapFont': record(
    () => new BitmapFont(),
    (font, { fntConfig, spriteFrame }) => {
      font.fntConfig = fntConfig as FontConfig;
      font.spriteFrame = spriteFrame as SpriteFrame;
    },
  ),
  'cc.Mesh': readMesh,
  'cc.Skeleton': async (bundle, index) => {
    // Complete at once, so it has neither `link` nor `finish`.
    const asset = Object.assign(new Skeleton(), readSkeleton(await bundle.record(index)));
    return { asset, needs: [] };
  },
  'cc.Material': async (bundle, index) => {
    const asset = new Material();
    // Its pictures are shown in a way of their own, so they are no assets that others need.
    return { asset, needs: [], finish: () => readMaterial(bundle, bundle.index.idAt(index)!, asset) };
  },
  'sp.SkeletonData': readSkeletonAsset,
  'cc.Prefab': record(
    () => new Prefab(),
    (prefab, { data }) => (prefab.data = data as Prefab['data']),
  ),
  'cc.SceneAsset': record(
    () => new SceneAsset(),
    (asset, { scene }) => (asset.scene = scene as SceneAsset['scene']),
  ),
};

/** Assets that only games know the kind of have their fields as they were written. */
export const readOther: Reader = record(
  () => new Asset(),
  (asset, fields) => Object.assign(asset, fields),
);

/** Some packages only list the numbers. */
const numbersOf = <Names extends readonly string[]>(value: object, names: Names) =>
  (Array.isArray(value) ? value : names.map((name) => Reflect.get(value, name))) as { [Name in keyof Names]: number };

/**
 * Takes the measures at once and leaves the image to `link`. Numbers may come by name or as a bare
 * list: x 10, y 0, width 10, height 10 and the list 10, 0, 10, 10 give the same `Rect`.
 */
async function readFrame(bundle: Bundle, index: number): Promise<Reading> {
  const { instances, dependencies } = await bundle.record(index);
  const { rect, offset, originalSize, rotated, capInsets } = instances[0] as SpriteFrame;
  const frame = new SpriteFrame();
  frame.rect = new Rect(...numbersOf(rect, ['x', 'y', 'width', 'height']));
  frame.offset = new Vec2(...numbersOf(offset, ['x', 'y']));
  frame.originalSize = new Size(...numbersOf(originalSize, ['width', 'height']));
  frame.rotated = rotated;
  frame.capInsets = capInsets;
  // Not filtered as in `needsOf`: the first dependency is taken for the image, and dropping an
  // entry would move another into its place.
  const needs = dependencies.map(({ uuid }) => uuid);
  return { asset: frame, needs, link: (find) => (frame.image = find(needs[0]!) as ImageAsset) };
}

async function readMesh(bundle: Bundle, index: number): Promise<Reading> {
  const asset = new Mesh();
  const document = await bundle.record(index);
  const { _struct: stored } = document.fields(document.instances[0])?.data ?? {};
  // The layout is written either by itself or as the first item of a list.
  const layout = fieldsOf(Array.isArray(stored) ? list(stored)[0] : stored) as unknown as M7011MeshLayout;
  // The layout comes from the small record read above; the bytes it belongs to are fetched when
  // `finish` runs.
  const finish = async () => asset.take(readMeshPieces(new Uint8Array(await bundle.nativeBytes(index)), layout));
  return { asset, needs: [], finish };
}
