import type { Texture } from '../../../engine/index';
import type { Point } from '../../src/records/geometry';
import type {
  AnimationComponent,
  AssetBundle,
  BitmapFont,
  Constructor,
  EngineNode,
  HostedEngine,
  LabelComponent,
} from '../vosk-page/game-engine';

/*
 * What the lobby's page touches of the engine besides what the games' own pages do. Names are the engine's own.
 */

export type { AssetBundle, Constructor };

export interface Size {
  readonly width: number;
  readonly height: number;
}

export interface Component {
  enabled: boolean;
  destroy(): void;
}

export interface LobbyNode extends EngineNode {
  readonly parent: LobbyNode | null;
  readonly children: readonly LobbyNode[];
  readonly components: readonly Component[];
  /** It and all above it are active, in the running scene. */
  readonly activeInHierarchy: boolean;
  scale: Point & { readonly z?: number };
  /** The stage's own drawing, y downwards. */
  readonly view: {
    readonly draw: { rect(x: number, y: number, width: number, height: number, look: object): unknown };
  };
  getChildByName(name: string): LobbyNode | null;
  getComponents<Type>(type: Constructor<Type>): Type[];
  addComponent<Type extends object>(type: Constructor<Type> | string): Type;
  removeFromParent(): void;
  on(type: string, callback: () => void): void;
  /** Without a callback all listeners of the event go. */
  off(type: string): void;
}

export interface Transform extends Size {
  setContentSize(width: number, height: number): void;
}

export interface SpriteFrame {
  /** With the clear borders that were cut off. */
  readonly originalSize: Size;
  readonly texture?: Texture | undefined;
}

export interface SpriteComponent {
  spriteFrame: SpriteFrame | null;
  sizeMode: number;
  trim: boolean;
}

export interface ButtonComponent {
  interactable: boolean;
  /** The game's own methods that a click calls. */
  handlers: readonly unknown[];
  transition: number;
  normalSprite: SpriteFrame | null;
  pressedSprite: SpriteFrame | null;
  hoverSprite: SpriteFrame | null;
  disabledSprite: SpriteFrame | null;
}

export interface TextFont extends BitmapFont {
  readonly fntConfig?: {
    readonly fontSize?: number;
    /** By character code. */
    readonly fontDefDictionary?: Readonly<
      Record<number, { readonly rect: { readonly height: number }; readonly xAdvance: number }>
    >;
  };
}

export interface TextComponent extends LabelComponent {
  enabled: boolean;
  font: TextFont | null;
  isBold: boolean;
  horizontalAlign: number;
  verticalAlign: number;
  spacingX: number;
  enableOutline: boolean;
  outlineWidth: number;
  outlineColor: LabelComponent['color'];
}

interface Clip {
  readonly name: string;
  /** Seconds. */
  readonly duration: number;
}

export interface ClipPlayer extends AnimationComponent {
  readonly clips: readonly (Clip | null)[];
  readonly defaultClip: Clip | null;
}

export interface SkeletonPlayer {
  readonly defaultAnimation: string;
  readonly skeletonData: { readonly animations: readonly { readonly name: string }[] } | null;
  setAnimation(track: number, name: string, loop: boolean): void;
}

export interface ParticleSystem {
  enabled: boolean;
  resetSystem(): void;
}

interface Tween {
  to(seconds: number, targets: { readonly scale: Point & { readonly z: number } }): Tween;
  start(): Tween;
}

export interface LobbyEngine extends HostedEngine {
  readonly Node: (new (name?: string) => LobbyNode) & {
    readonly EventType: {
      readonly TOUCH_START: string;
      readonly TOUCH_END: string;
      readonly MOUSE_ENTER: string;
    };
  };
  readonly Scene: new (name?: string) => LobbyNode;
  readonly director: HostedEngine['director'] & {
    runScene(scene: LobbyNode): void;
    on(event: string, callback: () => void): void;
    off(event: string, callback: () => void): void;
  };
  /** Engines that packages bring have no `surroundings`. */
  readonly view: HostedEngine['view'] & { readonly surroundings?: { show(ground: Texture | undefined): void } };
  readonly Prefab: Constructor<{ readonly data: LobbyNode }>;
  readonly SceneAsset: Constructor<{ readonly scene: LobbyNode }>;
  readonly SpriteFrame: Constructor<SpriteFrame>;
  readonly UITransform: Constructor<Transform>;
  readonly Label: Constructor<TextComponent>;
  readonly HorizontalTextAlignment: { readonly CENTER: number };
  readonly VerticalTextAlignment: { readonly CENTER: number };
  readonly Sprite: Constructor<SpriteComponent> & { readonly SizeMode: { readonly RAW: number } };
  readonly Button: Constructor<ButtonComponent> & { readonly Transition: { readonly SPRITE: number } };
  readonly Animation: Constructor<ClipPlayer>;
  /** An engine may know neither skeletons nor particles. */
  readonly sp?: { readonly Skeleton: Constructor<SkeletonPlayer> };
  readonly ParticleSystem2D?: Constructor<ParticleSystem>;
  readonly Tween: { stopAll(): void; stopAllByTarget(target: object): void };
  tween(target: LobbyNode): Tween;
  /** The class that packages know by this name. */
  classNamed(name: string): unknown;
  classNameOf(value: unknown): string;
}
