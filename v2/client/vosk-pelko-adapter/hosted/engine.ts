import type { Point } from '../../../src/records/geometry';
import type { Constructor, EngineNode, PageEngine } from '../../vosk-page/engine';

/*
 * What this page touches of the engine besides what all pages do. Names are the engine's own.
 */

export interface Point3 extends Point {
  readonly z: number;
}

/** A quaternion. */
export interface Turn extends Point3 {
  readonly w: number;
}

export interface StageNode extends EngineNode {
  readonly parent: StageNode | null;
  readonly children: readonly StageNode[];
  /** Its place among its parent's children, the lowest first. */
  siblingIndex: number;
  readonly scale: Point;
  setScale(x: number, y: number): void;
  removeFromParent(): void;
  /** Turn a point of the node's own space into one of the stage, and back. They change and return it. */
  toWorld<Place extends Point>(point: Place): Place;
  fromWorld<Place extends Point>(point: Place): Place;
  on(type: string, callback: (event: TouchEvent) => void, target?: unknown): void;
  off(type: string, callback?: (event: TouchEvent) => void, target?: unknown): void;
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

export interface AnimationState {
  /** Seconds since the clip began. */
  time: number;
  /** Its share of what is seen, from 0 to 1. */
  weight?: number;
  setTime(seconds: number): void;
  /** Shows the present moment; a looping clip goes round. */
  sample(): void;
  readonly clip?: { readonly events?: readonly { readonly at: number }[] };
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
  setOrientation(orientation: number | undefined): void;
  /** All of it is always seen. */
  designSize: Size;
  /** In pixels of the page. An engine that follows its container need not read it. */
  frameSize?: Size;
  /** "canvas-resize" comes when the picture has another size. */
  on?(event: string, callback: () => void, target?: unknown): void;
  off?(event: string, callback: () => void, target?: unknown): void;
}

export interface RenderCamera {
  /** In shares of the picture. */
  setViewport(area: Point & Size): void;
}

interface Tween {
  to(seconds: number, targets: { scale: Point }): Tween;
  call(callback: () => void): Tween;
  start(): Tween;
}

export interface PelkoEngine extends PageEngine {
  readonly view: EngineView;
  /** An engine that holds landscape knows no other. */
  readonly macro: { readonly ORIENTATION_AUTO?: number; readonly ORIENTATION_LANDSCAPE?: number };
  readonly Button: Constructor<{ interactable: boolean }>;
  readonly Tween: { stopAllByTarget(target: object): void };
  tween(target: StageNode): Tween;
  find(path: string): StageNode | null;
}
