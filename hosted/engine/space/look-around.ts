import type { Scene } from '../node/scene';
import { allCameras, type Camera } from './camera';
import { CameraPicture } from './camera-picture';
import { allSolids } from './solid';
import { beginPicture } from './world-matrix';

const pictures = new Map<Camera, CameraPicture>();
/** Above every camera's picture. */
const TOP = Number.MAX_SAFE_INTEGER;

/**
 * Before the stage draws: lets every camera see how the scene stands. Cameras of the interface have nothing to draw, and only
 * say where it lies.
 */
export function lookAround(scene: Scene | null, seconds: number): void {
  const cameras = allCameras();
  for (const [camera, picture] of pictures) {
    if (cameras.has(camera) && scene && picture.isIn(scene.view)) continue;
    picture.destroy();
    pictures.delete(camera);
  }
  if (!scene || !cameras.size) return;
  beginPicture();
  let visible = 0;
  let seen = 0;
  for (const { visibility } of cameras) visible |= visibility;
  for (const solid of allSolids()) {
    const { layer } = solid.node;
    if (!(layer & visible)) continue;
    seen |= layer;
    solid.follow();
  }
  for (const camera of cameras) {
    // The interface alone needs no picture of its own.
    if (!(camera.visibility & seen) && !pictures.has(camera)) continue;
    let picture = pictures.get(camera);
    if (!picture) pictures.set(camera, (picture = new CameraPicture(camera, scene.view)));
    picture.look(seconds);
  }
  if (!pictures.size) return;
  for (const child of scene.children) {
    const z = heightOf(child.layer, cameras);
    if (child.view.z !== z) child.view.z = z;
  }
}

/**
 * Flat pictures lie as high as the uppermost camera that sees them. Those that show the interface alone count first: 3D cameras
 * see most layers, whether they have anything there or not. What no camera sees lies over everything.
 */
function heightOf(layer: number, cameras: Iterable<Camera>): number {
  let flat = -TOP;
  let deep = -TOP;
  for (const camera of cameras) {
    if (!(camera.visibility & layer)) continue;
    if (pictures.has(camera)) deep = Math.max(deep, camera.priority);
    else flat = Math.max(flat, camera.priority);
  }
  if (flat !== -TOP) return flat;
  return deep === -TOP ? TOP : deep;
}
