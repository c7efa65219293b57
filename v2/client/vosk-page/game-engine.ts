import type { Point } from '../../src/records/geometry';
import type { Constructor, EngineNode, PageEngine } from './engine';

/*
 * What the first family's pages touch of the engine besides what all pages do. Names are the engine's own.
 */

export type { Constructor, EngineNode };

export interface EngineComponent {
  readonly node: EngineNode;
  readonly isValid: boolean;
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
  getState(name: string): AnimationState | null;
}

/** Keeps nodes for the next use. */
export interface NodePool {
  size(): number;
  get(): unknown;
  put(node: never): void;
  clear(): void;
}

type Loaded<Type> = (error: Error | null, asset: Type) => void;

export interface AssetBundle {
  readonly name: string;
  get<Type>(path: string, type?: Constructor<Type>): Type | null;
  load<Type>(path: string, type: Constructor<Type>, done: Loaded<Type>): void;
  /** Gives an asset before its pictures have come. An engine may lack it. */
  read?<Type>(path: string, type: Constructor<Type>, pictures: 'late'): Promise<Type>;
}

export type FileHandler = (url: string, options: unknown, done: Loaded<unknown>) => void;

export interface HostedEngine extends PageEngine {
  readonly assetManager: {
    readonly downloader: {
      register(extension: string, handler: FileHandler): void;
      readonly _downloaders: Readonly<Record<string, FileHandler>>;
    };
    getBundle(name: string): AssetBundle | null;
    loadBundle(name: string, done: Loaded<AssetBundle>): void;
    /** Of assets that came before their pictures: loads those of a node, but of nothing that is hidden below it. */
    loadSeenImages?(node: EngineNode): Promise<void>;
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
