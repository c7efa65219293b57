import type { SceneNode } from '../../../../engine/index';
import { sampleClipProperty, type ClipProps } from '../package/sprite-clip';

/** How a node stands where its clip says nothing. Its y runs up. */
export interface RestPose {
  readonly x: number;
  readonly y: number;
  readonly scaleX: number;
  readonly scaleY: number;
}

export const PLAIN_POSE: RestPose = { x: 0, y: 0, scaleX: 1, scaleY: 1 };

/** Puts the node where its curves have it at a time in seconds. */
export function applyClipPose(node: SceneNode, props: ClipProps | undefined, at: number, rest: RestPose): void {
  const value = (key: string, component?: number) => sampleClipProperty(props, key, at, component);
  const x = value('x') ?? value('position', 0);
  const y = value('y') ?? value('position', 1);
  if (x !== undefined || y !== undefined) node.at(x ?? rest.x, -(y ?? rest.y));
  const across = value('scaleX') ?? value('scale', 0);
  const up = value('scaleY') ?? value('scale', 1);
  if (across !== undefined) node.scaleX = across;
  else if (up !== undefined) node.scaleX = rest.scaleX;
  if (up !== undefined) node.scaleY = up;
  else if (across !== undefined) node.scaleY = rest.scaleY;
  node.rotation = value('rotation') ?? node.rotation;
  const opacity = value('opacity');
  if (opacity !== undefined) node.alpha = Math.min(1, Math.max(0, opacity / 255));
}
