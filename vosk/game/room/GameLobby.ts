import { tween, UIOpacity, type Node } from '../../../hosted/engine';
import { HEIGHT, WIDTH } from './Layers';
import { addNode, setBox } from '../../../hosted/kit/nodes';
import type { Background } from '../sea/Background';

/** The game has no lobby of its own: it begins with the empty sea, into which all else comes when the player has his seat. */
export class GameLobby {
  private readonly curtain: Node;

  constructor(parent: Node, background: Background) {
    this.curtain = addNode(parent, 'curtain');
    setBox(this.curtain, [WIDTH, HEIGHT]);
    this.curtain.view.draw.rect(0, -HEIGHT, WIDTH, HEIGHT, { fill: '#06243a' });
    background.drawOn(this.curtain, { x: WIDTH / 2, y: HEIGHT / 2 });
  }

  playShowAnim(): void {
    this.curtain.active = true;
  }

  onEnterRoom(): void {
    tween(this.curtain.addComponent(UIOpacity))
      .to(0.6, { opacity: 0 })
      .call(() => this.curtain.destroy())
      .start();
  }
}
