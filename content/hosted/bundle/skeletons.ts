import { webp } from '../../kit';
import type { AssetLink, BundleWriter } from '../../../v2/src/packages/write';
import type { Rig } from '../../rig/rig';
import { skeletonFiles } from '../../rig/skeleton';

/** A skeleton in the binary form, which takes less room than the text. */
export interface DrawnSkeleton {
  readonly atlas: string;
  readonly page: string;
  /** Left out where the files are there already. */
  readonly files?: { readonly bin: Uint8Array; readonly image: Uint8Array };
}

export function drawnSkeleton(figure: Rig): DrawnSkeleton {
  const { atlas, page, bin, image } = skeletonFiles(figure);
  return { atlas, page, files: { bin, image: webp(image) } };
}

export function skeletonFile(writer: BundleWriter, path: string, { atlas, page, files }: DrawnSkeleton): AssetLink {
  const image = writer.native(`${path}/${page}`, 'cc.ImageAsset', { suffix: '.webp', bytes: files?.image });
  const fields = { _atlasText: atlas, textureNames: [page], textures: [image] };
  return writer.asset(path, 'sp.SkeletonData', fields, { native: { suffix: '.bin', bytes: files?.bin } });
}
