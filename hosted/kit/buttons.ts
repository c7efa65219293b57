import type { Point } from '../../v2/src/records/geometry';
import { Button, Node, Sprite, type Label } from '../engine';
import type { Art } from './art';
import { addNode, addText, setBox } from './nodes';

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
      button.transition = down ? Button.Transition.SPRITE : Button.Transition.SCALE;
      button.normalSprite = pictureOf(up);
      button.pressedSprite = down ? pictureOf(down) : null;
      button.pressedScale = 0.92;
      node.on(Button.EventType.CLICK, () => {
        sound();
        click();
      });
      const label = title
        ? addText(node, 'title', title, { x: 0, y: -sizeOf(up)[1] * 0.24 }, { size: 28, color: '#fffdcd', outline: 2 })
        : undefined;
      return { node, button, title: label };
    },

    /** A word on a plate, for panels. */
    addPlate(parent: Node, text: string, at: Point, width: number, click: () => void): void {
      const node = addNode(parent, text, at);
      setBox(node, [width, 70]);
      node.view.draw.roundRect(-width / 2, -35, width, 70, 16, { fill: '#1f6a8c', line: '#8bd4d9', lineWidth: 2 });
      addText(node, 'text', text, undefined, { size: 34 });
      node.on(Node.EventType.TOUCH_END, () => {
        sound();
        click();
      });
    },
  };
}

/** Disabled buttons stay to be seen. */
export function setEnabled({ node, button }: GameButton, enabled: boolean): void {
  button.interactable = enabled;
  const picture = node.getComponent(Sprite)!;
  picture.color = enabled ? { r: 255, g: 255, b: 255, a: 255 } : { r: 140, g: 140, b: 140, a: 255 };
}
