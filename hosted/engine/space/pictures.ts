import { surfaceTexture, type Texture, type TextureUse } from '../../../engine/index';
import { m7011OriginalTextureOptions, type M7011SurfaceSampler } from '../../../v2/src/packages/model';
import type { Bundle } from '../assets/bundle';

const loading = new Map<string, Promise<Texture>>();

/** A picture of models, loaded once for all that show it in the same way. */
export function loadPicture(bundle: Bundle, sampler: M7011SurfaceSampler): Promise<Texture> {
  const { file: id, key } = sampler;
  let picture = loading.get(key);
  if (!picture) {
    loading.set(key, (picture = load(bundle, id, m7011OriginalTextureOptions(sampler))));
    // May be asked for again.
    picture.catch(() => loading.delete(key));
  }
  return picture;
}

async function load(bundle: Bundle, id: string, use: TextureUse): Promise<Texture> {
  const place = bundle.find(id);
  if (!place) throw new Error(`HOSTED_ASSET: ${id}`);
  return surfaceTexture(await place.bundle.nativeBytes(place.index), use);
}
