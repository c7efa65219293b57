/*
 * Opens the help on a covering node and falls back to plain pages if the book fails to load. One
 * field holds the current cover: it tells whether the help is open, and it lets a late failure see
 * whether its own cover is still the one shown. Both forms get the same way to leave, which closes
 * the cover and plays a sound.
 */
import { ActionButton, panel, text } from '../../../../../client/src/ui/Theme';
import type { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_HELP_TITLE } from '../../../../src/mirror7011/art';
import { HELP_TEXTS as TEXTS } from '../../texts';
import { SCENE } from '../M7011Layers';
import type { M7011Table } from '../M7011Table';
import { setEnabled } from '../seats/ModeButton';
import { GUIDE_TABS, guidePages, type GuideFish } from './guide-pages';
import { openM7011Help } from './help/HelpBook';

const CLOSES = 202;
const COLORS = { panel: '#1a3150', gold: '#ffe097', text: '#f1f7ff', note: '#d6e7f0' };
const [WIDTH, HEIGHT] = [1040, 536];

/** The help: the game's own book, or plain pages where that can't be shown. */
export class Guide {
  private view: SceneNode | undefined;

  constructor(private readonly table: M7011Table) {}

  get isOpen(): boolean {
    return this.view !== undefined;
  }

  open(): void {
    const { sounds } = this.table;
    const view = this.cover();
    const leave = () => {
      this.close();
      sounds.effect(CLOSES);
    };
    openM7011Help(view, { close: leave, playSound: sounds.effect }).catch((error: unknown) => {
      // The player may have closed or reopened the help while the book was loading. Then the field
      // holds something else, and this failure must not put pages over it.
      if (this.view !== view) return;
      console.warn('M7011_HELP_ASSET', error);
      // A fresh cover destroys the failed one with whatever the book had already put there.
      this.showPlain(this.cover(), leave);
    });
  }

  /**
   * May be called at any time, even in every frame: without a cover it does nothing.
   */
  close(): void {
    this.view?.destroy();
    this.view = undefined;
  }

  private cover(): SceneNode {
    this.close();
    const { layers } = this.table;
    return (this.view = layers.veil('guide', layers.menu));
  }

  private showPlain(view: SceneNode, leave: () => void): void {
    const { room, gateway } = this.table.host.options;
    const tabs = guidePages(room, gateway.game.fish as readonly GuideFish[]);
    const board = panel(view, (SCENE.width - WIDTH) / 2, (SCENE.height - HEIGHT) / 2, WIDTH, HEIGHT, COLORS.panel);
    text(board, MIRROR7011_HELP_TITLE, 26, 19, 31, COLORS.gold, WIDTH - 170);
    const title = text(board, '', 33, 129, 26, COLORS.gold, WIDTH - 66);
    const body = text(board, '', 33, 177, 24, COLORS.text, WIDTH - 66).restyle({ wrap: true, leading: 10 });
    // From 177 the text may run 263 down to 440, which ends just above the note at 445.
    body.height = HEIGHT - 273;
    const note = text(board, '', 33, HEIGHT - 91, 17, COLORS.note, WIDTH - 66);
    const counter = text(board, '', 155, HEIGHT - 54, 22, COLORS.note, WIDTH - 310).restyle({ align: 'center' });
    let [tab, page] = [0, 0];
    // Does not check the range itself. Back is enabled only from the second page on and next only
    // before the last, so page stays inside the tab.
    const turn = (by: number) => show(tab, page + by);
    new ActionButton(board, TEXTS.leave, WIDTH - 154, 15, 130, leave, false, 47);
    // Leaves a margin of 28 at both sides. Four tabs, for example, would get steps of 246 and
    // buttons 238 wide, with gaps of 8.
    const step = (WIDTH - 56) / GUIDE_TABS.length;
    const buttons = GUIDE_TABS.map(
      (caption, i) => new ActionButton(board, caption, 28 + i * step, 67, step - 8, () => show(i, 0), false, 42),
    );
    const back = new ActionButton(board, TEXTS.back, 27, HEIGHT - 57, 124, () => turn(-1), false, 40);
    const next = new ActionButton(board, TEXTS.next, WIDTH - 151, HEIGHT - 57, 124, () => turn(1), false, 40);
    // The buttons above call this only when pressed, so it may stand after them. It uses them
    // itself, so the first call has to wait until all are made. Each tab needs at least one page.
    const show = (nextTab: number, nextPage: number) => {
      [tab, page] = [nextTab, nextPage];
      const pages = tabs[tab]!;
      title.text = pages[page]!.title;
      body.text = pages[page]!.body;
      note.text = tab === 1 || tab === 2 ? TEXTS.note : '';
      counter.text = `${page + 1} / ${pages.length}`;
      setEnabled(back, page > 0);
      setEnabled(next, page + 1 < pages.length);
      buttons.forEach((button, i) => {
        button.setPressed(i === tab);
        button.label.restyle({ color: i === tab ? COLORS.gold : COLORS.text });
      });
    };
    show(0, 0);
  }
}
