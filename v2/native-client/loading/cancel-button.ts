import { ActionButton } from '../../../client/src/ui/Theme';
import { anchorViewport } from '../../../client/src/ui/ViewportLayout';
import type { SceneNode } from '../../../engine/index';
import { onEscape } from '../../client/hall/escape';

/** The way out of a loading screen, by the Escape key too. */
export function cancelButton(parent: SceneNode, cancel: () => void): ActionButton {
  const button = new ActionButton(parent, '取消', 1110, 25, 130, cancel, false, 48);
  anchorViewport(button.node, 'right', 'top');
  button.node.on('destroyed', onEscape(cancel));
  return button;
}
