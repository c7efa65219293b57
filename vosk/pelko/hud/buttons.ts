/*
 * Shared builders for the game's buttons, captions and stretchable pictures, which take their
 * images from the game's art and give presses one common sound.
 */
import { Button, Sprite, type Node } from '../../../hosted/engine';
import { buttonsOf, type GameButton } from '../../../hosted/kit/buttons';
import { addPicture, addText, type Size } from '../../../hosted/kit/nodes';
import type { Point } from '../../../v2/src/records/geometry';
import { art, pictureOf } from '../art';
import { play } from '../room/sounds';

export const { addButton } = buttonsOf(art, () => play('button'));

/** The word below a round button's sign. */
export function addCaption(button: Node, word: string): void {
  addText(button, 'caption', word, { x: 0, y: -46 }, { size: 34, outline: 4 });
}

/** A picture whose borders keep their width. */
export function addSliced(parent: Node, key: string, size: Size, at?: Point): Node {
  const node = addPicture(parent, key, pictureOf(key), at, size);
  // Set after the picture has its size: slicing stretches the middle and leaves the corners
  // undistorted, so one image serves boards and buttons of different sizes.
  node.getComponent(Sprite)!.type = Sprite.Type.SLICED;
  return node;
}

/** A panel's button with a word on it. */
export function addPill(
  parent: Node,
  word: string,
  at: Point,
  size: Size,
  look: 'start' | 'exit',
  click?: () => void,
): GameButton {
  const node = addSliced(parent, `popup.${look}Up`, size, at);
  const button = node.addComponent(Button);
  // In this mode the button swaps whole pictures, so both the normal and the pressed one have to
  // be given.
  button.transition = Button.Transition.SPRITE;
  button.normalSprite = pictureOf(`popup.${look}Up`);
  button.pressedSprite = pictureOf(`popup.${look}Down`);
  // Without a handler the button also stays silent, because the sound is played by the same
  // listener.
  if (click) {
    node.on(Button.EventType.CLICK, () => {
      play('button');
      click();
    });
  }
  // The text box is 24 narrower than the button, so a button 350 wide leaves 326 for its word.
  const title = addText(node, 'title', word, { x: 0, y: 4 }, { size: 40, box: [size[0] - 24, 56], outline: 4 });
  return { node, button, title };
}
