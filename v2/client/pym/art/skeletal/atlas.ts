/*
 * Pooled runtime objects that tie an atlas's regions to the engine texture they are cut from.
 */
import type { Texture } from '../../../../../engine/index';
import { BaseObject, TextureAtlasData, TextureData } from './runtime';

/** Where an armature's pictures lie in one image. */
export class AtlasData extends TextureAtlasData {
  image: Texture | undefined;

  /**
   * The runtime keeps its pools by this string, so it must differ from other classes' strings.
   */
  static override toString(): string {
    return '[class dragonBones.VexaAtlas]';
  }

  createTexture(): TextureData {
    return BaseObject.borrowObject(RegionData);
  }

  protected override _onClear(): void {
    super._onClear();
    this.image = undefined;
  }
}

class RegionData extends TextureData {
  static override toString(): string {
    return '[class dragonBones.VexaTextureData]';
  }
}
