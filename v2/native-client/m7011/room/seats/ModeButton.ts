import { ActionButton } from '../../../../../client/src/ui/Theme';
import type { Rect, SceneNode } from '../../../../../engine/index';
import { M7011AimButton, type M7011ButtonArt } from '../../art';
import { SCENE } from '../M7011Layers';

/** The middle of the buttons at the right edge. */
const RIGHT = 1482;
const COLORS = { on: '#fff18b', off: '#effcff' };

/** A button that is on or off, in a look of the game's own, or a plain one where the package has none. */
export class ModeButton {
  readonly button: ActionButton;
  private readonly skin: M7011AimButton | undefined;
  private isOn: boolean | undefined;

  /** `place` is that of one without a look: its height among the buttons, or a box for mere words over the sea. */
  constructor(
    hud: SceneNode,
    caption: string,
    look: M7011ButtonArt | undefined,
    place: number | Rect,
    press: () => void,
  ) {
    if (!look) {
      const isPlain = typeof place === 'number';
      const { x, y, width, height } = isPlain ? { x: 1434, y: place, width: 112, height: 46 } : place;
      this.button = new ActionButton(hud, caption, x, y, width, press, false, height);
      if (isPlain) return;
      this.button.node.draw.clear();
      this.button.label.restyle({ size: 22, bold: true, outline: { color: '#08203a', width: 3 } });
      return;
    }
    const { areaWidth: width, areaHeight: height, positionY } = look.row;
    const [left, top] = [RIGHT - width / 2, SCENE.height / 2 - positionY - height / 2];
    this.button = new ActionButton(hud, caption, left, top, width, press, false, height);
    this.button.node.draw.clear();
    this.button.label.visible = false;
    this.skin = new M7011AimButton(this.button.node, look);
  }

  /** Once a frame: the game's own buttons move. */
  show(frame: number, isEnabled: boolean, isOn: boolean, caption?: string): void {
    const { button, skin } = this;
    setEnabled(button, isEnabled);
    if (isOn !== this.isOn) {
      this.isOn = isOn;
      button.setPressed(isOn);
      button.label.restyle({ color: isOn ? COLORS.on : COLORS.off });
    }
    if (caption !== undefined && caption !== button.label.text) button.setCaption(caption);
    if (!skin) return;
    skin.update(frame, isEnabled, isOn);
    // The skin shows that it is off.
    button.node.alpha = 1;
  }
}

export function setEnabled(button: ActionButton, isEnabled: boolean): void {
  if (button.enabled !== isEnabled) button.setEnabled(isEnabled);
}
