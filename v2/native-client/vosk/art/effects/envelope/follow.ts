import type { SceneNode } from '../../../../../../engine/index';
import type { Pose } from '../../../../kit/picture/frame-art';

/** Puts a node where a picture is. */
export function follow(node: SceneNode, pose: Pose | undefined): void {
  node.visible = !!pose && pose.alpha > 0;
  if (!pose || !node.visible) return;
  node.setMatrix(pose.matrix);
  node.alpha = pose.alpha;
}
