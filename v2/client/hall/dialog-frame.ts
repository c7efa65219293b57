/*
 * Draws the dialogs that open over the hall: a shade on the whole screen, a board with a title
 * band and, in the common dialog, a cross that leads back. All of it hangs on the one layer that
 * is returned, and the caller closes the dialog by destroying that layer.
 */
import { SPRITE_IDS } from '../../../client/src/shared/spriteIds';
import { coverScreen, DIALOG_NAME } from '../../../client/src/ui/cover';
import { text } from '../../../client/src/ui/Theme';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { SceneNode } from '../../../engine/index';
import { onEscape } from './escape';
import { frame, originalButton } from './skin';
import { BACK_TO_HALL } from './texts';

const BOARD = { x: 106, y: 64, width: 1068, height: 592, title: 74 };
/**
 * The cross lies inside the title band: it spans 70 to 135 downwards, the band 64 to 138.
 */
const BACK = { x: 1094, y: 70, size: 65 };

/** A shade over the whole screen, and a board with a title. */
export function dialogBoard(parent: SceneNode, title: string): SceneNode {
  const layer = parent.add(new SceneNode(DIALOG_NAME)).size(DESIGN.width, DESIGN.height);
  coverScreen(layer, '#00192baa');

  const board = layer.add(new SceneNode());
  // A falsy result means that the sprite wasn't drawn; a plain shape then takes the same box.
  if (!frame(board, SPRITE_IDS.dialogPanel, BOARD.x, BOARD.y, BOARD.width, BOARD.height)) {
    board.draw.roundRect(BOARD.x, BOARD.y, BOARD.width, BOARD.height, 24, { fill: '#dcf1fc', line: '#7fb6d8' });
  }
  if (!frame(board, SPRITE_IDS.dialogTitle, BOARD.x, BOARD.y, BOARD.width, BOARD.title)) {
    board.draw.roundRect(BOARD.x, BOARD.y, BOARD.width, BOARD.title, 24, { fill: '#1a6fd0' });
  }
  // Centred on the board: 300 + 680 / 2 = 640 = 106 + 1068 / 2.
  const heading = text(layer, title, 300, 78, 34, '#ffffff', 680);
  heading.height = 46;
  heading.restyle({ align: 'center', valign: 'middle', bold: true, outline: { color: '#0b3f7a', width: 4 } });
  return layer;
}

/** The common dialog: the board with a way back. */
export function dialogFrame(parent: SceneNode, title: string, back: () => void): SceneNode {
  const layer = dialogBoard(parent, title);
  const button = originalButton(layer, '', BACK.x, BACK.y, BACK.size, back, BACK.size);
  // The label is empty, so the button gets its spoken name here.
  button.accessible.setCaption(BACK_TO_HALL);
  button.node.draw.clear();
  if (!frame(button.node, SPRITE_IDS.closeButton, 0, 0, BACK.size, BACK.size)) button.label.text = '×';

  // onEscape returns its own remover. Without this, Escape would go on calling back after the
  // dialog has closed.
  layer.on('destroyed', onEscape(back));
  return layer;
}
