import { SceneNode } from '../../../../../engine/index';

/** An effect that the room draws in every frame, from the first moment on, and destroys with its node when it is over. */
export interface VoskRoomEffect {
  readonly node: SceneNode;
  /** Milliseconds. */
  readonly duration: number;
  draw(ageMs: number): void;
}

/**
 * A node for something that is only looked at. What comes often gives its first picture along: the stage joins a node that is
 * drawn already to what it shows, and arranges everything anew for one that is drawn later.
 */
export function effectNode(parent: SceneNode, name?: string, draw?: (node: SceneNode) => void): SceneNode {
  const node = new SceneNode(name);
  node.input = 'off';
  draw?.(node);
  return parent.add(node);
}
