/*
 * Shows one toggle for automatic fire and one for the lock, but keeps no state of its own: the
 * modes live in `AutoShootManager`. A press asks the manager for the opposite mode, and the
 * manager's `onModes` has the buttons drawn again from what it then holds.
 */
import type { Node } from '../../../hosted/engine';
import type { ArtKey } from '../art';
import { AutoShootManager } from '../hand/AutoShootManager';
import type { GameButton } from '../../../hosted/kit/buttons';
import { addButton, showTip } from './controls';
import { addArt } from '../room/art-store';
import { TEXTS } from '../texts';

const X = 1843;

interface Toggle extends GameButton {
  readonly glow: Node;
  readonly name: string;
}

/** Automatic fire, and the lock on a fish. */
export class FireButtons {
  private readonly auto: Toggle;
  private readonly lock: Toggle;

  constructor(parent: Node) {
    const modes = AutoShootManager.getInstance();
    this.auto = toggle(parent, TEXTS.auto, 746, ['auto', 'autoDown', 'autoOn'], () =>
      modes.setAutoMode(!modes.isAutoMode),
    );
    this.lock = toggle(parent, TEXTS.lock, 540, ['lock', 'lockDown', 'lockOn'], () => {
      modes.setLockMode(!modes.isLockMode);
      // Asked after the change, so the tip comes when the lock goes on and not when it goes off.
      if (modes.isLockMode) showTip(TEXTS.pickFish);
    });
    modes.onModes = () => this.show();
    this.show();
  }

  private show(): void {
    const { isAutoMode, isLockMode } = AutoShootManager.getInstance();
    for (const [{ glow, title, name }, isOn] of [[this.auto, isAutoMode] as const, [this.lock, isLockMode] as const]) {
      glow.active = isOn;
      // A button that is on offers to cancel; one that is off shows its own name again.
      title!.string = isOn ? TEXTS.cancel : name;
    }
  }
}

function toggle(
  parent: Node,
  name: string,
  y: number,
  [up, down, on]: readonly [ArtKey, ArtKey, ArtKey],
  click: () => void,
): Toggle {
  const button = addButton(parent, { x: X, y }, { up, down, title: name }, click);
  const glow = addArt(button.node, on);
  // Puts the glow behind the button's other children.
  glow.siblingIndex = 0;
  return { ...button, glow, name };
}
