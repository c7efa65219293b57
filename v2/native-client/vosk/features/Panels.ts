import { SceneNode } from '../../../../engine/index';
import { STAGE } from '../art/stage';
import { shield } from '../../kit/controls/presses';

const SIZE = { width: 640, height: 405 };

/** What lies over the pond: the panel of a bonus game, or the backpack. There is one at a time. */
export class Panels {
  private shown: SceneNode | undefined;

  constructor(private readonly layer: SceneNode) {}

  /** A node that covers the stage. Presses go past it wherever nothing on it takes them. */
  open(name: string): SceneNode {
    this.close();
    return (this.shown = this.layer.add(new SceneNode(name)).size(STAGE.width, STAGE.height));
  }

  close(): void {
    this.shown?.destroy();
    this.shown = undefined;
  }
}

/** A plain box in the middle of the stage. */
export function addBox(panel: SceneNode): SceneNode {
  const box = panel.add(new SceneNode('box')).at((STAGE.width - SIZE.width) / 2, 309);
  box.draw.roundRect(0, 0, SIZE.width, SIZE.height, 22, { fill: '#0c283ded', line: '#d4a63d', lineWidth: 3 });
  shield(box, { x: 0, y: 0, ...SIZE });
  return box;
}
