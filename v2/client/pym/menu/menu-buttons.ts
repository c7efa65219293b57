/*
 * Holds the pressable areas over the menu's figure, each tied to a bone by name. Buttons are added
 * once with a key, which describe uses to find them, and place then moves, shows and enables them
 * from the armature's current pose.
 */
import { ActionButton } from '../../../../client/src/ui/Theme';
import type { SceneNode } from '../../../../engine/index';
import type { Armature } from '../art';

export interface MenuButton {
  readonly key: string;
  /** The bone that it sits on. */
  readonly bone: string;
  readonly button: ActionButton;
}

/** The menu's buttons. They show nothing themselves: the figure beneath them does. */
export class MenuButtons {
  private readonly list: MenuButton[] = [];

  constructor(
    private readonly parent: SceneNode,
    private readonly isBlocked: () => boolean,
  ) {}

  get keys(): string[] {
    return this.list.map(({ key }) => key);
  }

  add(
    key: string,
    bone: string,
    caption: string,
    [width, height]: readonly [number, number],
    action: () => void,
  ): void {
    const press = () => {
      // Asked at the press itself, as the block may have begun since the last call of place.
      if (!this.isBlocked()) action();
    };
    const button = new ActionButton(this.parent, caption, 0, 0, width, press, false, height);
    button.node.draw.clear();
    button.node.hitArea = { x: 0, y: 0, width, height };
    button.label.visible = false;
    button.accessible.setForeground();
    this.list.push({ key, bone, button });
  }

  describe(key: string, caption: string, pressed: boolean): void {
    const button = this.list.find((each) => each.key === key)?.button;
    button?.setCaption(caption);
    button?.setPressed(pressed);
  }

  /** Lays each button that shows over its bone. */
  place(armature: Armature, shows: (button: MenuButton) => boolean, usable: boolean): void {
    for (const each of this.list) {
      const { node, enabled } = each.button;
      const visible = shows(each);
      node.visible = visible;
      if (visible) {
        const { tx, ty } = armature.getBone(each.bone)!.globalTransformMatrix;
        // The button is centred on the bone: with tx at 100 and a width of 58 it begins at 71.
        node.at(tx - node.width / 2, ty - node.height / 2);
      }
      // A hidden button is disabled too. Only a change is passed on, since place runs every frame.
      if (enabled !== (visible && usable)) each.button.setEnabled(visible && usable);
    }
  }
}
