import type { Node } from '../../../hosted/engine';
import { addNode, addText } from '../../../hosted/kit/nodes';
import { backpackEntries, type BackpackEntry, type BackpackItem as Item } from '../../../v2/src/vosk/backpack';
import type { ArtKey } from '../art';
import { stopFiring } from '../hand/let-go';
import { addPlate } from '../hud/controls';
import { addArt } from '../room/art-store';
import { BackpackItem } from './BackpackItem';
import { BonusPanel } from './BonusPanel';

const A_PAGE = 6;
const ROW = { first: 220, height: 90, width: 900 };
const FOOT = -325;

/** What the player has kept for later. */
export class Backpack {
  /** The player has asked for it: the next list opens it. */
  isWanted = false;
  onUse: (id: string) => void = () => {};
  private readonly panel: BonusPanel;
  private readonly list: Node;
  private items: readonly Item[] = [];
  private page = 0;

  constructor(parent: Node) {
    this.panel = new BonusPanel(parent, 'backpack');
    const { content } = this.panel;
    content.view.draw.roundRect(-500, -380, 1000, 760, 30, { fill: '#12374ef0', line: '#d4ae63', lineWidth: 4 });
    addText(content, 'title', '背包', { x: 0, y: 320 }, { size: 46, color: '#ffe5a0' });
    this.list = addNode(content, 'list');
    addPlate(content, '关闭', { x: 0, y: FOOT }, 180, () => this.panel.close());
  }

  get node(): Node {
    return this.panel.node;
  }

  take(items: readonly Item[]): void {
    this.items = items;
    if (this.isWanted) {
      this.page = 0;
      stopFiring();
      this.panel.open();
    }
    this.isWanted = false;
    this.updateBackpack();
  }

  updateBackpack(): void {
    const { list } = this;
    const entries = backpackEntries(this.items, Date.now() / 1000);
    const last = Math.max(0, Math.ceil(entries.length / A_PAGE) - 1);
    const page = Math.min(this.page, last);
    list.destroyAllChildren();
    if (entries.length === 0) addText(list, 'empty', '背包里还没有道具', undefined, { size: 36, color: '#a6c3cf' });
    if (page > 0) addPlate(list, '上一页', { x: -330, y: FOOT }, 180, () => this.turnTo(page - 1));
    if (page < last) addPlate(list, '下一页', { x: 330, y: FOOT }, 180, () => this.turnTo(page + 1));
    const shown = entries.slice(page * A_PAGE, (page + 1) * A_PAGE);
    for (const [row, entry] of shown.entries()) this.addRow(entry, ROW.first - row * ROW.height);
  }

  private addRow({ id, title, content, count, expires, displayId }: BackpackEntry, y: number): void {
    const row = addNode(this.list, id, { x: 0, y });
    row.view.draw.roundRect(-ROW.width / 2, -40, ROW.width, 80, 14, { fill: '#0b2536' });
    const picture = BackpackItem.getSpriteFrameName(displayId)?.name;
    if (picture) addArt(row, picture as ArtKey, { x: -405, y: 0 });
    const words = count > 1 ? `${title} × ${count}` : title;
    addText(row, 'title', words, { x: -350, y: 16 }, { size: 30, align: 'left', box: [380, 36] });
    addText(row, 'text', content, { x: -350, y: -18 }, { size: 22, color: '#a6c3cf', align: 'left', box: [560, 30] });
    const { remainTime } = new BackpackItem([{ expired_time: expires }]);
    addText(row, 'time', remainTime, { x: 40, y: 16 }, { size: 22, color: '#ffe5a0', align: 'left', box: [230, 30] });
    addPlate(row, '使用', { x: 350, y: 0 }, 140, () => {
      this.panel.close();
      this.onUse(id);
    });
  }

  private turnTo(page: number): void {
    this.page = page;
    this.updateBackpack();
  }
}
