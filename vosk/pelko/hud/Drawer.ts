/*
 * Builds a board that waits beyond the left edge and a handle that sits among the ordinary buttons
 * there. Opening hides those buttons and slides the board in; its close button does the reverse.
 * The mute state stays in SoundsManager, and the red stroke over the sound sign only mirrors it.
 */
import { PointerShield, tween, type Node } from '../../../hosted/engine';
import { addNode, setBox, type Size } from '../../../hosted/kit/nodes';
import { SoundsManager } from '../room/sounds';
import { fromCorner } from '../room/Stage';
import { TEXTS } from '../texts';
import { addButton, addCaption, addSliced } from './buttons';

const SIZE: Size = [200, 400];
const SECONDS = 0.15;
const Y = 490;

/** Slides in from the left edge in place of the buttons there: sound, and the way out. */
export class Drawer {
  private readonly board: Node;

  constructor(
    parent: Node,
    /** The buttons that make room for it, its own among them. */
    private readonly others: Node,
    leave: () => void,
  ) {
    const look = { up: 'system.settings', down: 'system.settingsDown' };
    const handle = addButton(others, fromCorner(85, 340), look, () => this.slide(true));
    addCaption(handle.node, TEXTS.menu);
    this.board = addNode(parent, 'drawer', fromCorner(-320, Y));
    setBox(this.board, SIZE);
    this.board.addComponent(PointerShield);
    addSliced(this.board, 'system.settingsBackground', SIZE);
    const sounds = SoundsManager.getInstance();
    const { node } = addButton(this.board, { x: 0, y: 90 }, { up: 'system.settingsSound' }, () => {
      // The stroke is set from `_isMute` after the call, so it shows what the manager then holds.
      sounds.mute(!sounds._isMute);
      strike.active = sounds._isMute;
    });
    const strike = addNode(node, 'off');
    strike.view.draw.line(-34, -34, 34, 34, '#ff4a3a', 9);
    strike.active = sounds._isMute;
    addCaption(node, TEXTS.sound);
    const exit = addButton(this.board, { x: 0, y: -90 }, { up: 'system.settingsExit' }, leave);
    addCaption(exit.node, TEXTS.leave);
    addButton(this.board, { x: 134, y: 0 }, { up: 'system.settingsClose', down: 'system.settingsCloseDown' }, () =>
      this.slide(false),
    );
  }

  private slide(isOpen: boolean): void {
    // Takes effect at once, before the slide ends. The handle is hidden with the others, so it
    // cannot be pressed while the drawer is open.
    this.others.active = !isOpen;
    // Closed, the centre is at -320, which puts the close button, 134 further right, at -186 and
    // still out of sight.
    tween(this.board)
      .to(SECONDS, { position: fromCorner(isOpen ? 108 : -320, Y) }, { easing: 'quadOut' })
      .start();
  }
}
