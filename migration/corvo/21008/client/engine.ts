import type { Constructor } from '../../../../v2/client/vosk-page/engine';
import type { Point, Rect } from '../../../../v2/src/records/geometry';

/*
 * As much of the game's engine as the page around the game touches. A real package brings an engine of its own: what that one
 * calls otherwise, or doesn't have, costs only what it is for. The page has no types from elsewhere for it.
 */

export type { Constructor };

export interface Place extends Point {
  z?: number;
}

/** What a node's picture fills. Some engines keep it on the node, others on a component of its own. */
export interface Box {
  width: number;
  height: number;
  setContentSize(width: number, height: number): void;
  /** The share of the box that lies left of and below the node's origin. */
  readonly anchorPoint: Readonly<Point>;
  setAnchorPoint(x: number, y: number): void;
}

export interface EngineNode extends Partial<Box> {
  readonly name: string;
  active: boolean;
  readonly activeInHierarchy: boolean;
  /** False once it is destroyed. */
  readonly isValid: boolean;
  readonly parent: EngineNode | null;
  readonly children: readonly EngineNode[];
  readonly components?: readonly object[];
  readonly position: Readonly<Place>;
  /** One number where both sides have the same. */
  readonly scale: Readonly<Point> | number;
  setPosition(x: number, y: number, z?: number): void;
  setScale(x: number, y: number): void;
  /** A quaternion. */
  setRotation?(x: number, y: number, z: number, w: number): void;
  getComponent<Type>(type: Constructor<Type>): Type | null;
  /** Where a point of the world lies in the node's own space. */
  convertToNodeSpaceAR(point: Place): Place;
}

export interface EngineComponent {
  readonly node: EngineNode;
  readonly isValid: boolean;
}

// ── What is seen ─────────────────────────────────────────────────────────────────────────────────────────────────────

/** How the game's plane lies on the window. */
export interface View {
  /** All that is seen, in units of the plane. */
  readonly visible?: Readonly<Rect>;
  readonly viewport?: Readonly<Rect>;
  /** Pixels of the screen for each unit of the plane. */
  readonly scaleX?: number;
  readonly scaleY?: number;
  readonly frameSize?: Readonly<Size>;
  setDesignSize?(width: number, height: number, policy?: Policy): void;
  /** Turn points of the page into such of the plane, in place. */
  convertPoint?(point: Point): void;
  convertTouches?(touches: readonly Touch[]): void;
}

export interface Size {
  readonly width: number;
  readonly height: number;
}

export interface Touch {
  readonly point: Point;
  readonly previous: Point;
}

/** Says where the plane comes to lie on a canvas. */
export interface Policy {
  apply(canvas: Size, design: Size): { readonly scaleX: number; readonly scaleY: number; readonly viewport: Rect };
  /** The engine's last step: it has worked out what is seen. */
  applied?(view: View): void;
}

/** Looks at the scene from the front. */
export interface CameraComponent extends EngineComponent {
  /** What it draws into in place of the window. */
  readonly targetTexture: object | null;
  readonly zoomRatio: number;
  readonly lens: Lens;
  alignWithScreen(): void;
}

export interface Lens {
  readonly node: EngineNode;
  /** Radians from the lowest to the highest that is seen. */
  setFov(radians: number): void;
  setHalfHeight(height: number): void;
  updateMatrices(width: number, height: number): void;
  worldToScreen(out: Place, point: Place, width: number, height: number): Place;
  screenToWorld(out: Place, point: Place, width: number, height: number): Place;
}

export interface MaskComponent extends EngineComponent {
  readonly hasGraphics: boolean;
  /** Shapes the mask by the size and anchor of its node's box. */
  updateGraphics(): void;
}

export interface SpriteComponent extends EngineComponent {
  readonly spriteFrame: { readonly name: string } | null;
  sizeMode: number;
}

/** Keeps a node at the edges of its parent. */
export interface WidgetComponent {
  enabled: boolean;
}

// ── Skeletons ────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface SkeletonComponent extends EngineComponent {
  readonly skeleton: Figure | null;
  /** Whether its poses are recorded beforehand: then nobody can bend them. */
  animationCacheMode?: number;
}

export interface Figure {
  findBone(name: string): Bone | null | undefined;
  updateWorldTransform(): void;
}

export interface Bone extends Point {
  readonly parent?: Bone | null | undefined;
  readonly a: number;
  readonly b: number;
  readonly c: number;
  readonly d: number;
  updateWorldTransform?(): void;
}

// ── The engine ───────────────────────────────────────────────────────────────────────────────────────────────────────

export interface CorvoEngine {
  readonly director: {
    getScene(): EngineNode | null;
    on?(event: string, callback: () => void): void;
    off?(event: string, callback: () => void): void;
  };
  /** What it tells of each frame before the frame is drawn. */
  readonly Director?: { readonly EVENT_AFTER_UPDATE: string };
  /** By its path from the running scene. */
  find(path: string): EngineNode | null;
  readonly game?: { pause(): void };
  readonly AudioSource?: { stopAll(): void };
  readonly view?: View;
  readonly Rect?: new (x: number, y: number, width: number, height: number) => Rect;
  readonly ResolutionPolicy?: new () => Policy;
  readonly FlatCamera?: Constructor<CameraComponent> & { readonly cameras: readonly CameraComponent[] };
  /** Where boxes are components. */
  readonly UITransform?: Constructor<Box>;
  readonly Mask?: Constructor<MaskComponent>;
  readonly Sprite?: Constructor<SpriteComponent> & { readonly SizeMode: { readonly CUSTOM: number } };
  readonly Widget?: Constructor<WidgetComponent>;
  /** Keeps the pointer from what lies below a dialog. */
  readonly PointerShield?: Constructor;
  readonly sp?: {
    readonly Skeleton: Constructor<SkeletonComponent> & { readonly AnimationCacheMode?: { readonly REALTIME: number } };
  };
  /** Families of letters for words on the page, where the engine brings any. */
  pageFont?(): string;
}
