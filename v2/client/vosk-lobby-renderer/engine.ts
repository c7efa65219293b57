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
 * What the lobby's page touches of the engine besides what the games' own pages do. Names are the engine's own. Of two optional
 * ones for the same thing, each engine has one.
 */

export type { Constructor };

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
  /** The bit by which cameras know whether they see it. */
  layer: number;
  getChildByName(name: string): LobbyNode | null;
  getComponents<Type>(type: Constructor<Type>): Type[];
  addComponent<Type extends object>(type: Constructor<Type> | string): Type;
  removeFromParent(): void;
  on(type: string, callback: () => void): void;
  /** Without a callback all listeners of the event go. */
  off(type: string): void;
}

export interface LobbyBundle extends AssetBundle {
  /** By the last part of its path. An engine without it loads scenes as it does all else. */
  loadScene?(name: string, done: (error: Error | null, asset: SceneAsset) => void): void;
}

export interface SceneAsset {
  readonly scene: LobbyNode;
}

export interface Transform extends Size {
  setContentSize(width: number, height: number): void;
}

export interface CanvasComponent extends Component {
  /** An engine without it fits its flat scene into the window by itself. */
  cameraComponent?: CameraComponent | null;
}

export interface CameraComponent extends Component {
  projection: number;
  /** Half the height of what is seen. */
  orthoHeight: number;
  near: number;
  far: number;
  /** The layers that it sees. */
  visibility: number;
  clearFlags: number;
  /** Of the ground behind all that it sees; an engine may call it otherwise, and shows its own then. */
  color?: LabelComponent['color'];
}

export interface SpriteFrame {
  /** With the clear borders that were cut off. */
  readonly originalSize: Size;
  readonly texture?: object | undefined;
}

export interface SpriteComponent {
  spriteFrame: SpriteFrame | null;
  sizeMode: number;
  trim: boolean;
}

export interface ButtonComponent {
  interactable: boolean;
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

export interface Clip {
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
  readonly skeletonData: SkeletonData | null;
  setAnimation(track: number, name: string, loop: boolean): void;
}

export interface SkeletonData {
  readonly animations?: readonly { readonly name: string }[];
}

export interface ParticleSystem {
  enabled: boolean;
  resetSystem(): void;
}

export interface Tween {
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
  readonly view: HostedEngine['view'] & {
    /** Shows the picture that fills the scene beside it, too. */
    readonly surroundings?: { show(ground: object | undefined): void };
  };
  readonly Prefab: Constructor<{ readonly data: LobbyNode }>;
  readonly SceneAsset: Constructor<SceneAsset>;
  readonly SpriteFrame: Constructor<SpriteFrame>;
  readonly UITransform: Constructor<Transform>;
  readonly Canvas: Constructor<CanvasComponent>;
  readonly Camera: Constructor<CameraComponent> & {
    readonly ProjectionType: { readonly ORTHO: number };
    readonly ClearFlag: { readonly SOLID_COLOR: number };
  };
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
  /** Classes by the names that packages know them by. */
  readonly js?: { getClassByName(name: string): unknown };
  classNamed?(name: string): unknown;
  classNameOf?(value: object): string;
}
