import { Label, PageView, RichText, type Node } from '../../../../hosted/engine';
import { MIRROR7011_HELP_TABS, MIRROR7011_HELP_TITLE, MIRROR7011_ORIGINAL_UI } from '../../../../v2/src/mirror7011/art';
import { fail } from '../../../../v2/src/primitives';
import { marksOf } from '../art/pieces';
import { onTap } from '../hand/tap';
import { Panel } from './Panel';

const OPENED = 201;
const CLOSED = 202;
const FIRST_TITLE = 711;
const FIRST_TEXT = 751;

export interface HelpHooks {
  readonly layer: Node;
  sound(id: number): void;
  stopFire(): void;
  /** The player has put it away. */
  closed?(): void;
}

/** The game's own book. */
export class HelpBook extends Panel {
  private views: PageView[] = [];
  private pageNumber: Node | null = null;
  private tab = 0;
  private page = 0;

  constructor(private readonly hooks: HelpHooks) {
    super(hooks.layer, MIRROR7011_ORIGINAL_UI.help);
  }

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
    for (const { node, text } of marksOf(root).texts) say(node, text);
    this.views = MIRROR7011_HELP_TABS.map(
      ({ pages }) => root.findByName(pages)?.getComponent(PageView) ?? fail('MIRROR7011_HELP_PAGE_VIEW'),
    );
    for (const [i, page] of this.views[1]!.pages.entries()) {
      say(page.findByName('Title'), labels[FIRST_TITLE + i]);
      say(page.findByName('Content'), labels[FIRST_TEXT + i]);
    }
    for (const { tab, caption } of MIRROR7011_HELP_TABS) say(root.findByName(tab)?.findByName('Text'), caption);
    say(root.findByName('TitleSprite'), MIRROR7011_HELP_TITLE);
    this.pageNumber = root.findByName('PageNumberLabel');
  }

  private bind(root: Node): void {
    const tap = (name: string, run: () => void) => {
      const node = root.findByName(name) ?? fail('MIRROR7011_HELP_CONTROL');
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
    const { length } = view.pages;
    this.tab = tab;
    this.page = Math.max(0, Math.min(page, length - 1));
    for (const each of this.views) each.node.active = each === view;
    view.scrollToPage(this.page, 0);
    say(this.pageNumber, `${this.page + 1} / ${length}`);
  }
}

/** The tables write line ends as two characters. */
function say(node: Node | null | undefined, text = ''): void {
  const lines = text.replaceAll('\\n', '\n');
  for (const label of node?.getComponentsInChildren(Label) ?? []) label.string = lines;
  for (const rich of node?.getComponentsInChildren(RichText) ?? []) rich.string = lines;
}
