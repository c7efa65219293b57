import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { ActionButton } from '../../../../client/src/ui/Theme';
import { onViewport } from '../../../../client/src/ui/ViewportLayout';
import type { SceneNode } from '../../../../engine/index';
import { dragonImage } from '../art';

/** How long the button stays off after a bonus has opened, or after a refused finish. */
export const SOURCE_FINISH_GUARD_MS = 600;
/** How long the settled total is shown after a finish. */
export const SOURCE_FINISH_RESULT_MS = 1200;

const SIZE = { width: 220, height: 72 } as const;
const ICON = 72;

/** Lets the player skip a bonus game and see what it has won, at the screen's top right corner. */
export class SourceBonusFinishButton {
  private readonly button: ActionButton;
  private readonly release: () => void;

  constructor(parent: SceneNode, press: () => void, foreground = false) {
    const { width, height } = SIZE;
    this.button = new ActionButton(parent, '查看总奖', 0, 0, width, press, false, height);
    const { node, label, accessible } = this.button;
    node.name = 'source-bonus-finish';
    node.z = 100_000;
    if (foreground) accessible.setForeground();
    node.draw.clear();
    const icon = dragonImage('UI_PromoteBoard_Close_BTN_png');
    if (icon) {
      const scale = ICON / Math.max(icon.width, icon.height);
      const [w, h] = [icon.width * scale, icon.height * scale];
      node.draw.image(icon, width - (ICON + w) / 2, (height - h) / 2, w, h);
    }
    label.restyle({ size: 24, outline: { color: '#12345c', width: 3 } }).width = width - ICON - 4;
    node.on('down', (event) => event.stop());
    this.release = onViewport(node, ({ safe }) => node.at(safe.x + safe.width - 244, safe.y + 20));
    this.setEnabled(false);
    AccessibleButton.syncAll();
  }

  setEnabled(enabled: boolean): void {
    if (enabled !== this.button.enabled) this.button.setEnabled(enabled);
  }

  dispose(): void {
    this.release();
    this.button.node.destroy();
    AccessibleButton.syncAll();
  }
}
