import {
  DepthTarget,
  MeshLayer,
  SceneNode,
  ShaderError,
  stageHasDepth,
  TargetView,
  type DepthFormat,
  type DrawList,
  type SharedNumbers,
} from '../../../engine/index';
import type { M7011Camera } from '../../../v2/src/packages/model';
import type { MeshViewport } from './materials/mesh-materials';

/** Where the depth pass draws to. */
export interface DepthOutput {
  /** Shows the picture among the room's layers. */
  readonly node: SceneNode;
  /** Given where materials must draw straight onto the stage. */
  readonly viewport?: MeshViewport;
  readonly format?: DepthFormat;
  paint(): void;
  dispose(): void;
}

/** What is painted, and the numbers that all materials may ask for. */
export interface Painted {
  readonly draws: DrawList;
  readonly shared: SharedNumbers;
}

function outputNode({ width, height }: M7011Camera): SceneNode {
  const node = new SceneNode('M7011DepthWorld').size(width, height);
  node.input = 'off';
  node.visible = false;
  return node;
}

/** A picture of its own that the node shows. */
function offscreenOutput(camera: M7011Camera, { draws, shared }: Painted, format: DepthFormat): DepthOutput {
  const target = DepthTarget.create(camera.width, camera.height, format);
  const node = outputNode(camera);
  new TargetView(node, target);
  return {
    node,
    format,
    paint: () => target.paint(draws, shared),
    dispose() {
      node.destroy();
      target.destroy();
    },
  };
}

/** The stage's own depth buffer. The stage draws the list by itself, when it comes to the node. */
function stageOutput(camera: M7011Camera, { draws, shared }: Painted): DepthOutput {
  if (!stageHasDepth()) throw new Error('M7011_STAGE_DEPTH_UNAVAILABLE');
  const node = outputNode(camera);
  new MeshLayer(node, draws, { shared, clearsDepth: true });
  return { node, viewport: camera, paint() {}, dispose: () => node.destroy() };
}

/** A way to draw, and what the log says when the pass has to change to it. */
export interface OutputWay {
  open(camera: M7011Camera, painted: Painted): DepthOutput;
  readonly taken: string;
  readonly failed: string;
}

/** From the best depth buffer to the last that will do. */
export const DEPTH_24: OutputWay = {
  open: (camera, painted) => offscreenOutput(camera, painted, 'depth24'),
  taken: 'M7011 using DEPTH_24',
  failed: 'M7011 DEPTH_24 unavailable',
};
export const DEPTH_16: OutputWay = {
  open: (camera, painted) => offscreenOutput(camera, painted, 'depth16'),
  taken: 'M7011 depth pass retry with DEPTH_16',
  failed: 'M7011 DEPTH_16 retry unavailable',
};
export const STAGE_DEPTH: OutputWay = {
  open: stageOutput,
  taken: 'M7011 using stage depth after offscreen failure',
  failed: 'M7011 stage depth unavailable',
};

const REASON = 100;
const SHADER_REASON = 300;

/** The code of a failure, and what the graphics card said of it. */
export function reasonOf(error: unknown): string {
  const message = error instanceof Error ? error.message : String(error);
  if (error instanceof ShaderError) return `M7011_SHADER_COMPILE:${message.slice(0, SHADER_REASON)}`;
  return message.startsWith('FRAMEBUFFER_') ? `M7011_${message}` : message;
}

export const shortReason = (error: unknown): string => reasonOf(error).slice(0, REASON);
