import { Component, Sprite, view, type Node } from '../../../hosted/engine';
import type { Drawing } from '../../../engine/index';
import { CoversWindow } from './CoversWindow';
import { HEIGHT, WIDTH } from './Layers';

/** In units of the stage: what is farther from it waits there unseen. */
const REACH = 120;

/** All pictures below its node go on beside the stage when they leave it, so that they end at no hard line. */
export class PassesBeside extends Component {
  override lateUpdate(): void {
    const sprites = this.node.getComponentsInChildren(Sprite).filter(({ node }) => !node.getComponent(CoversWindow));
    view.surroundings.pass((draw) => {
      for (const sprite of sprites) this.draw(draw, sprite);
    });
  }

  private draw(draw: Drawing, { node, spriteFrame }: Sprite): void {
    const { x, y, width, height } = node.view.drawingBounds();
    const matrix = node.view.stageMatrix;
    const middle = view.toWorld(node.view.toStage({ x: x + width / 2, y: y + height / 2 }));
    const scale = Math.abs(matrix.a / view.ground.scaleX);
    const away = Math.abs(middle.x - WIDTH / 2) - (WIDTH + width * scale) / 2;
    const alpha = this.alphaOf(node) * Math.min(1, Math.max(0, 1 - away / REACH));
    if (alpha === 0) return;
    draw.image(spriteFrame?.texture, x, y, width, height, { matrix, alpha });
    // What stands on the lower edge goes on below it as in a mirror.
    if (height * scale >= HEIGHT) {
      draw.image(spriteFrame?.texture, x, y + 2 * height, width, -height, { matrix, alpha });
    }
  }

  private alphaOf(node: Node): number {
    const own = node.active ? node.view.alpha : 0;
    return node === this.node || !node.parent ? own : own * this.alphaOf(node.parent);
  }

  override onDisable(): void {
    view.surroundings.pass();
  }
}
