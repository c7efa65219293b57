/*
 * Describes the engine by types alone, so nothing here exists at run time and a wrong signature
 * shows only when the game runs. HostedEngine is the way in: its assetManager yields bundles,
 * bundles yield prefabs and fonts, and instantiate turns a prefab into nodes that carry
 * components. Members marked optional or nullable have to be checked before use.
 */
import type { Point } from '../../../src/records/geometry';

/*
 * As much of the hosted games' engine as this page touches. Names are the engine's own. Positions are those of the games'
 * stage of 1920x1080 points, with y upwards.
 */

export type Constructor<Type = unknown> = new (...parameters: never[]) => Type;

/**
 * Nodes form a tree. The children are read-only here, so the tree is changed through addChild,
 * parent or destroy.
 */
export interface EngineNode {
  name: string;
  active: boolean;
  /** Degrees, anticlockwise. */
  angle: number;
  parent: EngineNode | null;
  readonly children: readonly EngineNode[];
  /**
   * False once the node has been destroyed. Code that goes on after a wait has to look at it
   * before it touches the node.
   */
  readonly isValid: boolean;
  readonly position: Point;
  setPosition(x: number, y: number, z?: number): void;
  addChild(node: EngineNode): void;
  getChildByName(name: string): EngineNode | null;
  /**
   * Takes the class or its registered name, and gives null when the node has no such component.
   */
  getComponent<Type>(type: Constructor<Type> | string): Type | null;
  destroy(): void;
}

export interface EngineComponent {
  readonly node: EngineNode;
  readonly isValid: boolean;
  /**
   * The callback belongs to the component, and unscheduleAllCallbacks drops it if it hasn't run.
   */
  scheduleOnce(callback: () => void, seconds?: number): void;
  unscheduleAllCallbacks(): void;
}

export interface EngineColor {
  readonly r: number;
  readonly g: number;
  readonly b: number;
  readonly a: number;
}

export interface BitmapFont {
  readonly name: string;
  /**
   * The size may stand here, in fntConfig or in neither, so a reader needs a fallback.
   */
  readonly fontSize?: number;
  readonly fntConfig?: {
    readonly fontSize?: number;
    /** By character code. */
    readonly fontDefDictionary?: Readonly<Record<number, { readonly rect: { readonly height: number } }>>;
  };
}

export interface LabelComponent extends EngineComponent {
  string: string;
  font: BitmapFont | null;
  /**
   * While this is true the text is drawn with fontFamily, and font isn't used.
   */
  useSystemFont: boolean;
  fontFamily: string;
  fontSize: number;
  lineHeight: number;
  overflow: number;
  enableWrapText: boolean;
  color: EngineColor;
}

export interface AnimationState {
  readonly duration: number;
  time: number;
  wrapMode: number;
}

export interface AnimationComponent extends EngineComponent {
  play(name?: string): void;
  stop(): void;
  /**
   * Null when the component has no clip of that name.
   */
  getState(name: string): AnimationState | null;
}

/**
 * The asset counts only when error is null. After a failure it may be missing, although the type
 * doesn't say so.
 */
type Loaded<Type> = (error: Error | null, asset: Type) => void;

export interface AssetBundle {
  readonly name: string;
  /**
   * Gives only what has been loaded already, otherwise null; load fetches it and answers through
   * done.
   */
  get<Type>(path: string, type?: Constructor<Type>): Type | null;
  load<Type>(path: string, type: Constructor<Type>, done: Loaded<Type>): void;
}

/**
 * Has to call done once, with an error or with the content, or the load that asked for it never
 * ends.
 */
export type FileHandler = (url: string, options: unknown, done: Loaded<unknown>) => void;

/** How a game starts. `overrideSettings` goes before what its settings file says. */
export interface GameOptions {
  /** One of `DebugMode`. */
  readonly debugMode?: number;
  /** Address of the settings file, seen from the page. */
  readonly settingsPath: string;
  readonly overrideSettings: {
    readonly profiling: { readonly showFPS: boolean };
    /** In milliseconds. */
    readonly splashScreen: { readonly totalTime: number };
    readonly screen: { readonly orientation: 'landscape' };
  };
}

export interface HostedEngine {
  /**
   * Optional like Overflow below, so reading a value from it needs a check first.
   */
  readonly DebugMode?: { readonly ERROR: number };
  readonly Director: { readonly EVENT_AFTER_UPDATE: string };
  readonly director: {
    /**
     * The callback runs for the next such event only. To wait for another frame it must be
     * registered again.
     */
    once(event: string, callback: () => void): void;
    getScene(): EngineNode | null;
  };
  readonly game: {
    init(options: GameOptions): Promise<void>;
    run(): void;
    pause(): void;
  };
  readonly assetManager: {
    readonly downloader: {
      register(extension: string, handler: FileHandler): void;
      /**
       * The handlers in use, by extension. They are read-only here and are changed through
       * register.
       */
      readonly _downloaders: Readonly<Record<string, FileHandler>>;
    };
    /**
     * Null until loadBundle has brought the bundle in.
     */
    getBundle(name: string): AssetBundle | null;
    loadBundle(name: string, done: Loaded<AssetBundle>): void;
  };
  readonly view: { setOrientation(orientation: number): void };
  readonly macro: { readonly ORIENTATION_LANDSCAPE: number };
  readonly AnimationClip: { readonly WrapMode: { readonly Loop: number } };
  readonly Overflow?: { readonly SHRINK: number };
  readonly Prefab: Constructor<{ readonly data: EngineNode }>;
  readonly BitmapFont: Constructor<BitmapFont>;
  readonly Label: Constructor<LabelComponent>;
  readonly Animation: Constructor<AnimationComponent>;
  readonly Color: new (r: number, g: number, b: number, a?: number) => EngineColor;
  readonly Vec2: new (x: number, y: number) => Point;
  find(path: string): EngineNode | null;
  instantiate<Type>(original: Type): Type;
}
