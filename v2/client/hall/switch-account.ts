import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { anchorViewport } from '../../../client/src/ui/ViewportLayout';
import { frames, type SceneNode } from '../../../engine/index';
import { originalButton } from './skin';
import { SWITCH_ACCOUNT } from './texts';

const DOUBLE_CLICK_MS = 500;

/**
 * The hall's way to another account. Rooms and what lies over the hall have their way back in the same corner: whoever presses
 * that twice must not be logged out, so the button rests for a moment whenever the hall is seen again.
 */
export function switchAccountButton(parent: SceneNode, press: () => void): { rest(): void } {
  const { node } = originalButton(parent, SWITCH_ACCOUNT, 1090, 34, 150, press, 48);
  anchorViewport(node, 'right', 'top');
  node.on('destroyed', () => frames.clear(node));
  return {
    rest() {
      frames.clear(node);
      node.input = 'off';
      frames.after(node, DOUBLE_CLICK_MS, () => {
        node.input = 'box';
        AccessibleButton.syncAll();
      });
    },
  };
}
