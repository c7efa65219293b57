import { Camera, director, Layers, UITransform, type Node, type Vec3 } from '../../../../../hosted/engine';
import { followView } from '../../../page/follow-view';

interface Place {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}

let camera: Camera | undefined;

const canvas = (): Node => {
  const found = director.getScene()?.getChildByName('Canvas');
  if (!found) throw new Error('Canvas is not set');
  return found;
};

const allCameras = () => director.getScene()?.getComponentsInChildren(Camera) ?? [];

/** Between the sea and the flat screen. */
export const CanvasUtil = {
  getCanvasUITransform: (): UITransform => canvas().getComponent(UITransform)!,

  /** The camera that sees the sea. It comes and goes with the battle. */
  checkCamera(): Camera {
    if (!camera?.isValid) camera = allCameras().find(({ node }) => node.layer === Layers.UI_3D);
    if (!camera) throw new Error('Camera is not set');
    return camera;
  },

  cleanCamera(): void {
    camera = undefined;
  },

  /** Where a node of the sea is seen on the canvas. */
  getVecPosition: (node: Node): Vec3 => CanvasUtil.getPointPosition(node.worldPosition),

  /** The same for a point of the sea. */
  getPointPosition: (point: Place): Vec3 => CanvasUtil.checkCamera().convertToUINode(point, canvas()),
};

const SHARE = { x: 0, y: 0, width: 1, height: 1 };

/** Keeps the whole design in sight, whatever the window is like. What lies beside it is the canvas's own. */
export const AdaptiveViewport = {
  /** Follows the window from now on. */
  start(): void {
    const flat = canvas().getComponentInChildren(Camera)!;
    followView(flat, ({ width, height, fit }) => {
      Object.assign(SHARE, {
        x: fit.x / width,
        y: fit.y / height,
        width: fit.width / width,
        height: fit.height / height,
      });
      AdaptiveViewport.fit();
    });
  },

  /** The sea's cameras show it in the design's place. */
  fit(): void {
    for (const each of allCameras()) if (each.perspective) each.rect = SHARE as Camera['rect'];
  },

  /** A view that has just come, with cameras of its own. */
  register(_view: Node): void {
    AdaptiveViewport.fit();
  },
};
