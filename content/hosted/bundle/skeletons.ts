import type { AssetLink, BundleWriter, Data } from '../../../v2/src/packages/write';
import type { Rig } from '../../rig/rig';
import { skeletonFiles } from '../../rig/skeleton';
import { encoded } from './sheets';

/** A skeleton in the binary form, which takes less room than the text, or as text where readers take no other. */
export interface DrawnSkeleton {
  readonly atlas: string;
  readonly page: string;
  /** Left out where the files are there already. */
  readonly files?: { readonly bin?: Uint8Array; readonly image: Uint8Array };
  readonly text?: Data;
}

export function drawnSkeleton(figure: Rig, asText = false): DrawnSkeleton {
  const { atlas, page, bin, image, json } = skeletonFiles(figure);
  const files = { image: encoded(image), ...(!asText && { bin }) };
  return { atlas, page, files, ...(asText && { text: json as unknown as Data }) };
}

export function skeletonFile(
  writer: BundleWriter,
  path: string,
  { atlas, page, files, text }: DrawnSkeleton,
): AssetLink {
  const image = writer.native(`${path}/${page}`, 'cc.ImageAsset', { suffix: '.webp', bytes: files?.image });
  const fields = { _atlasText: atlas, textureNames: [page], textures: [image] };
  if (text) return writer.asset(path, 'sp.SkeletonData', { ...fields, _skeletonJson: text });
  return writer.asset(path, 'sp.SkeletonData', fields, { native: { suffix: '.bin', bytes: files?.bin } });
}
