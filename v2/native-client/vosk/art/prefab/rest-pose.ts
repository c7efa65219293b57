/*
 * Turns a prefab node's record into the pose it has before anything moves it, with a default for
 * each value that is missing.
 */
import type { AssetRecord } from '../../../../src/packages';
import type { Fields } from '../../../../src/packages/model/records';
import type { RestPose } from './PoseLayer';
import { component, rgba, vector } from './values';

/** How a prefab has one of its nodes. */
export function restPoseOf(document: AssetRecord, node: Fields, sprite?: Fields): RestPose {
  const [x = 0, y = 0] = vector(node._lpos, [0, 0, 0]);
  const [, , angle = 0] = vector(node._euler, [0, 0, 0]);
  const [scaleX = 1, scaleY = 1] = vector(node._lscale, [1, 1, 1]);
  // A stored 0 is kept; only a missing component or a value that is no number gives 255.
  const opacity = component(document, node, 'cc.UIOpacity')?._opacity;
  return {
    x,
    y,
    angle,
    scaleX,
    scaleY,
    opacity: typeof opacity === 'number' ? opacity : 255,
    color: rgba(sprite?._color),
  };
}
