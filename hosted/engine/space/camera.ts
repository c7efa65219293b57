import { LAYERS } from '../../../v2/src/packages/layers';
import type { Lens } from '../../../v2/src/packages/model/space/lens';
import type { Turning } from '../../../v2/src/packages/model/space/vector';
import { view } from '../frame/view';
import { Color, Quat, Ray, Rect, Vec3, type XY, type XYZ } from '../math';
import { listed } from '../math/quat';
import { Component } from '../node/component';
import type { Node } from '../node/node';

const PROJECTIONS = { ORTHO: 0, PERSPECTIVE: 1 } as const;
/** Bits: 1 fills the picture with the camera's colour, 2 forgets how near everything before was. */
const CLEARS = { DONT_CLEAR: 0, DEPTH_ONLY: 6, SOLID_COLOR: 7 } as const;

const cameras = new Set<Camera>();
export const allCameras = (): ReadonlySet<Camera> => cameras;

const eye = new Vec3();
const turn = new Quat();
const point = new Vec3();

/**
 * Shows the meshes and particles whose layers it sees, on all that is seen of the flat scene or on a share of it. It looks
 * along its node's own -z. Points of the screen are those of the flat scene, as touches have them.
 */
export class Camera extends Component implements Lens {
  static readonly ProjectionType = PROJECTIONS;
  static readonly ClearFlag = CLEARS;

  projection: number = PROJECTIONS.PERSPECTIVE;
  /** Degrees from the lowest to the highest that is seen. */
  fov = 45;
  /** Half the height of what is seen without perspective. */
  orthoHeight = 540;
  near = 1;
  far = 1000;
  /** Pictures of a higher priority lie above the others. */
  priority = 0;
  /** The layers that it sees, one bit each. */
  visibility = ~LAYERS.UI_2D;
  clearFlags: number = CLEARS.DEPTH_ONLY;
  /** Its picture's place, in shares of all that is seen, from the lower left corner. */
  rect: Readonly<Rect> = new Rect(0, 0, 1, 1);
  color: Readonly<Color> = Color.BLACK;

  override onEnable(): void {
    cameras.add(this);
  }

  override onDisable(): void {
    cameras.delete(this);
  }

  sees({ layer }: Pick<Node, 'layer'>): boolean {
    return (this.visibility & layer) !== 0;
  }

  get perspective(): boolean {
    return this.projection === PROJECTIONS.PERSPECTIVE;
  }

  get halfHeight(): number {
    return this.perspective ? Math.tan((this.fov * Math.PI) / 360) : this.orthoHeight;
  }

  /** What its picture covers of the flat scene. */
  get area(): Rect {
    const { seen } = view;
    const { x, y, width, height } = this.rect;
    return new Rect(seen.x + x * seen.width, seen.y + y * seen.height, width * seen.width, height * seen.height);
  }

  get aspect(): number {
    const { width, height } = this.area;
    return width / height;
  }

  /** Where a point of the world is seen. Its z is how far in front of the camera it lies: what is behind has a negative one. */
  worldToScreen(at: XYZ, out = new Vec3()): Vec3 {
    this.#stand();
    turn.invert().rotate(out.set(at).subtract(eye));
    const depth = -out.z;
    const { x, y, width, height } = this.area;
    const scale = height / 2 / (this.perspective ? this.halfHeight * depth : this.halfHeight);
    return out.set(x + width / 2 + out.x * scale, y + height / 2 + out.y * scale, depth);
  }

  /** The way back, for a point that lies that far in front of the camera. */
  screenToWorld({ x, y, z = this.near }: XYZ, out = new Vec3()): Vec3 {
    this.#stand();
    const { x: left, y: below, width, height } = this.area;
    const scale = (this.perspective ? this.halfHeight * z : this.halfHeight) / (height / 2);
    return turn.rotate(out.set((x - left - width / 2) * scale, (y - below - height / 2) * scale, -z)).add(eye);
  }

  /** Everything that lies under a point of the screen. */
  screenPointToRay(x: number | XY, y = 0, out = new Ray()): Ray {
    if (typeof x !== 'number') return this.screenPointToRay(x.x, x.y, out);
    this.screenToWorld({ x, y, z: 0 }, out.origin);
    if (this.perspective) this.screenToWorld({ x, y, z: 1 }, out.direction).subtract(out.origin).normalize();
    else turn.rotate(out.direction.set(0, 0, -1));
    return out;
  }

  /** Where a point of the world is seen in the space of a node of the interface. */
  convertToUINode(at: XYZ, node: Node, out = new Vec3()): Vec3 {
    this.worldToScreen(at, point);
    point.z = 0;
    return out.set(node.fromWorld(point));
  }

  /** Writes where the eye is, and how it is turned. */
  standing(place: Vec3, turned: Turning): void {
    this.#stand();
    place.set(eye);
    listed(turn, turned);
  }

  /** Where the camera is now. */
  #stand(): void {
    this.node.getWorldPosition(eye);
    this.node.getWorldRotation(turn);
  }
}
