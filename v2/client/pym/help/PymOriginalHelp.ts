/*
 * Runs a help dialog laid over a battle. The constructor checks its input, opens the window and
 * starts loading pictures. A player's action then sets `current`, `tab` or a page number, and
 * draw() or drawPage() rebuilds the nodes from those fields. drawPage() chooses between this
 * server's rules, a tab told in words and the pack's own page. Once the window is open, failures
 * in loading, sounds and page drawing go to onError instead of reaching the caller.
 */
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { assets, fallbackFont, type SceneNode } from '../../../../engine/index';
import { isInteger, requireValue } from '../../../src/primitives';
import { dragonImageFrame, dragonPackId, dragonSound, dragonSheets, type PymArtPort } from '../art';
import { currentPages, returnFigure } from './current-rules';
import { readPymHelpAuthority, type PymHelpAuthority } from './help-authority';
import { helpImages, pymOriginalHelpModel, type PymHelpModel, type PymHelpTab } from './help-model';
import { PymHelpProblem } from './help-problem';
import type { PymHelpSource } from './help-record';
import { HelpPainter } from './HelpPainter';
import { HelpWindow } from './HelpWindow';
import { drawNavigation } from './navigation';
import { pymOriginalHelpSource } from './PymOriginalHelpSource';
import { drawTabs } from './tab-column';
import { lacksPictures, tabInWords } from './tab-in-words';

export interface PymHelpOptions {
  /**
   * Called on opening, on choosing a tab, on switching the view and on closing, but not on turning
   * a page.
   */
  stopFire(): void;
  onError(error: unknown): void;
  onClose?(): void;
  /** The authority's account of the room's game. */
  catalog?: unknown;
}

const BOARD = 'Battle_Help_Board_png';

type HelpArt = Required<Pick<PymArtPort, 'pack' | 'frame' | 'load' | 'sheets' | 'sound'>>;

const ART: HelpArt = {
  pack: dragonPackId,
  frame: dragonImageFrame,
  load: (urls) => assets.load(urls),
  sheets: dragonSheets,
  sound: dragonSound,
};

/**
 * A second-family game's help, page by page as the game has it, and the rules that hold on this server. It covers the
 * battle until the player closes it.
 */
export class PymOriginalHelp {
  /** Settles when the pages have been loaded, or can't be: then the dialog says so itself. */
  readonly ready: Promise<void>;
  private readonly source: PymHelpSource;
  private readonly model: PymHelpModel;
  private readonly authority: PymHelpAuthority | undefined;
  private readonly painter: HelpPainter;
  private readonly window: HelpWindow;

  /**
   * Set once the pictures are in. Until then selectTab() does nothing, and it stays false if they
   * can't be loaded.
   */
  private loaded = false;
  /** This server's rules show instead of the game's own pages. */
  private current = false;
  /**
   * Index into model.tabs, 0 to 3. It is kept while this server's rules show.
   */
  private tab = 0;
  /** The page of each tab. */
  private readonly pages = [0, 0, 0, 0];
  private currentPage = 0;
  /** Pictures of pages that couldn't be drawn, each told once. */
  private readonly gaps = new Map<string, { code: string; tab: string; page: number; imageId: number }>();

  constructor(
    parent: SceneNode,
    private readonly pack: number,
    private readonly options: PymHelpOptions,
    private readonly art: HelpArt = ART,
  ) {
    const { stopFire, onError, catalog } = options;
    // These checks, and the reading of source and catalog below, come before the window is made,
    // so a throw here leaves no half-built dialog behind.
    requireValue(typeof stopFire === 'function' && typeof onError === 'function', 'PYM_HELP_CALLBACK_REQUIRED');
    requireValue(art.pack() === pack, 'PYM_HELP_PACK_MISMATCH');
    this.source = pymOriginalHelpSource(pack);
    this.model = pymOriginalHelpModel(this.source);
    // Only undefined means that there are no figures. Any other catalog must pass the reader, or
    // the constructor throws.
    this.authority = catalog === undefined ? undefined : readPymHelpAuthority(catalog, pack);
    this.painter = new HelpPainter(this.source, art.frame);
    options.stopFire();
    this.window = new HelpWindow(parent, {
      close: () => this.close(),
      switchView: () => this.showCurrent(!this.current),
    });
    this.tellOdds();
    // load() runs up to its first await within the constructor. As it is async, what it throws
    // there lands in the catch too, and `ready` still resolves after a failed load.
    this.ready = this.load().catch((error: unknown) => this.loadFailed(error));
  }

  private get disposed(): boolean {
    // Read from the window and not kept apart, so it also holds when something else destroyed the
    // root.
    return this.window.root.destroyed;
  }

  private async load(): Promise<void> {
    const { art, pack, source, model } = this;
    // A machine without Chinese letters fetches those of all pages now.
    for (const letter of Object.values(source.texts).join('')) fallbackFont.source(letter);
    await art.load(art.sheets([...helpImages(source, model)]));
    if (this.disposed) return;
    // The constructor compared the packs already, but the pack can change during the wait, and the
    // pictures would then belong to another game.
    requireValue(art.pack() === pack, 'PYM_HELP_PACK_CHANGED');
    this.loaded = true;
    // What can't be shown stands behind what holds here.
    if (this.isPlain) this.current = true;
    this.tellOdds();
    this.window.dress(this.painter, source.skins, model.title);
    this.draw();
  }

  private loadFailed(cause: unknown): void {
    if (this.disposed) return;
    this.window.say('原版帮助资源暂未加载，请关闭后重试。');
    this.options.onError(new PymHelpProblem('帮助资源暂未加载', 'PYM_HELP_ASSET_LOAD_FAILED', { cause }));
  }

  // ── The player ─────────────────────────────────────────────────────────────────────────────────────────────────

  selectTab(index: number): void {
    if (!this.loaded || this.disposed || !isInteger(index, 0, 3)) return;
    this.options.stopFire();
    this.current = false;
    this.tab = index;
    this.sound(this.source.config.buttonPressOnSoundID);
    this.tellOdds();
    this.draw();
  }

  /** Switches between this server's rules and the game's own help. */
  showCurrent(show = true): void {
    if (this.disposed) return;
    this.options.stopFire();
    this.current = show;
    this.tellOdds();
    // Before loading ends the choice is just kept, and the first draw takes it up.
    if (this.loaded) this.draw();
  }

  close(): void {
    if (this.disposed) return;
    const { options, source } = this;
    // A throwing callback or sound must not keep the window open, so it is reported and closing
    // goes on.
    try {
      options.stopFire();
      this.art.sound(source.config.buttonPressOffSoundID);
    } catch (error) {
      options.onError(error);
    }
    this.dispose();
    options.onClose?.();
  }

  dispose(): void {
    if (!this.disposed) this.window.dispose();
  }

  private sound(id: number): void {
    try {
      this.art.sound(id);
    } catch (error) {
      this.options.onError(error);
    }
  }

  // ── Tabs and pages ─────────────────────────────────────────────────────────────────────────────────────────────

  /** The pack calls its help's pictures otherwise. */
  private get isPlain(): boolean {
    return !this.painter.has(BOARD);
  }

  private get shownTab(): PymHelpTab {
    return this.model.tabs[this.tab]!;
  }

  /** The pages of the shown tab, where the pack has none of its pictures. */
  private get inWords(): string[] | undefined {
    const { painter, source, authority, shownTab } = this;
    return lacksPictures(shownTab, source, (key) => painter.has(key))
      ? tabInWords(shownTab, source, authority)
      : undefined;
  }

  private tellOdds(): void {
    const { authority, current, window } = this;
    // A targetRtpBps of 9650 shows as 96.50%, and 9600 as 96%.
    window.tell(authority ? `本服目标返还率 ${returnFigure(authority)}%` : '本服参数暂未提供', current);
  }

  private draw(): void {
    const { painter, source, model, window } = this;
    // No tab is marked while this server's rules show. Clicking one leaves them, as selectTab()
    // clears `current`.
    const selected = this.current ? undefined : this.tab;
    const titles = model.tabs.map(({ title }) => title);
    const tabs = { parent: window.tabs, painter, skins: source.skins, titles, selected };
    drawTabs(tabs, (tab) => this.selectTab(tab));
    this.drawPage();
  }

  private drawPage(): void {
    const { source, painter, window, authority, currentPage, pages, tab } = this;
    const { page } = window;
    page.destroyChildren();
    const { width = 0, height = 0 } = source.skins[this.current ? 'PayTableView' : this.shownTab.view].props;
    // Must come before the drawing, since drawWords() and missing() take their widths from this
    // node.
    page.size(width, height);
    try {
      const { inWords } = this;
      // `pages` is the field's own array, so writing into it is enough. `currentPage` is a copied
      // number and has to be set on `this`.
      if (this.current) this.drawWords(page, currentPages(authority), currentPage, (next) => (this.currentPage = next));
      else if (inWords) this.drawWords(page, inWords, pages[tab]!, (next) => (pages[tab] = next));
      else this.drawOriginalPage(page);
    } catch (error) {
      // The tabs have a node of their own, so the player can still move on from a page that
      // failed.
      this.options.onError(error);
      const place = { x: 30, y: 80, width: width - 60, height: 100, size: 22 };
      painter.text(page, place, '原版此帮助页暂未完整加载，请切换其他页。', page);
    }
    AccessibleButton.syncAll();
  }

  private drawOriginalPage(node: SceneNode): void {
    const { source, painter, pack, tab } = this;
    const { id, view, pages } = this.shownTab;
    const page = this.pages[tab]!;
    const row = pages[page];
    const skin = source.skins[view];
    // A group goes by its name, or by its key where it has none: the row with id 3 looks for
    // `group3`.
    const group = Object.keys(skin.nodes).find((key) => (skin.nodes[key]!.props.name ?? key) === `group${row?.id}`);
    if (!row || !group) {
      throw new PymHelpProblem('原版此帮助页暂不可用', 'PYM_HELP_SOURCE_PAGE_UNAVAILABLE', { pack, tab: id, page });
    }
    painter.node(node, skin, group, row, node, (imageId) => this.missing(node, id, row.id, imageId));
    this.navigate(node, view, pages.length, page, (next) => (this.pages[tab] = next));
  }

  /**
   * `page` is the row's id here, not its index. A gap is reported once per tab, page and picture,
   * under a tag such as `payTable:2:802`, but the text is painted at each call because a redraw
   * clears the page.
   */
  private missing(node: SceneNode, tab: string, page: number, imageId: number): void {
    const { painter, gaps, pack, source } = this;
    const tag = `${tab}:${page}:${imageId}`;
    if (!gaps.has(tag)) {
      const code = 'PYM_HELP_SOURCE_IMAGE_MISSING';
      gaps.set(tag, { code, tab, page, imageId });
      const detail = { pack, tab, page, imageId, data: source.source.data };
      this.options.onError(new PymHelpProblem('原版此页图示暂缺', code, detail));
    }
    const place = { x: 40, y: 80, width: node.width - 80, height: 45, size: 18, textColor: 0xffe1bf };
    painter.text(node, place, '原版此页图示暂缺；文字说明保留。', node);
  }

  private drawWords(node: SceneNode, pages: readonly string[], at: number, turn: (page: number) => void): void {
    const { painter } = this;
    // The stored page may lie past the end: with 3 pages, 5 shows the last one, index 2. `pages`
    // needs at least one entry.
    const page = Math.min(at, pages.length - 1);
    const { width, height } = node;
    const heading = { x: 35, y: 20, width: width - 70, height: 45, size: 30, bold: true, textColor: 0xffe45e };
    painter.text(node, heading, this.current ? '本服当前有效规则' : this.shownTab.title, node);
    const text = { x: 40, y: 80, width: width - 80, height: height - 160, size: 22, lineSpacing: 6 };
    painter.text(node, text, pages[page]!, node);
    this.navigate(node, 'PayTableView', pages.length, page, turn);
  }

  private navigate(
    parent: SceneNode,
    view: PymHelpTab['view'],
    count: number,
    page: number,
    turn: (page: number) => void,
  ): void {
    const { painter, source } = this;
    // The new number is stored before drawPage() runs, which reads it back from the fields. The
    // tabs aren't redrawn.
    drawNavigation({ parent, painter, source, skin: source.skins[view], count, page }, (next) => {
      this.sound(source.config.buttonPressOnSoundID);
      turn(next);
      this.drawPage();
    });
  }

  /**
   * A snapshot of the state. `page` counts from 1. Tab, page and page count are those of the
   * chosen tab even while `currentRules` is true.
   */
  evidence() {
    const { pack, loaded, disposed, current, painter, gaps, authority } = this;
    const { id, pages } = this.shownTab;
    return {
      pack,
      loaded,
      disposed,
      currentRules: current,
      tab: id,
      page: this.pages[this.tab]! + 1,
      pages: (this.inWords ?? pages).length,
      originalFrames: [...painter.usedFrames],
      gaps: [...gaps.values()],
      authorityProvided: authority !== undefined,
    };
  }
}
