import type { SceneNode } from '../../../../../../engine/index';
import { drawVoskArt, type VoskFrameArt } from '../../../../kit/picture/frame-art';
import { ownPose } from '../../../../kit/picture/changed-pose';

/** Written anew for each particle. */
const pose = ownPose();

/** Adds a picture to the node's drawing: turned clockwise, its middle on the point. */
export function drawParticle(
  node: SceneNode,
  art: VoskFrameArt,
  x: number,
  y: number,
  scaleX: number,
  scaleY: number,
  degrees: number,
  alpha: number,
  tint: string,
): void {
  const angle = (degrees * Math.PI) / 180;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const { matrix } = pose;
  matrix.a = cos * scaleX;
  matrix.b = sin * scaleX;
  matrix.c = -sin * scaleY;
  matrix.d = cos * scaleY;
  matrix.tx = x;
  matrix.ty = y;
  pose.alpha = alpha;
  pose.tint = tint;
  drawVoskArt(node, art, -art.offsetX, -art.offsetY, 1, pose);
}
