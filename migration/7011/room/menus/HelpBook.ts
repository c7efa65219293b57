/*
 * Shows the help as tabs of pages, filled with texts in the player's language. `furnish` first
 * writes the texts and collects the views, marks and page number, then binds the controls. Both
 * the buttons and a finger's swipe change the page: buttons go through `show`, while `tick`
 * notices where a swipe has left the view. `tab` and `page` hold the place, counted from zero, and
 * each opening starts again at the first page of the first tab.
 */
import { MIRROR7011_HELP_TABS, MIRROR7011_ORIGINAL_UI } from '../../../../v2/src/mirror7011/art';
import { fail } from '../../../../v2/src/primitives';
import { cc } from '../../page/engine/cc';
import type { Node, PageView } from '../../page/engine/members';
import { boundsOf } from '../../page/engine/places';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import { marksOf } from '../art/pieces';
import { onTap } from '../hand/tap';
import { Panel } from './Panel';

const OPENED = 201;
const CLOSED = 202;
const TITLE = 500;
const FIRST_TAB = 501;
/**
 * Titles and texts of the second tab's pages count up from here side by side: its third page has
 * 713 and 753.
 */
const FIRST_TITLE = 711;
const FIRST_TEXT = 751;

export interface HelpHooks {
  readonly layer: Node;
  sound(id: number): void;
  stopFire(): void;
  /** A text of the game by its number, in the player's language; empty where it has none. */
  textOf?(id: number): string;
  /** The player has put it away. */
  closed?(): void;
}

/** The game's own book. */
export class HelpBook extends Panel {
  /**
   * In the order of `MIRROR7011_HELP_TABS`, as are `marks`; `tab` is the index into both.
   */
  private views: PageView[] = [];
  private marks: readonly (Node | undefined)[] = [];
  private pageNumber: Node | undefined;
  private tab = 0;
  private page = 0;

  constructor(private readonly hooks: HelpHooks) {
    super(hooks.layer, MIRROR7011_ORIGINAL_UI.help);
  }

  /**
   * Fire stops at once, before the art has loaded.
   */
  override open(): Promise<void> {
    this.hooks.stopFire();
    return super.open();
  }

  protected shown(): void {
    this.show(0, 0);
    this.hooks.sound(OPENED);
  }

  protected furnish(root: Node): void {
    this.write(root);
    this.bind(root);
  }

  private write(root: Node): void {
    const { labels } = MIRROR7011_ORIGINAL_UI.help;
    // `||` and not `??`: an empty text from the hook must also fall back to the label that comes
    // with the art.
    const textOf = (id: number) => this.hooks.textOf?.(id) || labels[id];
    for (const { node, key } of marksOf(root).texts) say(node, textOf(key));
    this.views = MIRROR7011_HELP_TABS.map(
      ({ pages }) => nodeNamed(root, pages)?.getComponent(cc.PageView) ?? fail('MIRROR7011_HELP_PAGE_VIEW'),
    );
    // Needs `views`, so it comes after they are collected.
    for (const [i, page] of pagesOf(this.views[1]!).entries()) {
      say(nodeNamed(page, 'Title'), textOf(FIRST_TITLE + i));
      say(nodeNamed(page, 'Content'), textOf(FIRST_TEXT + i));
    }
    for (const [i, { tab }] of MIRROR7011_HELP_TABS.entries())
      say(nodeNamed(nodeNamed(root, tab), 'Text'), textOf(FIRST_TAB + i));
    say(nodeNamed(root, 'TitleSprite'), textOf(TITLE));
    this.marks = MIRROR7011_HELP_TABS.map(({ tab }) => nodeNamed(nodeNamed(root, tab), 'Checkmark'));
    this.pageNumber = nodeNamed(root, 'PageNumberLabel');
  }

  private bind(root: Node): void {
    const tap = (name: string, run: () => void) => {
      const node = nodeNamed(root, name) ?? fail('MIRROR7011_HELP_CONTROL');
      // `stopFire` is handed over bare and can't count on its `this`. It runs whenever a finger
      // comes down, even if the tap itself isn't allowed.
      onTap(node, { allows: () => this.opened, pressed: this.hooks.stopFire, run });
    };
    for (const [i, { tab }] of MIRROR7011_HELP_TABS.entries()) tap(tab, () => this.show(i, 0));
    tap('PreviousButton', () => this.show(this.tab, this.page - 1));
    tap('NextButton', () => this.show(this.tab, this.page + 1));
    tap('ExitButton', () => {
      this.close();
      this.hooks.sound(CLOSED);
      this.hooks.closed?.();
    });
  }

  private show(tab: number, page: number): void {
    const view = this.views[tab]!;
    this.tab = tab;
    // Kept within the view: on five pages, asking for page 5 gives 4 and asking for -1 gives 0, so
    // the buttons need no check at either end.
    this.page = Math.max(0, Math.min(page, pagesOf(view).length - 1));
    for (const each of this.views) each.node.active = each === view;
    for (const [i, mark] of this.marks.entries()) if (mark) mark.active = i === tab;
    // In zero seconds, so that `tick` doesn't find the old page still in the middle and take it
    // for a swipe.
    view.scrollToPage(this.page, 0);
    this.tellPage();
  }

  private tellPage(): void {
    say(this.pageNumber, `${this.page + 1} / ${pagesOf(this.views[this.tab]!).length}`);
  }

  /** Once a frame: a finger may have turned the page. */
  tick(): void {
    // While the book is closed, or open with its art still loading, there is no view and the page
    // stays as it is.
    const view = this.opened && this.views[this.tab];
    const seen = view ? pageSeen(view) : this.page;
    if (seen === this.page) return;
    this.page = seen;
    this.tellPage();
  }
}

/** The page that lies nearest to the view's middle. */
function pageSeen(view: PageView): number {
  // Pages with middles at -900, -100 and 700 around a view at 0 are 900, 100 and 700 away, which
  // gives index 1. Of two equally near, the earlier one counts.
  const away = pagesOf(view).map((page) => Math.abs(middleOf(page) - middleOf(view.node)));
  return away.indexOf(Math.min(...away));
}

/** Wherever its anchor is. */
function middleOf(node: Node): number {
  // `x` is the left edge of the bounds, so 100 with a width of 400 gives 300.
  const { x, width } = boundsOf(node.getComponent(cc.UITransform)!);
  return x + width / 2;
}

/** They lie side by side on what the view shows a part of. */
const pagesOf = ({ node }: PageView): readonly Node[] => nodeNamed(node, 'content')?.children ?? [];

/** The tables write line ends as two characters. Without a text the one that stands in the art stays. */
function say(node: Node | undefined, text: string | undefined): void {
  if (text === undefined) return;
  const lines = text.replaceAll('\\n', '\n');
  for (const label of componentsIn(node, cc.Label)) label.string = lines;
  for (const rich of componentsIn(node, cc.RichText)) rich.string = lines;
}
