/**
 * The stage engine's public face, written before its insides so that screens can be typed against it at once.
 * Each `declare` gives way to the class or function of the same name; nothing outside engine/ imports this file:
 * everybody imports `engine/index`.
 */

export interface Point {
  x: number;
  y: number;
}
export interface Rect extends Point {
  width: number;
  height: number;
}
/** x' = a·x + c·y + tx, y' = b·x + d·y + ty. */
export interface Matrix {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}
/** "#rrggbb", "#rrggbbaa" or "rgba(r, g, b, a)". */
export type Color = string;
export type BlendMode = 'normal' | 'add' | 'multiply' | 'screen' | 'erase';

// ── Nodes ────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface NodeEvents {
  /** The node's subtree entered or left the stage. Not sent for changes of `visible`. */
  displayed: void;
  undisplayed: void;
  destroyed: void;
  down: PointerEvent;
  move: PointerEvent;
  up: PointerEvent;
  click: PointerEvent;
  /** The pointer came over, or left, the node or its subtree. */
  over: PointerEvent;
  out: PointerEvent;
  wheel: PointerEvent;
}

export interface PointerEvent {
  readonly type: 'down' | 'move' | 'up' | 'click' | 'over' | 'out' | 'wheel';
  readonly pointerId: number;
  /** Stage coordinates. */
  readonly x: number;
  readonly y: number;
  readonly deltaY: number;
  /** The innermost node hit, and the one whose listener is running. */
  readonly target: SceneNode;
  readonly currentTarget: SceneNode;
  /** False for a click raised by code. */
  readonly trusted: boolean;
  /** Neither ancestors nor the stage see the event after this. */
  stop(): void;
}

/**
 * How a node takes the pointer: over its whole box; through it, so that only its children are hit; or not at all,
 * its subtree included. The default is 'through'.
 */
export type InputMode = 'box' | 'through' | 'off';

/** Limits only its own node, edges included, in the node's coordinates; never its children. */
export type HitArea = Rect | ((x: number, y: number) => boolean);

/** The one kind of node: its own retained drawing, and children above that drawing. */
export declare class SceneNode {
  constructor(name?: string);
  name: string;
  x: number;
  y: number;
  /** The layout and hit box. Setting it never scales, clips or moves anything. */
  width: number;
  height: number;
  pivotX: number;
  pivotY: number;
  /** Negative mirrors. */
  scaleX: number;
  scaleY: number;
  /** Degrees, clockwise. */
  rotation: number;
  /** Multiplies down the tree. */
  alpha: number;
  visible: boolean;
  /** Order among siblings; ties by child index. */
  z: number;
  blend: BlendMode;
  at(x: number, y: number): this;
  size(width: number, height: number): this;
  scale(x: number, y?: number): this;
  pivot(x: number, y: number): this;
  /** Takes position, scale, rotation and skew from a matrix; its values are copied. */
  setMatrix(matrix: Matrix): void;

  readonly parent: SceneNode | undefined;
  readonly children: readonly SceneNode[];
  /** Adds on top, or at an index. A node that has a parent already moves, keeping its own x, y and scale. */
  add<T extends SceneNode>(child: T, index?: number): T;
  addBelow<T extends SceneNode>(child: T, sibling: SceneNode): T;
  addAbove<T extends SceneNode>(child: T, sibling: SceneNode): T;
  /** Takes the node out of its parent without destroying it. */
  detach(): void;
  /** The first direct child of that name. */
  child(name: string): SceneNode | undefined;
  /** This node and everything below it, parents first. */
  walk(): IterableIterator<SceneNode>;
  contains(node: SceneNode): boolean;
  destroyChildren(): void;
  /** Destroys the subtree, spares textures, may be repeated. `destroyed` stays readable on every node of it. */
  destroy(): void;
  readonly destroyed: boolean;
  readonly displayed: boolean;

  /** The node's own drawing. */
  readonly draw: Drawing;
  /** Shows only what lies in this rectangle of the node's space. May change every frame. */
  clip: Rect | undefined;
  /** Shows the node only where the mask's pixels are; read it, replace it, put it back. */
  mask: SceneNode | undefined;
  /** Reading gives back the very list that was set. */
  filters: readonly ColorMatrixFilter[] | undefined;

  input: InputMode;
  hitArea: HitArea | undefined;
  on<K extends keyof NodeEvents>(type: K, listener: (event: NodeEvents[K]) => void): () => void;
  once<K extends keyof NodeEvents>(type: K, listener: (event: NodeEvents[K]) => void): () => void;
  /** Runs the ordinary click listeners, ancestors included, as a canvas click would. */
  click(): void;

  toStage(point: Point): Point;
  fromStage(point: Point): Point;
  /** Converts a point of this node's space into another node's. */
  toNode(point: Point, other: SceneNode): Point;
  /** Bounds of the own drawing alone, in the node's space. */
  drawingBounds(): Rect;
  /** Bounds of all visible drawing of the subtree, in this node's space or another's. */
  bounds(space?: SceneNode): Rect;

  /** Scripts run while this is true; apart from `visible`. */
  active: boolean;
  addScript<T extends NodeScript>(script: T): T;
  script<T extends NodeScript>(type: abstract new (...parameters: never[]) => T): T | undefined;
}

export declare abstract class NodeScript {
  /** Set while the script is on a node. */
  readonly node: SceneNode;
  onUpdate?(now: number): void;
  onDisable?(): void;
  onDestroy?(): void;
}

// ── Drawing ──────────────────────────────────────────────────────────────────────────────────────────────────────

export interface ImageOptions {
  alpha?: number;
  /** Multiplies the picture's colours. */
  tint?: Color;
  blend?: BlendMode;
  matrix?: Matrix;
  /** Texture coordinates 0 to 1 of the corners: top-left, top-right, bottom-right, bottom-left. */
  uvs?: ArrayLike<number>;
}

export interface ShapeStyle {
  fill?: Color;
  line?: Color;
  lineWidth?: number;
}

/** A triangle list that is drawn from the caller's own arrays: rewrite them in place, then call `changed()`. */
export interface Triangles {
  changed(): void;
}

/** Commands are kept in order until `clear()`. A missing texture draws nothing and raises nothing. */
export declare class Drawing {
  readonly empty: boolean;
  clear(): this;
  /** Stretches the picture into the rectangle; its own size where none is given. */
  image(
    texture: Texture | undefined,
    x: number,
    y: number,
    width?: number,
    height?: number,
    options?: ImageOptions,
  ): this;
  /** Repeats the picture over the rectangle. */
  tile(texture: Texture | undefined, x: number, y: number, width: number, height: number): this;
  /** Insets left, top, right, bottom, in pixels of the picture. */
  nineSlice(
    texture: Texture | undefined,
    insets: readonly [number, number, number, number],
    x: number,
    y: number,
    width: number,
    height: number,
  ): this;
  rect(x: number, y: number, width: number, height: number, style: ShapeStyle): this;
  roundRect(x: number, y: number, width: number, height: number, radius: number, style: ShapeStyle): this;
  circle(x: number, y: number, radius: number, style: ShapeStyle): this;
  line(fromX: number, fromY: number, toX: number, toY: number, color: Color, width?: number): this;
  polygon(points: ArrayLike<number>, style: ShapeStyle): this;
  triangles(
    texture: Texture | undefined,
    positions: Float32Array,
    uvs: Float32Array,
    indices: Uint16Array,
    options?: Pick<ImageOptions, 'alpha' | 'tint' | 'blend' | 'matrix'>,
  ): Triangles;
}

export declare class ColorMatrixFilter {
  /** Four rows of red, green, blue, alpha and an offset of 0 to 255. */
  constructor(values: readonly number[]);
  readonly values: readonly number[];
}

// ── Text ─────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface TextStyle {
  font?: string;
  size?: number;
  bold?: boolean;
  color?: Color;
  outline?: { color: Color; width: number };
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'middle' | 'bottom';
  /** Extra pixels between lines. */
  leading?: number;
  wrap?: boolean;
  /** What happens to text that is larger than the label's box. 'visible' is the default. */
  overflow?: 'visible' | 'shrink' | 'hidden' | 'ellipsis';
}

/** A node with a text laid out in its box; without a width or height it takes the text's own size for that side. */
export declare class Label extends SceneNode {
  constructor(text?: string, style?: TextStyle & { width?: number; height?: number; name?: string });
  text: string;
  style: Readonly<TextStyle>;
  /** Changes only what is named. */
  restyle(style: TextStyle): this;
  /** A loaded bitmap font draws the text, scaled to the label's size and untinted; undefined goes back to the plain font. */
  bitmapFont: BitmapFont | undefined;
  readonly textWidth: number;
  readonly textHeight: number;
}

/** One line of input laid over the canvas. */
export declare class TextInput extends SceneNode {
  constructor(style?: TextStyle & { prompt?: string; promptColor?: Color; password?: boolean; maxLength?: number });
  text: string;
  prompt: string;
  focus(): void;
  blur(): void;
  onChange(listener: (text: string) => void): () => void;
  onEnter(listener: () => void): () => void;
  onFocus(listener: (focused: boolean) => void): () => void;
}

// ── Textures and loading ─────────────────────────────────────────────────────────────────────────────────────────

export declare class Texture {
  readonly width: number;
  readonly height: number;
  /** Identity of the picture behind all cuts. It changes when a url is loaded anew. */
  readonly source: object;
  readonly destroyed: boolean;
  /** A part of the picture. `turned`: stored a quarter turn clockwise, in height × width pixels. Made once per source and rectangle. */
  cut(x: number, y: number, width: number, height: number, turned?: boolean): Texture;
  /** Corners as `ImageOptions.uvs` takes them. */
  readonly uvs: readonly number[];
}

export declare class BitmapFont {
  readonly lineHeight: number;
  has(character: string): boolean;
  measure(text: string): number;
}

export type AssetKind = 'image' | 'json' | 'text' | 'bytes' | 'font';
export type AssetRequest = string | { url: string; kind: AssetKind };

/** Supplies the bytes of every asset; a native shell puts its own here. */
export interface AssetSource {
  bytes(url: string): Promise<ArrayBuffer>;
}

export interface Assets {
  source: AssetSource;
  /**
   * Takes each url once and settles when all have ended; the result lists the urls that failed, and those may be asked
   * for again. The kind follows the extension (png, jpg, webp: image; json; fnt: bitmap font in text form; else bytes).
   */
  load(requests: Iterable<AssetRequest>, progress?: (done: number, of: number) => void): Promise<string[]>;
  /** What is loaded now, or nothing; these never start a load. */
  texture(url: string): Texture | undefined;
  json<T = unknown>(url: string): T | undefined;
  text(url: string): string | undefined;
  bytes(url: string): ArrayBuffer | undefined;
  font(url: string): BitmapFont | undefined;
  /** Forgets a url and frees its picture; cuts of it read `destroyed`. */
  release(url: string): void;
  /** A texture from a page canvas or picture, under a name of its own. */
  adopt(name: string, picture: HTMLCanvasElement | ImageBitmap | HTMLImageElement): Texture;
}
export declare const assets: Assets;

// ── Stage, frames, tweens ────────────────────────────────────────────────────────────────────────────────────────

export interface StageEvents {
  resize: void;
  visibility: boolean;
  focus: void;
  blur: void;
  keydown: KeyboardEvent;
  keyup: KeyboardEvent;
  /** Every pointer event that no node stopped. */
  down: PointerEvent;
  move: PointerEvent;
  up: PointerEvent;
  /** The pointer left the canvas. */
  leave: void;
}

export interface StageOptions {
  container?: HTMLElement;
  background?: Color;
  /** 'landscape' turns the stage by 90 degrees on a window that is higher than wide. */
  orientation?: 'landscape' | 'free';
  /** Off for tests that render frame by frame through `Stage.step`. */
  autoStart?: boolean;
}

export interface Stage {
  readonly root: SceneNode;
  readonly canvas: HTMLCanvasElement;
  /** Size in stage pixels, after the turn. */
  readonly width: number;
  readonly height: number;
  readonly turn: 0 | 90 | -90;
  readonly visible: boolean;
  readonly pointer: Readonly<Point>;
  /** Counts rendered frames. */
  readonly frame: number;
  /** Stage point of a point of the window, and back; both follow the turn. */
  fromWindow(point: Point): Point;
  toWindow(point: Point): Point;
  on<K extends keyof StageEvents>(type: K, listener: (event: StageEvents[K]) => void): () => void;
  /** Runs one frame now. */
  step(now?: number): void;
  /** The pixels of the stage or of a part of it, four bytes each. */
  pixels(area?: Rect): Uint8ClampedArray;
  destroy(): void;
}
export declare function startStage(options?: StageOptions): Promise<Stage>;
/** The running stage; throws "STAGE_NOT_STARTED" before `startStage` has ended. */
export declare function stage(): Stage;

/**
 * Frame callbacks, timers and tweens belong to an owner object and end with `clear(owner)`. An error in one is reported
 * and never stops the others. `now` is wall-clock milliseconds.
 */
export interface Frames {
  each(owner: object, callback: (now: number, delta: number) => void): void;
  /** Runs after all frame callbacks, right before the picture is drawn. */
  beforeRender(owner: object, callback: (now: number) => void): void;
  after(owner: object, ms: number, callback: () => void): void;
  every(owner: object, ms: number, callback: () => void): void;
  tween(
    owner: object,
    node: SceneNode,
    to: { x?: number; y?: number; scaleX?: number; scaleY?: number; alpha?: number; rotation?: number },
    ms: number,
    options?: { ease?: (share: number) => number; delay?: number; done?: () => void },
  ): void;
  clear(owner: object): void;
  /** Ends the tweens of one node. */
  still(node: SceneNode): void;
  readonly delta: number;
  onError: (error: unknown) => void;
}
export declare const frames: Frames;

// ── Sound ────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface SoundChannel {
  volume: number;
  readonly paused: boolean;
  /** Also true after a natural end. */
  readonly stopped: boolean;
  pause(): void;
  resume(): void;
  stop(): void;
}

/** Makes the channels; a native shell puts its own here. */
export interface SoundPort {
  play(url: string, options: { loops: number; volume: number; ended: () => void }): SoundChannel | undefined;
}

export interface Sound {
  port: SoundPort;
  /** `loops` 0 is endless. Nothing comes back where the sound can't be played. */
  play(url: string, options?: { loops?: number; volume?: number; ended?: () => void }): SoundChannel | undefined;
  /** One looping track; a new one replaces it. */
  music(url: string | undefined, volume?: number): SoundChannel | undefined;
  stopAll(): void;
  /** For a real gesture to resume. */
  readonly context: AudioContext | undefined;
  /** The page has the focus again. */
  focused(): void;
}
export declare const sound: Sound;
