import { director } from './frame/director';
import type { Node } from './node/node';

/** A node by its path from the running scene, or from another node. */
export function find(path: string, from: Node | null = director.getScene()): Node | null {
  return from?.getChildByPath(path.replace(/^\//, '')) ?? null;
}
