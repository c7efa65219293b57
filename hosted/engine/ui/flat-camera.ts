import { View, view, type Outlook } from '../frame/view';
import { Rect, Vec3, type XYZ } from '../math';
import { Component } from '../node/component';
import type { Node } from '../node/node';

/** Radians, where nothing is drawn nearer. */
const WIDTH_OF_SIGHT = Math.PI / 3;

/** How a flat camera turns what it sees into a picture. The page around a game may put itself around any of its methods. */
export class FlatLens {
  /** Radians from the lowest to the highest that is seen. */
  fov = WIDTH_OF_SIGHT;
  /** Half the height of what is seen without perspective. */
  halfHeight = 0;
  perspective = true;
  /** Width by height. */
  private aspect = 1;

  constructor(readonly node: Node) {}

  setFov(radians: number): void {
    this.fov = radians;
  }

  setHalfHeight(height: number): void {
    this.halfHeight = height;
  }

  /** For a picture of that size, of which only the shape counts. */
  updateMatrices(width: number, height: number): void {
    this.aspect = width / height;
  }

  /** What lies in the picture at some depth. */
  areaAt(z: number): Rect {
    const { x, y, z: eye } = this.node.getWorldPosition();
    const half = this.perspective ? Math.tan(this.fov / 2) * (eye - z) : this.halfHeight;
    return new Rect(x - half * this.aspect, y - half, half * 2 * this.aspect, half * 2);
  }

  /** Where a point of the world is seen in a picture of that size, from its lower left corner. Writes `out`. */
  worldToScreen(out: Vec3, { x, y, z = 0 }: XYZ, width: number, height: number): Vec3 {
    const area = this.areaAt(z);
    return out.set(((x - area.x) / area.width) * width, ((y - area.y) / area.height) * height, z);
  }

  /** The way back, for a point at the depth of its z. */
  screenToWorld(out: Vec3, { x, y, z = 0 }: XYZ, width: number, height: number): Vec3 {
    const area = this.areaAt(z);
    return out.set(area.x + (x / width) * area.width, area.y + (y / height) * area.height, z);
  }
}

/**
 * Looks straight at a flat scene from some way off: where one is, the ground lies as it sees the plane z = 0. Nodes with
 * `Depth` are as large as it sees them.
 */
export class FlatCamera extends Component implements Outlook {
  /** All that are enabled. The first that draws no texture shows the scene. */
  static readonly cameras: FlatCamera[] = [];

  /** What it draws into in place of the window. */
  targetTexture: object | null = null;
  zoomRatio = 1;
  #lens: FlatLens | undefined;

  get lens(): FlatLens {
    return (this.#lens ??= new FlatLens(this.node));
  }

  static get main(): FlatCamera | undefined {
    return FlatCamera.cameras.find(({ targetTexture }) => !targetTexture);
  }

  override onEnable(): void {
    FlatCamera.cameras.push(this);
    view.outlooks.add(this);
    view.on(View.EVENT_RESIZE, this.#align, this);
    view.on(View.EVENT_DESIGN, this.#align, this);
    this.alignWithScreen();
  }

  override onDisable(): void {
    FlatCamera.cameras.splice(FlatCamera.cameras.indexOf(this), 1);
    view.outlooks.delete(this);
    view.targetOff(this);
  }

  /** Through the object: the page may have put itself around the method since. */
  #align(): void {
    this.alignWithScreen();
  }

  /** Goes to where it sees the visible area from edge to edge. The engine calls it whenever that has changed. */
  alignWithScreen(): void {
    const { x, y, width, height } = view.visible;
    const zoom = this.zoomRatio > 0 ? this.zoomRatio : 1;
    const distance = height / 2 / Math.tan(WIDTH_OF_SIGHT / 2);
    this.lens.setFov(Math.atan(height / 2 / distance / zoom) * 2);
    this.lens.setHalfHeight(height / 2 / zoom);
    this.node.setRotation(0, 0, 0, 1);
    this.node.setWorldPosition(x + width / 2, y + height / 2, distance);
  }

  overlook(): Readonly<Rect> | undefined {
    const { main } = FlatCamera;
    if (!main) return undefined;
    const { width, height } = view.canvasSize;
    main.lens.updateMatrices(width, height);
    return main.lens.areaAt(0);
  }
}

const spot = new Vec3();

/** Shows its flat node as large, and as near the middle, as its depth makes it look. */
export class Depth extends Component {
  override lateUpdate(): void {
    const camera = FlatCamera.main;
    const { node } = this;
    if (!camera?.lens.perspective || !node.parent) return;
    const { z } = node.getWorldPosition(spot);
    const eye = camera.node.getWorldPosition();
    const share = eye.z / (eye.z - z);
    // What lies behind the eye isn't seen.
    node.view.visible = node.active && share > 0;
    const middle = node.parent.fromWorld(eye);
    const { position, scale } = node;
    node.view.at(middle.x + (position.x - middle.x) * share, -middle.y - (position.y - middle.y) * share);
    node.view.scale(scale.x * share, scale.y * share);
  }
}
