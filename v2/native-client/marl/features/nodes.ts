import type { SceneNode } from '../../../../engine/index';
import { fail } from '../../../src/primitives';

/** Scales a picture to a size, whatever its own is. */
export function fitted(picture: SceneNode, { width, height }: { width: number; height: number }): SceneNode {
  return picture.scale(width / (picture.width || 1), height / (picture.height || 1));
}

/** A node of the game's own scene, by the names on the way to it. */
export function nodeAt(root: SceneNode, path: readonly string[], code: string): SceneNode {
  return path.reduce((node, name) => node.child(name) ?? fail(`${code}: ${name}`), root);
}
