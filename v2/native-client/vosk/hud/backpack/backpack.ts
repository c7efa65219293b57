/*
 * Runs the backpack window: it keeps the list, the selection and the page, and passes them to the
 * grid and the details. A press in the grid changes the selection, a pager changes the page, and
 * the use button opens a question whose confirmation calls onUse. The list that comes back goes
 * through refresh(), as the first one did. One use runs at a time, and an answer that arrives
 * after the window was destroyed is dropped.
 */
import { DIM } from '../../../kit/controls/PictureButton';
import { SceneNode, type Label } from '../../../../../engine/index';
import { STAGE } from '../room-controls';
import { ModalPanel } from '../../../kit/controls/ModalPanel';
import { around } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import { centredText } from '../../../kit/controls/texts';
import type { VoskBackpackArt } from './art';
import { BOARD, boxButton, drawBox, drawnWord, TEXT } from './boxes';
import { pagePlatform } from '../../../../client/keel/platform';
import { backpackEntries, type BackpackEntry, type BackpackItem } from '../../../../src/vosk/backpack';
import { ItemDetails } from './ItemDetails';
import { ItemGrid, PAGE } from './ItemGrid';
import { openUsePrompt } from './use-prompt';
import { drawArt } from '../../../kit/picture/frame-art';
import { TEXTS } from './texts';

export interface BackpackOptions {
  readonly art: VoskBackpackArt;
  /** Names of the things' pictures that the package has. */
  readonly available?: ReadonlySet<string>;
  /**
   * Raw items; refresh() turns them into the entries that are shown.
   */
  readonly items: readonly BackpackItem[];
  /** Gives what is left, or nothing when the room has closed the backpack. */
  onUse(id: string): Promise<readonly BackpackItem[] | undefined>;
  onClose(): void;
}

export interface VoskBackpack {
  refresh(items: readonly BackpackItem[]): void;
  destroy(): void;
}

/** Below the things that they turn, so that the details have room beside them. */
const PAGERS = { middle: -226, reach: 274, y: 318 } as const;

/** Things expire by the calendar. */
const seconds = () => pagePlatform.wallNow() / 1000;

class Backpack implements VoskBackpack {
  private readonly root: SceneNode;
  private readonly grid: ItemGrid;
  private readonly details: ItemDetails;
  private readonly pages: Label;
  private readonly pagers: readonly [back: SceneNode, forth: SceneNode];
  private entries: readonly BackpackEntry[] = [];
  /**
   * An index into all entries, not into the page, so it survives turning pages.
   */
  private selected = 0;
  /**
   * Counted from zero; the label shows one more.
   */
  private page = 0;
  /**
   * Stays set after the question has closed, so ask() has to look at its destroyed flag as well.
   */
  private prompt: SceneNode | undefined;
  /** A thing is being used; until the answer comes nobody knows what is left. */
  private isUsing = false;

  constructor(
    parent: SceneNode,
    private readonly options: BackpackOptions,
  ) {
    const { art, items, onClose } = options;
    const panel = new ModalPanel(parent, 'backpack', '#04101cb0', STAGE);
    this.root = panel.root;
    const board = this.root.add(new SceneNode());
    drawBox(board, art.board, BOARD.borders, [1240, 800], BOARD.fill);
    drawnWord(board, art.title, TEXTS.title, -344, { height: 92, most: 1.35, size: 40 });
    // The grid hands back the very object it was given, so indexOf finds it by identity. That
    // holds because refresh() redraws the grid whenever it replaces the entries.
    this.grid = new ItemGrid(this.root, art, (entry) => {
      this.selected = this.entries.indexOf(entry);
      this.showGrid();
      this.showDetails();
    });
    this.details = new ItemDetails(this.root, art, (entry) => this.ask(entry));
    this.addClose(onClose);
    const { middle, reach } = PAGERS;
    this.pages = centredText(this.root, '', [300, 32], middle, PAGERS.y, { ...TEXT, size: 26 });
    this.pagers = [
      this.addPager(TEXTS.pageBefore, middle - reach, -1),
      this.addPager(TEXTS.nextPage, middle + reach, 1),
    ];
    // Has to come after the label and the pagers are built, since showGrid() writes to them.
    this.refresh(items);
    panel.open();
  }

  private addClose(click: () => void): void {
    const { close } = this.options.art;
    const node = this.root.add(new SceneNode(TEXTS.close)).at(544, -326);
    if (close) drawArt(node, close, 0, 0, Math.min(1, 96 / close.originalWidth));
    else {
      node.draw.circle(0, 0, 44, { fill: '#8f3a2f', line: '#ffffff', lineWidth: 3 });
      node.draw.line(-14, -14, 14, 14, '#ffffff', 6).line(14, -14, -14, 14, '#ffffff', 6);
    }
    takePresses(node, around([104, 104]), TEXTS.close, { click });
  }

  private addPager(caption: string, x: number, step: number): SceneNode {
    const click = () => {
      // May step one past either end; showGrid() brings it back before anything reads it.
      this.page += step;
      this.showGrid();
    };
    const plan = { at: [x, PAGERS.y], size: [140, 78], textSize: 26, fill: '#1b4a68' } as const;
    return boxButton(this.root, { ...plan, caption, click }).node;
  }

  refresh(items: readonly BackpackItem[]): void {
    this.entries = backpackEntries(items, seconds(), this.options.available);
    // Keeps the place rather than the thing: if entry 12 was selected and twelve are left, 11 is
    // next. For an empty list the inner value is -1 and the result 0, where there is no entry, so
    // the details show their empty text.
    this.selected = Math.max(0, Math.min(this.selected, this.entries.length - 1));
    this.showGrid();
    this.showDetails();
  }

  private showGrid(): void {
    const { entries, selected, grid, pages } = this;
    // 13 entries give 2 pages, and none still give 1, so that the clamp below has a valid page to
    // settle on.
    const count = Math.max(1, Math.ceil(entries.length / PAGE));
    this.page = Math.max(0, Math.min(this.page, count - 1));
    grid.show(entries, this.page, entries[selected]);
    // A single page needs no numbers.
    pages.text = count > 1 ? `${this.page + 1} / ${count}` : '';
    const [back, forth] = this.pagers;
    back.alpha = this.page > 0 ? 1 : DIM;
    forth.alpha = this.page < count - 1 ? 1 : DIM;
  }

  private showDetails(): void {
    // The time is read anew for each showing, so the remaining time is as of the last selection or
    // refresh.
    this.details.show(this.entries[this.selected], seconds());
  }

  private ask({ id, title }: BackpackEntry): void {
    // Lets one question stand at a time, and none while a use is under way, because the entry on
    // show may be the one being used up.
    if (this.isUsing || (this.prompt && !this.prompt.destroyed)) return;
    this.prompt = openUsePrompt(this.root, this.options.art, title, () => void this.use(id));
  }

  private async use(id: string): Promise<void> {
    // Set before the first await. The question has already destroyed itself when this runs, so
    // from here on the flag alone holds ask() back.
    this.isUsing = true;
    try {
      const left = await this.options.onUse(id);
      // Nothing is refreshed when no list came back or when the window went away during the wait.
      if (left && !this.root.destroyed) this.refresh(left);
    } catch (error) {
      console.error('[voskBackpack] use failed', id, error instanceof Error ? error.message : String(error));
    } finally {
      // Runs after a failure too, so that the player can try again.
      this.isUsing = false;
    }
  }

  destroy(): void {
    // The grid, the details and an open question all hang below this node and go with it.
    this.root.destroy();
  }
}

/** Opens the player's backpack over the room. */
export const showVoskBackpack = (parent: SceneNode, options: BackpackOptions): VoskBackpack =>
  new Backpack(parent, options);
