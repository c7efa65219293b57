import type { AssetLink } from '../../../v2/src/packages/write';

export type AssetType =
  | 'cc.SpriteFrame'
  | 'cc.ImageAsset'
  | 'cc.AnimationClip'
  | 'sp.SkeletonData'
  | 'cc.EffectAsset'
  | 'cc.Material'
  | 'cc.BitmapFont'
  | 'cc.AudioClip'
  | 'cc.JsonAsset'
  | 'cc.Texture2D'
  | 'cc.Prefab'
  | 'cc.SceneAsset';

/** Another asset of the same bundle. One that the bundle lacks stops the making. */
export type Find = (type: AssetType, path: string) => AssetLink;
