/*
 * Builds the small window that asks before a thing is used. Either button destroys the window, and
 * only the confirming one calls back. The returned node lets the caller see by its destroyed flag
 * whether the question still stands.
 */
import { SceneNode } from '../../../../../engine/index';
import { around } from '../../../kit/controls/pictures';
import { shield } from '../../../kit/controls/presses';
import { centredText } from '../../../kit/controls/texts';
import type { VoskBackpackArt } from './art';
import { BOARD, boxButton, drawBox, drawnWord, TEXT } from './boxes';
import { TEXTS } from './texts';

/** Asks whether a thing is to be used. Ends with the answer. */
export function openUsePrompt(parent: SceneNode, art: VoskBackpackArt, title: string, confirm: () => void): SceneNode {
  const root = parent.add(new SceneNode('use-prompt'));
  // Spans the same 620 by 360 as the box drawn next.
  shield(root, around([620, 360]));
  drawBox(root, art.board, BOARD.borders, [620, 360], BOARD.fill);
  drawnWord(root, art.prompt, TEXTS.prompt, -108, { height: 64, most: 1.1, size: 34 });
  centredText(root, TEXTS.ask(title), [560, 40], 0, -14, { ...TEXT, size: 26 });
  // The face is also the key of the picture in the art; the fill serves where that is missing.
  const button = (caption: string, x: number, face: 'confirm' | 'cancel', fill: string, click?: () => void) =>
    boxButton(root, {
      caption,
      at: [x, 108],
      size: [200, 90],
      textSize: 30,
      art: art[face],
      fill,
      click() {
        // Goes first, so that the callback already finds the question closed.
        root.destroy();
        click?.();
      },
    });
  button(TEXTS.confirm, -110, 'confirm', '#2f8f4e', confirm);
  // Has no callback: cancelling just closes.
  button(TEXTS.cancel, 110, 'cancel', '#8f3a2f');
  return root;
}
