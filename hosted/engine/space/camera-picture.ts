/*
 * Turns one camera's view of the solids into a layer of the flat scene. The constructor hands the
 * layer its list of draws and the arrays behind its shared uniforms, and each look writes new
 * values into those same objects, so they must never be replaced. A look places the layer first,
 * then computes the matrices, fills the background, and collects and sorts the draws. Solids have
 * to follow their nodes before that, which lookAround sees to.
 */
import { byPlace, MeshLayer, SceneNode } from '../../../engine/index';
import { SURFACE_TIME } from '../../../v2/src/packages/model/material/surface-program';
import { clipMatrix, sightMatrix } from '../../../v2/src/packages/model/space/lens';
import type { Turning } from '../../../v2/src/packages/model/space/vector';
import { view } from '../frame/view';
import { Vec3 } from '../math';
import type { NodeView } from '../node/node-view';
import type { Camera } from './camera';
import { allSolids, CLEAR, type SolidDraw } from './solid';

/**
 * Bits of the camera's clearFlags: DEPTH_ONLY is 6, which has the second but not the first, and
 * SOLID_COLOR is 7, which has both.
 */
const FILLS = 1;
const FORGETS = 2;

/** What one camera shows, as a layer among the scene's flat pictures. The stage draws it when it comes to it. */
export class CameraPicture {
  private readonly layer = new SceneNode('camera');
  private readonly draws: SolidDraw[] = [];
  private readonly matrix = new Float32Array(16);
  private readonly eye = new Float32Array(3);
  private readonly sight = new Float32Array(9);
  private readonly place = new Vec3();
  private readonly turn: Turning = [0, 0, 0, 1];
  private readonly time = new Float32Array(1);
  private readonly size = new Float32Array(2);
  private filled = '';

  constructor(
    private readonly camera: Camera,
    private readonly scene: NodeView,
  ) {
    const shared = new Map([
      ['u_camera', this.matrix],
      ['u_eye', this.eye],
      ['u_sight', this.sight],
      ['u_M7011ViewportSize', this.size],
      ['u_time', this.time],
      [SURFACE_TIME, this.time],
    ]);
    const clearsDepth = (camera.clearFlags & FORGETS) !== 0;
    new MeshLayer(this.layer, this.draws, { shared, clearsDepth });
    this.layer.input = 'off';
    scene.addUnder(this.layer);
  }

  /** Whether it is a part of that scene still. */
  isIn(scene: NodeView): boolean {
    // When this turns false, lookAround destroys the picture and makes a new one if the camera
    // still needs it.
    return this.scene === scene && !this.layer.destroyed;
  }

  /** Gathers what is to be seen now. */
  look(seconds: number): void {
    const { camera, layer, draws, eye, matrix } = this;
    const { x, y, width, height } = camera.area;
    // The area counts upwards from its lower left corner, the layer downwards from its upper left
    // one. An area with y 540 and height 540 has its top at 1080, so the layer goes to -1080.
    layer.at(x, -y - height).size(width, height).z = camera.priority;
    const isShare = width < view.seen.width || height < view.seen.height;
    layer.clip = isShare ? { x: 0, y: 0, width, height } : undefined;
    this.size[0] = width;
    this.size[1] = height;
    this.time[0] = seconds;
    camera.standing(this.place, this.turn);
    eye[0] = this.place.x;
    eye[1] = this.place.y;
    eye[2] = this.place.z;
    clipMatrix(camera, this.place, this.turn, matrix);
    sightMatrix(this.turn, this.sight);
    this.fill();
    draws.length = 0;
    for (const solid of allSolids()) if (camera.sees(solid.node)) solid.show(camera, draws);
    // Needs the matrix from above, and has to come before the sort. Opaque draws all get 0, so
    // depth doesn't order them.
    for (const draw of draws) draw.distance = draw.group === CLEAR ? this.distanceOf(draw.middle) : 0;
    draws.sort(byPlace);
  }

  /** Along the camera's line of sight, in any unit. */
  private distanceOf(middle: ArrayLike<number>): number {
    const { matrix } = this;
    // This is the third row of the clip matrix without its constant part, which is the same for
    // every draw and can't change their order.
    return middle[0]! * matrix[2]! + middle[1]! * matrix[6]! + middle[2]! * matrix[10]!;
  }

  private fill(): void {
    const { camera, layer } = this;
    const color = camera.clearFlags & FILLS ? camera.color.tint : '';
    const filled = [color, layer.width, layer.height].join();
    // The background is drawn again only when its colour or size differs. Without a colour the key
    // is still something like ",1920,1080", so the first look gets past the empty start value and
    // clears the drawing.
    if (filled === this.filled) return;
    this.filled = filled;
    layer.draw.clear();
    if (color) layer.draw.rect(0, 0, layer.width, layer.height, { fill: color });
  }

  destroy(): void {
    // The layer may be gone already, and then it isn't taken out of the scene a second time.
    if (!this.layer.destroyed) this.scene.removeUnder(this.layer);
    this.layer.destroy();
  }
}
