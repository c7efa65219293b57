import { LAYERS } from '../../src/packages/layers';
import type { LobbyEngine, LobbyNode } from './engine';

export const DESIGN = { width: 1920, height: 1080 };
const DEEP_SEA = [7, 29, 48] as const;

/** A node that the lobby's camera sees: an engine may put new ones on another layer. */
export function flatNode(engine: LobbyEngine, name: string): LobbyNode {
  const node = new engine.Node(name);
  node.layer = LAYERS.UI_2D;
  return node;
}

/** Runs a scene with nothing but a camera. Gives the node in the middle of the screen. */
export function openStage(engine: LobbyEngine): LobbyNode {
  const { width, height } = DESIGN;
  const scene = new engine.Scene('VoskOriginalLobbyOnly');
  const canvas = flatNode(engine, 'Canvas');
  canvas.addComponent(engine.UITransform).setContentSize(width, height);
  canvas.setPosition(width / 2, height / 2);
  const eye = flatNode(engine, 'LobbyCamera');
  eye.setPosition(0, 0, 1000);
  canvas.addChild(eye);
  const { ProjectionType, ClearFlag } = engine.Camera;
  const camera = Object.assign(eye.addComponent(engine.Camera), {
    projection: ProjectionType.ORTHO,
    orthoHeight: height / 2,
    near: 0,
    far: 2000,
    visibility: LAYERS.UI_2D,
    clearFlags: ClearFlag.SOLID_COLOR,
  });
  if ('color' in camera) camera.color = new engine.Color(...DEEP_SEA);
  const frame = canvas.addComponent(engine.Canvas);
  if ('cameraComponent' in frame) frame.cameraComponent = camera;
  scene.addChild(canvas);
  engine.director.runScene(scene);
  return canvas;
}
