import type { Node } from '../../../hosted/engine';
import { addNode, addText } from '../../../hosted/kit/nodes';
import { addPlate } from '../hud/controls';
import { BonusPanel } from './BonusPanel';

export interface BackpackItem {
  readonly id: string;
  readonly title: string;
  readonly content: string;
}

const MOST_SHOWN = 6;
const ROW = { first: 220, height: 90, width: 900 };

/** What the player has kept for later. */
export class Backpack {
  /** The player has asked for it: the next list opens it. */
  isWanted = false;
  onUse: (id: string) => void = () => {};
  private readonly panel: BonusPanel;
  private readonly list: Node;
  private items: readonly BackpackItem[] = [];

  constructor(parent: Node) {
    this.panel = new BonusPanel(parent, 'backpack');
    const { content } = this.panel;
    content.view.draw.roundRect(-500, -380, 1000, 760, 30, { fill: '#12374ef0', line: '#d4ae63', lineWidth: 4 });
    addText(content, 'title', '背包', { x: 0, y: 320 }, { size: 46, color: '#ffe5a0' });
    this.list = addNode(content, 'list');
    addPlate(content, '关闭', { x: 0, y: -325 }, 180, () => this.panel.close());
  }

  get node(): Node {
    return this.panel.node;
  }

  take(items: readonly BackpackItem[]): void {
    this.items = items;
    if (this.isWanted) this.panel.open();
    this.isWanted = false;
    this.updateBackpack();
  }

  updateBackpack(): void {
    const { list, items } = this;
    list.destroyAllChildren();
    if (items.length === 0) addText(list, 'empty', '背包里还没有道具', undefined, { size: 36, color: '#a6c3cf' });
    for (const [index, { id, title, content }] of items.slice(0, MOST_SHOWN).entries()) {
      const row = addNode(list, id, { x: 0, y: ROW.first - index * ROW.height });
      row.view.draw.roundRect(-ROW.width / 2, -40, ROW.width, 80, 14, { fill: '#0b2536' });
      addText(row, 'title', title, { x: -420, y: 16 }, { size: 30, align: 'left', box: [560, 36] });
      addText(row, 'text', content, { x: -420, y: -18 }, { size: 22, color: '#a6c3cf', align: 'left', box: [600, 30] });
      addPlate(row, '使用', { x: 350, y: 0 }, 140, () => {
        this.panel.close();
        this.onUse(id);
      });
    }
  }
}
