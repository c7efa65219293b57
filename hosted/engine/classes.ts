/*
 * Fills the class registry with the engine's own classes, under the names that packages write. The
 * table's keys are the class names themselves, so renaming an import there also changes the name
 * by which packages find it.
 */
import { Animation } from './animation/animation';
import { AnimationClip } from './animation/animation-clip';
import { SkeletalAnimation } from './animation/skeletal-animation';
import { AudioClip, ImageAsset, JsonAsset, Prefab, SceneAsset } from './assets/asset';
import { registerClass, type Constructor } from './class-registry';
import { BitmapFont, TTFFont } from './draw/fonts';
import { Graphics } from './draw/graphics';
import { Label } from './draw/label';
import { RichText } from './draw/rich-text';
import { Sprite } from './draw/sprite';
import { SpriteAtlas, SpriteFrame } from './draw/sprite-frame';
import { Node } from './node/node';
import { UIOpacity } from './node/opacity';
import { UITransform } from './node/ui-transform';
import { ParticleSystem } from './particles/particle-system';
import { ParticleSystem2D } from './particles/particle-system-2d';
import { BoxCollider } from './space/box-collider';
import { Camera } from './space/camera';
import { Material } from './space/material';
import { Mesh, Skeleton } from './space/mesh';
import { MeshRenderer } from './space/mesh-renderer';
import { SkinnedMeshRenderer } from './space/skinned-mesh-renderer';
import { SkeletonAnimation } from './skeleton/skeleton-animation';
import { SkeletonAsset } from './skeleton/skeleton-asset';
import { AudioSource } from './ui/audio-source';
import { Button } from './ui/button';
import { Canvas } from './ui/canvas';
import { Depth, FlatCamera } from './ui/flat-camera';
import { Mask } from './ui/mask';
import { PageView } from './ui/page-view';
import { PointerShield } from './ui/pointer-shield';
import { ScrollView } from './ui/scroll-view';
import { Toggle } from './ui/toggle';
import { Widget } from './ui/widget';

/** What packages name with a "cc." before it. */
const CLASSES: Readonly<Record<string, Constructor>> = {
  Node,
  UITransform,
  UIOpacity,
  Widget,
  Mask,
  PointerShield,
  Button,
  Toggle,
  ScrollView,
  PageView,
  Canvas,
  FlatCamera,
  Depth,
  Sprite,
  Label,
  RichText,
  Graphics,
  Animation,
  SkeletalAnimation,
  Camera,
  BoxCollider,
  MeshRenderer,
  SkinnedMeshRenderer,
  ParticleSystem,
  ParticleSystem2D,
  AudioSource,
  ImageAsset,
  SpriteFrame,
  SpriteAtlas,
  BitmapFont,
  TTFFont,
  AnimationClip,
  AudioClip,
  JsonAsset,
  Mesh,
  Skeleton,
  Material,
  Prefab,
  SceneAsset,
};

/**
 * Has to run before a prefab or scene is rebuilt: a component whose name isn't registered by then
 * becomes an inert one. Another call sets the same pairs again, and so also puts back an engine
 * name that was given to a different class in between.
 */
export function registerEngineClasses(): void {
  // `Sprite` is registered as "cc.Sprite", for instance.
  for (const [name, type] of Object.entries(CLASSES)) registerClass(`cc.${name}`, type);
  // These two have names that don't follow from their classes. "sp.Skeleton" is a component, and
  // not to be mixed up with "cc.Skeleton" from the table, which is an asset.
  registerClass('sp.Skeleton', SkeletonAnimation);
  registerClass('sp.SkeletonData', SkeletonAsset);
}
