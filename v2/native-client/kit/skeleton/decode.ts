import { showStoredColors, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import {
  buildSkeleton,
  readAtlas,
  readSkeletonBinary,
  readSkeletonJson,
  type SkeletonData,
} from '../../../src/skeleton';

/** What reads the files of skeletons. */
export interface SkeletonRuntime {
  readonly readAtlas?: typeof readAtlas;
  readonly readSkeletonBinary?: typeof readSkeletonBinary;
  readonly readSkeletonJson?: typeof readSkeletonJson;
}

/** Ours reads every version that packages have. */
export const skeletonRuntime: SkeletonRuntime = { readAtlas, readSkeletonBinary, readSkeletonJson };

/** A skeleton with its pictures, for any number of actors. The textures stay the caller's. */
export interface DecodedSkeleton {
  readonly api: SkeletonRuntime;
  readonly skeleton: SkeletonData;
  /** By the names of the atlas's pages. */
  readonly textures: ReadonlyMap<string, Texture>;
}

/** `data`: the bytes of the binary form, or the document as a text or parsed. */
export function decodeVexaSpine38(
  data: unknown,
  atlasText: string,
  textures: ReadonlyMap<string, Texture>,
  runtime: SkeletonRuntime | undefined = skeletonRuntime,
): DecodedSkeleton {
  const read = data instanceof Uint8Array ? runtime.readSkeletonBinary : runtime.readSkeletonJson;
  if (!runtime.readAtlas || !read) return fail('NATIVE_SPINE_RUNTIME_REQUIRED');
  const atlas = runtime.readAtlas(atlasText);
  const missing = atlas.pages.find((page) => !textures.has(page));
  if (missing !== undefined) return fail(`NATIVE_SPINE38_TEXTURE: ${missing}`);
  for (const texture of textures.values()) showStoredColors(texture);
  return { api: runtime, skeleton: buildSkeleton(read(data as Uint8Array), atlas, textures), textures };
}
