/*
 * Makes pressable pictures from a game's art table. `buttonsOf` is given the art and a sound once,
 * and its `addButton` then ties picture, pressed look, title and click together. The result is the
 * handle that `setEnabled` needs later to switch the button off and on.
 */
import type { Point } from '../../v2/src/records/geometry';
import { Button, Sprite, type Label, type Node } from '../engine';
import type { Art } from './art';
import { addText } from './nodes';

export interface ButtonLook<Key extends string> {
  readonly up: Key;
  readonly down?: Key;
  /** Stands on it, near its lower edge. */
  readonly title?: string;
}

export interface GameButton {
  readonly node: Node;
  readonly button: Button;
  readonly title: Label | undefined;
}

/** Buttons in a game's own art. Each press is heard first. */
export function buttonsOf<Key extends string>({ addArt, pictureOf, sizeOf }: Art<Key>, sound: () => void) {
  return {
    /** A picture that is pressed. */
    addButton(parent: Node, at: Point, { up, down, title }: ButtonLook<Key>, click: () => void): GameButton {
      const node = addArt(parent, up, at);
      const button = node.addComponent(Button);
      // With a second picture the button swaps to it while pressed; without one it shrinks to the
      // `pressedScale` below.
      button.transition = down ? Button.Transition.SPRITE : Button.Transition.SCALE;
      button.normalSprite = pictureOf(up);
      button.pressedSprite = down ? pictureOf(down) : null;
      button.pressedScale = 0.92;
      node.on(Button.EventType.CLICK, () => {
        sound();
        click();
      });
      // A share of the height keeps the title in place on pictures of any size: at a height of 100
      // it sits 24 below the middle.
      const label = title
        ? addText(node, 'title', title, { x: 0, y: -sizeOf(up)[1] * 0.24 }, { size: 28, color: '#fffdcd', outline: 2 })
        : undefined;
      return { node, button, title: label };
    },
  };
}

/** Disabled buttons stay to be seen. */
export function setEnabled({ node, button }: GameButton, enabled: boolean): void {
  button.interactable = enabled;
  // Relies on the sprite that `addArt` puts on the node.
  const picture = node.getComponent(Sprite)!;
  picture.color = enabled ? { r: 255, g: 255, b: 255, a: 255 } : { r: 140, g: 140, b: 140, a: 255 };
}
