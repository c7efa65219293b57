import { ownerId } from '../ids';
import { IMAGE_FILE, type AssetDocument, type OriginalAssetSource } from './asset-source';
import { fieldsOf, list } from './records';

/**
 * The file of the image that a texture shows. Most textures are parts of their image; those that came with a model are
 * parts of the model, as their images are, and only the texture's record tells which is whose.
 */
export async function pictureFile(source: OriginalAssetSource, texture: string, bundle?: string): Promise<string> {
  try {
    return source.nativeFile(ownerId(texture), IMAGE_FILE, bundle);
  } catch (missing) {
    const image = await source.read(texture, bundle).then(imageOf, () => undefined);
    if (!image) throw missing;
    return source.nativeFile(image, IMAGE_FILE, bundle);
  }
}

function imageOf({ instances: [texture], dependencies }: AssetDocument): string | undefined {
  const [image = dependencies[0]?.uuid] = list(fieldsOf(texture).mipmaps);
  return typeof image === 'string' ? image : undefined;
}
