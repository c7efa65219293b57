/*
 * Holds a skeleton's raw document, atlas text and pictures, and builds the drawable data from them
 * on first demand. Reading goes in steps: the record gives text and document, `link` puts in the
 * pictures, and `finish` fetches bytes where the record had no document. All of it has to be done
 * before `whole` is asked for.
 */
import { showStoredColors, type Texture } from '../../../engine/index';
import {
  buildSkeleton,
  readAtlas,
  readSkeletonBinary,
  readSkeletonJson,
  type SkeletonData,
} from '../../../v2/src/skeleton';
import { fieldsOf, list } from '../../../v2/src/packages/model/records';
import { Asset, type ImageAsset } from '../assets/asset';
import type { Bundle } from '../assets/bundle';
import type { Reading } from '../assets/readers';

/** A skeleton with its pictures, as packages name it. */
export class SkeletonAsset extends Asset {
  atlasText = '';
  /** The bytes of the binary form, or the parsed document. */
  content: unknown;
  readonly images = new Map<string, ImageAsset>();
  private built: { data: SkeletonData; textures: ReadonlyMap<string, Texture> } | undefined;

  /** Built when it is first shown, for it takes the sizes of its pictures. */
  get whole(): { readonly data: SkeletonData; readonly textures: ReadonlyMap<string, Texture> } {
    // Built once: later changes to the text, content or images have no effect.
    if (this.built) return this.built;
    const textures = new Map(Array.from(this.images, ([page, image]) => [page, image.texture!]));
    // The type of the content alone decides which form is read.
    const document =
      this.content instanceof Uint8Array ? readSkeletonBinary(this.content) : readSkeletonJson(this.content);
    this.built = { data: buildSkeleton(document, readAtlas(this.atlasText), textures), textures };
    for (const texture of textures.values()) showStoredColors(texture);
    return this.built;
  }

  /**
   * Asking for these builds the whole skeleton, so the pictures must be there already.
   */
  get animations(): SkeletonData['animations'] {
    return this.whole.data.animations;
  }
}

export async function readSkeletonAsset(bundle: Bundle, index: number): Promise<Reading> {
  const asset = new SkeletonAsset();
  const record = await bundle.record(index);
  const { _atlasText: atlas, textureNames, _skeletonJson: document } = fieldsOf(record.fields(0)?.data);
  // The order matters: `link` pairs them with the page names by position, the second name with the
  // second dependency.
  const needs = record.dependencies.map(({ uuid }) => uuid);
  asset.atlasText = String(atlas);
  asset.content = document;
  return {
    asset,
    needs,
    link(find) {
      for (const [i, page] of list(textureNames).entries())
        asset.images.set(String(page), find(needs[i] ?? '') as ImageAsset);
    },
    async finish() {
      // Runs only where the document is null or undefined; the bytes then make `whole` read the
      // binary form.
      asset.content ??= new Uint8Array(await bundle.nativeBytes(index));
    },
  };
}
