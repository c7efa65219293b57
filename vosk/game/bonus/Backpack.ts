/*
 * Keeps the latest list of things and draws it in a panel, a page at a time. Lists come in through
 * take, which opens the panel only if isWanted was set before, but redraws in either case. Each
 * drawing starts anew from the kept list and the present time, so turning a page only sets the
 * number and draws again. Using a thing closes the panel and passes its id to onUse.
 */
import type { Node } from '../../../hosted/engine';
import { addNode, addText } from '../../../hosted/kit/nodes';
import { backpackEntries, type BackpackEntry, type BackpackItem as Item } from '../../../v2/src/vosk/backpack';
import type { ArtKey } from '../art';
import { stopFiring } from '../hand/let-go';
import { addBoard } from '../hud/board';
import { addPlate, addStretched } from '../hud/controls';
import { addArt } from '../room/art-store';
import { BackpackItem } from './BackpackItem';
import { BonusPanel } from './BonusPanel';
import { TEXTS } from '../texts';

const A_PAGE = 6;
const ROW = { first: 232, height: 104, width: 1120 };
const FOOT = -378;
const WORDS = '#e8d4dc';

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
    addBoard(this.panel, TEXTS.backpack, [1220, 900]);
    this.list = addNode(content, 'list');
  }

  get node(): Node {
    return this.panel.node;
  }

  take(items: readonly Item[]): void {
    this.items = items;
    // One list uses up the wish, so later ones only refresh the rows. A refresh keeps the page;
    // only opening goes back to the first.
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
    // Pages count from 0: 13 entries make 2 the last one, and no entries give 0 instead of -1.
    const last = Math.max(0, Math.ceil(entries.length / A_PAGE) - 1);
    // The list may have shrunk since the page was turned: with page 2 wanted and 7 entries left,
    // page 1 is drawn.
    const page = Math.min(this.page, last);
    list.destroyAllChildren();
    if (entries.length === 0) addText(list, 'empty', TEXTS.emptyBackpack, undefined, { size: 40, color: WORDS });
    if (page > 0) addPlate(list, TEXTS.pageBefore, { x: -200, y: FOOT }, 220, () => this.turnTo(page - 1));
    if (page < last) addPlate(list, TEXTS.nextPage, { x: 200, y: FOOT }, 220, () => this.turnTo(page + 1));
    const shown = entries.slice(page * A_PAGE, (page + 1) * A_PAGE);
    // Rows go down from 232 in steps of 104, so the sixth is at -288, still above the plates at
    // FOOT.
    for (const [row, entry] of shown.entries()) this.addRow(entry, ROW.first - row * ROW.height);
  }

  private addRow({ id, title, content, count, expires, displayId }: BackpackEntry, y: number): void {
    const row = addStretched(this.list, 'line', [ROW.width, ROW.height - 8], { x: 0, y });
    const picture = BackpackItem.getSpriteFrameName(displayId)?.name;
    if (picture) addArt(row, picture as ArtKey, { x: -495, y: 0 });
    const words = count > 1 ? `${title} × ${count}` : title;
    addText(row, 'title', words, { x: -430, y: 20 }, { size: 38, align: 'left', box: [460, 46] });
    addText(row, 'text', content, { x: -430, y: -22 }, { size: 30, color: WORDS, align: 'left', box: [760, 38] });
    // Made only for its wording of the time left, which is worked out at each drawing and doesn't
    // run down by itself.
    const { remainTime } = new BackpackItem([{ expired_time: expires }]);
    addText(row, 'time', remainTime, { x: 50, y: 20 }, { size: 30, color: '#ffe5a0', align: 'left', box: [280, 38] });
    addPlate(row, TEXTS.use, { x: 445, y: 0 }, 180, () => {
      // Closed first, so that a panel opened by onUse isn't closed right after it.
      this.panel.close();
      this.onUse(id);
    });
  }

  private turnTo(page: number): void {
    this.page = page;
    this.updateBackpack();
  }
}
