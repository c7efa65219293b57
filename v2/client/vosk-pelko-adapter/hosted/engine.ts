import type { Point } from '../../../src/records/geometry';
import type { Constructor, EngineNode, PageEngine } from '../../vosk-page/engine';

/*
 * What this page touches of the engine besides what all pages do. Names are the engine's own. Of two optional ones for the same
 * thing, each engine has one.
 */

export interface Point3 extends Point {
  readonly z: number;
}

/** A quaternion. */
export interface Turn extends Point3 {
  readonly w: number;
}

export interface EngineComponent {
  readonly node?: StageNode;
  unscheduleAllCallbacks?(): void;
}

export interface StageNode extends EngineNode {
  readonly parent: StageNode | null;
  readonly children: readonly StageNode[];
  /** Its place among its parent's children, the lowest first. */
  setSiblingIndex?(index: number): void;
  siblingIndex?: number;
  readonly scale: Point;
  setScale(x: number, y: number): void;
  removeFromParent(): void;
  /** As those of its `Transform`. */
  toWorld?(point: Point3): Point3;
  fromWorld?(point: Point3): Point3;
  on(type: string, callback: (event: TouchEvent) => void, target?: unknown): void;
  off(type: string, callback?: (event: TouchEvent) => void, target?: unknown): void;
}

/** Turns a point of its node's own space into one of the stage, and back. */
export interface Transform {
  convertToWorldSpaceAR?(point: Point3): Point3;
  convertToNodeSpaceAR?(point: Point3): Point3;
}

/** What a node's listener gets. */
export interface TouchEvent {
  readonly currentTarget: { readonly name: string };
}

/** A node that also stands and turns in depth. */
export interface SolidNode extends StageNode {
  readonly worldPosition: Point3;
  setWorldPosition(point: Point3): void;
  setWorldRotation(turn: Turn): void;
  setWorldScale(size: Point3): void;
  /** Within its parent. */
  setRotation(turn: Turn): void;
}

/** Of particles. */
export interface Emitter {
  readonly node?: SolidNode;
  stopEmitting?(): void;
}

export interface AnimationState {
  /** Seconds since the clip began. */
  time: number;
  /** Its share of what is seen, from 0 to 1. */
  weight?: number;
  setTime(seconds: number): void;
  /** Shows the present moment; a looping clip goes round. */
  sample(): void;
  /** The same for a looping clip, where an engine tells them apart. */
  simpleProcess?(): void;
  readonly clip?: Clip;
}

export interface Clip {
  /** Each with its second in the clip. */
  readonly events?: readonly { readonly frame?: number; readonly at?: number }[];
}

export interface AnimationComponent {
  play(clip: string): void;
  pause(): void;
  getState(clip: string): AnimationState | null;
  off(event: string, callback: unknown, target?: unknown): void;
}

export interface SpriteFrame {
  readonly name: string;
  /** Before it was trimmed. */
  readonly originalSize?: { readonly width: number; readonly height: number };
}

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** How the stage lies in the page. */
export interface EngineView {
  setOrientation?(orientation: number | undefined): void;
  /** By the policy of the screen settings. */
  setDesignResolutionSize?(width: number, height: number, policy: number): void;
  designSize?: Size;
  /** In pixels of the page. */
  setFrameSize?(width: number, height: number): void;
  frameSize?: Size;
  /** "canvas-resize" comes when the picture has another size. */
  on?(event: string, callback: () => void, target?: unknown): void;
  off?(event: string, callback: () => void, target?: unknown): void;
}

export interface RenderCamera {
  /** In shares of the picture. */
  setViewportInOrientedSpace?(area: Point & Size): void;
  setViewport?(area: Point & Size): void;
}

export interface Tween {
  to(seconds: number, targets: { scale: Point }): Tween;
  call(callback: () => void): Tween;
  start(): Tween;
}

export interface ButtonComponent {
  interactable: boolean;
}

export interface PelkoEngine extends PageEngine {
  readonly view: EngineView;
  /** An engine that holds landscape knows no other. */
  readonly macro: { readonly ORIENTATION_AUTO?: number; readonly ORIENTATION_LANDSCAPE?: number };
  readonly Button: Constructor<ButtonComponent>;
  readonly Tween: { stopAllByTarget(target: object): void };
  tween(target: StageNode): Tween;
  find(path: string): StageNode | null;
}
