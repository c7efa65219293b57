import { tween, UIOpacity, type Node } from '../../../hosted/engine';
import { HEIGHT, WIDTH } from './Layers';
import { addNode, setBox } from './nodes';

/** The game has no lobby of its own: it begins behind a curtain, which rises when the player has his seat. */
export class GameLobby {
  private readonly curtain: Node;

  constructor(parent: Node) {
    this.curtain = addNode(parent, 'curtain');
    setBox(this.curtain, [WIDTH, HEIGHT]);
    this.curtain.view.draw.rect(0, -HEIGHT, WIDTH, HEIGHT, { fill: '#06243a' });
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
