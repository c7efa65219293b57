import { coverScreen } from '../../../../../client/src/ui/cover';
import { SceneNode, type Color } from '../../../../../engine/index';

/** A screen over the battle: it dims what lies below and takes every press. */
export function overlay(parent: SceneNode, name: string, shade: Color, press?: () => void): SceneNode {
  const root = parent.add(new SceneNode(name)).size(1280, 720);
  coverScreen(root, shade, press);
  return root;
}
