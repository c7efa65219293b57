import { PointerShield, Sprite, tween, type Node } from '../../../hosted/engine';
import { addNode, addPicture, setBox, type Size } from '../../../hosted/kit/nodes';
import { pictureOf } from '../art';
import { SoundsManager } from '../room/sounds';
import { fromCorner } from '../room/Stage';
import { addButton, addCaption } from './buttons';

const SIZE: Size = [200, 400];
const SECONDS = 0.15;
const Y = 490;

/** Slides in from the left edge: sound, and the way out. */
export class Drawer {
  private readonly board: Node;
  private readonly handle: Node;

  constructor(parent: Node, leave: () => void) {
    this.handle = addButton(parent, fromCorner(85, 340), { up: 'system.settings', down: 'system.settingsDown' }, () =>
      this.slide(true),
    ).node;
    addCaption(this.handle, '菜单');
    this.board = addNode(parent, 'drawer', fromCorner(-320, Y));
    setBox(this.board, SIZE);
    this.board.addComponent(PointerShield);
    const back = addPicture(this.board, 'back', pictureOf('system.settingsBackground'), undefined, SIZE);
    back.getComponent(Sprite)!.type = Sprite.Type.SLICED;
    const sounds = SoundsManager.getInstance();
    const { node } = addButton(this.board, { x: 0, y: 90 }, { up: 'system.settingsSound' }, () => {
      sounds.mute(!sounds._isMute);
      strike.active = sounds._isMute;
    });
    const strike = addNode(node, 'off');
    strike.view.draw.line(-34, -34, 34, 34, '#ff4a3a', 9);
    strike.active = sounds._isMute;
    addButton(this.board, { x: 0, y: -90 }, { up: 'system.settingsExit' }, leave);
    addButton(this.board, { x: 134, y: 0 }, { up: 'system.settingsClose', down: 'system.settingsCloseDown' }, () =>
      this.slide(false),
    );
  }

  private slide(isOpen: boolean): void {
    this.handle.active = !isOpen;
    tween(this.board)
      .to(SECONDS, { position: fromCorner(isOpen ? 108 : -320, Y) }, { easing: 'quadOut' })
      .start();
  }
}
