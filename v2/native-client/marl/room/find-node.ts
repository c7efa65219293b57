import type { SceneNode } from '../../../../engine/index';
import { fail } from '../../../src/primitives';

/** The first node of that name, the node itself before those below it. */
export function findNode(node: SceneNode, name: string): SceneNode | undefined {
  for (const each of node.walk()) if (each.name === name) return each;
  return undefined;
}

export const needNode = (node: SceneNode, name: string, code: string): SceneNode => findNode(node, name) ?? fail(code);
