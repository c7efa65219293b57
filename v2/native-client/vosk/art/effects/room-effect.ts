import { SceneNode } from '../../../../../engine/index';

/** An effect that the room draws in every frame, from the first moment on, and destroys with its node when it is over. */
export interface VoskRoomEffect {
  readonly node: SceneNode;
  /** Milliseconds. */
  readonly duration: number;
  draw(ageMs: number): void;
}

/** A node for something that is only looked at. */
export function effectNode(parent: SceneNode, name?: string): SceneNode {
  const node = parent.add(new SceneNode(name));
  node.input = 'off';
  return node;
}
