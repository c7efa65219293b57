import type { Node } from '../../../hosted/engine';
import { buttonsOf } from '../../../hosted/kit/buttons';
import { addText } from '../../../hosted/kit/nodes';
import { art } from '../art';
import { play } from '../room/sounds';

export const { addButton, addPlate } = buttonsOf(art, () => play('button'));

/** The word below a round button's sign. */
export function addCaption(button: Node, word: string): void {
  addText(button, 'caption', word, { x: 0, y: -46 }, { size: 34, outline: 4 });
}
