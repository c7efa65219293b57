import type { InputMode, SceneNode } from '../../../engine/index';

/** Page layers lie over the canvas hall and its buttons. */
export const GAME_DOM_MODAL_Z_INDEX = 3000;

interface Lease {
  count: number;
  readonly visible: boolean;
  readonly input: InputMode;
}

const owners = new WeakMap<SceneNode, Lease>();

/**
 * Hides a node of the canvas while a page layer covers it, from the pointer too. The node comes back when the last layer
 * has released it. `sync` is called after each change, for whatever follows the node's visibility.
 */
export function acquireVoskLobbyModal(owner: SceneNode, sync: () => void): () => void {
  const lease = owners.get(owner) ?? { count: 0, visible: owner.visible, input: owner.input };
  owners.set(owner, lease);
  lease.count += 1;
  owner.visible = false;
  owner.input = 'off';
  sync();
  let isHeld = true;
  return () => {
    if (!isHeld) return;
    isHeld = false;
    if (owners.get(owner) !== lease) return;
    lease.count -= 1;
    if (lease.count === 0) {
      owners.delete(owner);
      if (!owner.destroyed) Object.assign(owner, { visible: lease.visible, input: lease.input });
    }
    sync();
  };
}
