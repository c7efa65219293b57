/*
 * Turns asset references and ids into models, timelines, textures, fonts and skeletons, with
 * M7011Source finding and reading the files. Methods that take a reference resolve it to an id and
 * mostly pass it to a sibling that takes the id. Models, timelines, skeletons and surfaces are
 * held here as promises, so a request can share one still under way; the other kinds go to the
 * source on each call.
 */
import { surfaceTexture, type Texture } from '../../../../../engine/index';
import { mirror7011Font } from '../../../../src/mirror7011/art/hud';
import type { M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import { expandId, ownerId } from '../../../../src/packages';
import {
  m7011OriginalTextureOptions,
  M7011MeshReader,
  readM7011Timeline,
  type M7011Model,
  type M7011SurfaceSampler,
  type M7011Timeline,
} from '../../../../src/packages/model';
import { IMAGE_FILE, type AssetDocument } from '../../../../src/packages/model/asset-source';
import { fail } from '../../../../src/primitives';
import { readOnce } from '../../../kit/package/read-once';
import { readPictureFont } from '../../../kit/picture/picture-font';
import { decodeVexaSpine38, type DecodedSkeleton } from '../../../kit/skeleton';
import { cutLetters, type M7011BitmapFont, type M7011Sprite } from './letters';
import type { M7011Source } from './M7011Source';

/** Reads whatever the room's art is made of, each thing once. */
export class M7011Loader {
  /**
   * Also used directly by readPlanes, for materials and meshes that belong to no whole model.
   */
  readonly meshes: M7011MeshReader;
  private readonly models = new Map<string, Promise<M7011Model>>();
  private readonly timelines = new Map<string, Promise<M7011Timeline>>();
  private readonly skeletons = new Map<string, Promise<DecodedSkeleton>>();
  private readonly surfaces = new Map<string, Promise<Texture>>();

  constructor(readonly source: M7011Source) {
    this.meshes = new M7011MeshReader(source, (file) => source.binary(file), true);
  }

  prefab(ref: M7011AssetRef): Promise<AssetDocument> {
    return this.source.read(this.source.namedAsset(ref, 'cc.Prefab'), ref.bundle);
  }

  async model(
    ref: M7011AssetRef | undefined,
    { scale = 1, clip, background = false }: { scale?: number; clip?: string; background?: boolean } = {},
  ): Promise<M7011Model> {
    // The method is async, so a missing reference or an empty bundle or path reaches the caller as
    // a rejected promise, not as a throw.
    if (!ref?.bundle || !ref.path) return fail('M7011_ART_MODEL');
    // Every option that changes the result is part of the key. Bundle a and path b with the
    // defaults give a:b:1:false: with nothing after the last colon, since join writes an undefined
    // clip as empty text.
    const key = [ref.bundle, ref.path, scale, background, clip].join(':');
    // The clip name is left out altogether when none was asked for, instead of being passed as
    // undefined.
    const options = { background, preferredScale: scale, ...(clip !== undefined && { clipName: clip }) };
    return readOnce(this.models, key, async () => {
      // Must finish before the model is read; the next step starts only once the source has
      // prepared the mesh.
      await this.source.prepareMesh(ref, true);
      return this.meshes.model(ref, options);
    });
  }

  /** How a 2D prefab or a camera moves. */
  async timeline(ref: M7011AssetRef): Promise<M7011Timeline> {
    return this.timelineOf(this.source.namedAsset(ref, 'cc.AnimationClip'), ref.bundle);
  }

  timelineOf(id: string, bundle: string): Promise<M7011Timeline> {
    const { source } = this;
    // Keyed by the expanded id, so two spellings that expand alike share one entry. The bundle is
    // not part of the key: the first request for an id decides which bundle is used.
    return readOnce(this.timelines, expandId(id), async () => {
      const file = source.animationFile(id, bundle) ?? fail(`M7011_ART_TIMELINE:${source.assetName(id) ?? id}`);
      return readM7011Timeline(await source.binary(file));
    });
  }

  /** The picture file of a texture or of any part of an image. */
  imageFile(id: string, bundle?: string): string {
    return this.source.nativeFile(ownerId(id), IMAGE_FILE, bundle);
  }

  image(file: string): Promise<Texture> {
    return this.source.texture(file);
  }

  imageOf(id: string, bundle?: string): Promise<Texture> {
    return this.image(this.imageFile(id, bundle));
  }

  /** A picture with the settings that the game's own programs want. */
  surface(sampler: M7011SurfaceSampler): Promise<Texture> {
    // Keyed by the sampler and not by its file, because the texture options come from the sampler
    // as well.
    return readOnce(this.surfaces, sampler.key, async () => {
      const bytes = (await this.source.binary(sampler.file)) as Uint8Array<ArrayBuffer>;
      return surfaceTexture(bytes, m7011OriginalTextureOptions(sampler));
    });
  }

  sprite(id: string): Promise<M7011Sprite> {
    return this.source.frameUuid(id);
  }

  async spriteAt(ref: M7011AssetRef): Promise<M7011Sprite> {
    return this.sprite(this.source.namedAsset(ref, 'cc.SpriteFrame'));
  }

  async font(name: string): Promise<M7011BitmapFont> {
    return this.fontOf(this.source.namedAsset(mirror7011Font(name), 'cc.BitmapFont'));
  }

  async fontOf(id: string): Promise<M7011BitmapFont> {
    // The result is not kept here, so each call cuts the letters again. The asset's name, or else
    // its id, only serves to name the font in an error.
    return cutLetters(await readPictureFont(this.source, id, false), this.source.assetName(id) ?? id);
  }

  async skeleton(ref: M7011AssetRef): Promise<DecodedSkeleton> {
    return this.skeletonOf(this.source.namedAsset(ref, 'sp.SkeletonData'), ref.bundle);
  }

  skeletonOf(id: string, bundle?: string): Promise<DecodedSkeleton> {
    // As with timelines, the bundle of the first request counts for later ones with the same id.
    return readOnce(this.skeletons, expandId(id), () => this.readSkeleton(id, bundle));
  }

  /**
   * Needs the atlas text, the skeleton data and a list of texture names in the document's first
   * instance, and fails if one is missing. The atlas pages are loaded together, and decoding waits
   * for all of them.
   */
  private async readSkeleton(id: string, bundle?: string): Promise<DecodedSkeleton> {
    const document = await this.source.read(id, bundle);
    const { textureNames, _atlasText, _skeletonJson } = document.fields(document.instances[0])?.data ?? {};
    const isSkeleton = Array.isArray(textureNames) && typeof _atlasText === 'string' && !!_skeletonJson;
    if (!isSkeleton) return fail('M7011_SOURCE_AIM_SPINE');
    const pages = textureNames.map(async (name: unknown, page) => {
      // A page finds its texture by its place in the list: the second name has page 1 and takes
      // the dependency whose field is 1. The order of the dependencies themselves does not matter.
      const texture = document.dependencies.find(({ field }) => field === page)?.uuid;
      if (typeof name !== 'string' || !texture) return fail('M7011_SOURCE_AIM_TEXTURE');
      return [name, await this.imageOf(texture, bundle)] as const;
    });
    // The pages are handed over by name, so the decoder receives each texture under the name
    // listed in the document.
    return decodeVexaSpine38(_skeletonJson, _atlasText, new Map(await Promise.all(pages)));
  }
}
