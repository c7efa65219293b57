/**
 * The stage engine's public face, written before its insides so that screens can be typed against it at once.
 * Each `declare` gives way to the class or function of the same name; nothing outside engine/ imports this file:
 * everybody imports `engine/index`.
 */

import type { Color } from './color';
import type { Matrix, Point, Rect } from './geometry';
import { SceneNode } from './node';
import type { PointerEvent } from './node-events';
import type { Texture } from './texture';

export type { Color };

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
