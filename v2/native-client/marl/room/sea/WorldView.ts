import type { Point, Rect } from '../../../../../engine/index';
import type { MarlBounds } from '../../../../src/mirror-marl/records';
import { mirrorMarlWideCamera, type MarlCamera } from '../../../../src/mirror-marl/world/camera';
import { fail } from '../../../../src/primitives';

const SEA = { width: 1280, height: 720 };
/** The middle of the sea. */
export const WORLD_CENTRE: Point = { x: SEA.width / 2, y: SEA.height / 2 };

const degrees = (radians: number) => (radians * 180) / Math.PI;

/**
 * How the world lies on the screen. Players in the two upper seats see it turned by half a turn, so that everybody's own
 * cannon is at the bottom. Points of the world have their y upwards.
 */
export class WorldView {
  private camera: MarlCamera | undefined;
  private middle: Point = WORLD_CENTRE;
  /** Turned by half a turn. */
  rotated = false;

  constructor(private readonly bounds: MarlBounds) {}

  /** An upright screen shows nothing of the world. */
  layout(full: Rect, seat: number, insets: { readonly top?: number; readonly bottom?: number } = {}): void {
    const { x, y, width, height } = full;
    this.middle = { x: x + width / 2, y: y + height / 2 };
    this.rotated = seat >= 2;
    this.camera = width > height ? mirrorMarlWideCamera(width, height, insets) : undefined;
  }

  /** The world is shown. Everything that asks for a point on the screen asks this first. */
  get visible(): boolean {
    return this.camera !== undefined;
  }

  get scale(): number {
    return this.camera?.scale ?? 1;
  }

  toScreen(point: Point): Point {
    return this.displayPoint(this.turn(point));
  }

  /** Where something stands that keeps its place on the screen, whichever way the world is turned. */
  displayPoint({ x, y }: Point): Point {
    const { scale, centerX, centerY } = this.camera ?? fail('MARL_NATIVE_VIEWPORT_MISSING');
    return { x: this.middle.x + (x - centerX) * scale, y: this.middle.y - (y - centerY) * scale };
  }

  /** The point of the world under a point of the screen; nothing outside the world. */
  aimAt({ x, y }: Point): Point | undefined {
    if (!this.camera || !Number.isFinite(x) || !Number.isFinite(y)) return undefined;
    const { scale, centerX, centerY } = this.camera;
    const point = this.turn({ x: centerX + (x - this.middle.x) / scale, y: centerY - (y - this.middle.y) / scale });
    const { minX, maxX, minY, maxY } = this.bounds;
    const isInside = point.x >= minX && point.x <= maxX && point.y >= minY && point.y <= maxY;
    return isInside ? point : undefined;
  }

  /** Degrees on the screen of a direction in the world: 0 is up, positive turns clockwise. */
  shotRotation({ x, y }: Point): number {
    return degrees(Math.atan2(x, y)) + (this.rotated ? 180 : 0);
  }

  /** The seat as it shows on the screen: 0 and 1 below, 2 and 3 above; odd ones on the right. */
  displaySeat(seat: number): number {
    return this.rotated ? 3 - seat : seat;
  }

  private turn({ x, y }: Point): Point {
    return this.rotated ? { x: SEA.width - x, y: SEA.height - y } : { x, y };
  }
}
