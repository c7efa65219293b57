import { Animation } from './animation/animation';
import { AnimationClip } from './animation/animation-clip';
import { AudioClip, ImageAsset, JsonAsset, Prefab, SceneAsset } from './assets/asset';
import { registerClass, type Constructor } from './class-registry';
import { BitmapFont, TTFFont } from './draw/fonts';
import { Label } from './draw/label';
import { Sprite } from './draw/sprite';
import { SpriteAtlas, SpriteFrame } from './draw/sprite-frame';
import { Node } from './node/node';
import { UIOpacity } from './node/opacity';
import { UITransform } from './node/ui-transform';
import { AudioSource } from './ui/audio-source';
import { PointerShield } from './ui/pointer-shield';
import { Button } from './ui/button';
import { Mask } from './ui/mask';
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
  Sprite,
  Label,
  Animation,
  AudioSource,
  ImageAsset,
  SpriteFrame,
  SpriteAtlas,
  BitmapFont,
  TTFFont,
  AnimationClip,
  AudioClip,
  JsonAsset,
  Prefab,
  SceneAsset,
};

export function registerEngineClasses(): void {
  for (const [name, type] of Object.entries(CLASSES)) registerClass(`cc.${name}`, type);
}
