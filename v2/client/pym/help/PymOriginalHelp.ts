import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { ActionButton } from '../../../../client/src/ui/Theme';
import type { ViewportGeometry } from '../../../../client/src/ui/ViewportGeometry';
import { onViewport, paintViewportShade } from '../../../../client/src/ui/ViewportLayout';
import { assets, Label, SceneNode } from '../../../../engine/index';
import { isInteger, requireValue } from '../../../src/primitives';
import { dragonImage, dragonPackId, dragonSound, packageAccess, type PymArtPort } from '../art';
import { currentPages, returnFigure } from './current-rules';
import { readPymHelpAuthority, type PymHelpAuthority } from './help-authority';
import { HELP_PLANE, pymOriginalHelpLayout, type PymHelpLayout } from './help-layout';
import { helpImages, pymOriginalHelpModel, type PymHelpModel, type PymHelpTab } from './help-model';
import { PymHelpProblem } from './help-problem';
import type { PymHelpSource } from './help-record';
import { bare, HelpPainter } from './HelpPainter';
import { drawNavigation } from './navigation';
import { pymOriginalHelpSource } from './PymOriginalHelpSource';
import { drawTabs } from './tab-column';

export interface PymHelpOptions {
  stopFire(): void;
  onError(error: unknown): void;
  onClose?(): void;
  /** The authority's account of the room's game. */
  catalog?: unknown;
}

type HelpArt = Required<Pick<PymArtPort, 'pack' | 'image' | 'load' | 'url' | 'sound'>>;

const ART: HelpArt = {
  pack: dragonPackId,
  image: dragonImage,
  load: (urls) => assets.load(urls),
  url: (game, path) => packageAccess().url(game, path),
  sound: dragonSound,
};

/** The help's plane with a line above it. */
const STAGE = { width: HELP_PLANE.width, height: 596, shellY: 36 } as const;
const FONT = 'Microsoft YaHei';

/**
 * A second-family game's help, page by page as the game has it, and the rules that hold on this server. It covers the
 * battle until the player closes it.
 */
export class PymOriginalHelp {
  /** Settles when the pages have been loaded, or can't be: then the dialog says so itself. */
  readonly ready: Promise<void>;
  private readonly source: PymHelpSource;
  private readonly model: PymHelpModel;
  private readonly layout: PymHelpLayout;
  private readonly authority: PymHelpAuthority | undefined;
  private readonly painter: HelpPainter;

  private readonly root = new SceneNode('GameRulesDialog').size(1280, 720);
  private readonly stage = this.root.add(new SceneNode('PymHelpStage').size(STAGE.width, STAGE.height));
  private readonly shell = this.stage.add(new SceneNode('PymHelpShell'));
  private readonly tabs = new SceneNode('PymHelpTabs');
  private readonly content = new SceneNode('PymHelpPage');
  private readonly banner = this.stage.add(
    new Label('', {
      font: FONT,
      size: 17,
      color: '#fff4c9',
      valign: 'middle',
      wrap: true,
      overflow: 'shrink',
      width: 760,
      height: 34,
    }),
  );
  private readonly status = this.stage.add(
    new Label('正在加载原版帮助…', {
      font: FONT,
      size: 24,
      align: 'center',
      valign: 'middle',
      width: 640,
      height: 100,
    }),
  );
  private readonly closeButton: ActionButton;
  private readonly currentButton: ActionButton;

  private loaded = false;
  /** This server's rules show instead of the game's own pages. */
  private current = false;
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
    const { stopFire, onError } = options;
    requireValue(typeof stopFire === 'function' && typeof onError === 'function', 'PYM_HELP_CALLBACK_REQUIRED');
    requireValue(art.pack() === pack, 'PYM_HELP_PACK_MISMATCH');
    this.source = pymOriginalHelpSource(pack);
    this.model = pymOriginalHelpModel(this.source);
    this.layout = pymOriginalHelpLayout(this.source);
    this.authority = options.catalog === undefined ? undefined : readPymHelpAuthority(options.catalog, pack);
    this.painter = new HelpPainter(pack, this.source, art.image);
    options.stopFire();

    const { root, stage, shell, banner, status, layout } = this;
    root.z = 100_000;
    root.input = 'box';
    root.hitArea = () => true;
    for (const type of ['down', 'up', 'move', 'click', 'wheel'] as const) root.on(type, (event) => event.stop());
    const { x, y, width, height, scaleX, scaleY } = layout.shell;
    shell
      .at(x, y + STAGE.shellY)
      .size(width, height)
      .scale(scaleX, scaleY);
    banner.at(10, 0);
    status.at(160, 246);
    banner.input = status.input = 'off';
    this.currentButton = new ActionButton(
      stage,
      '查看本服规则',
      785,
      1,
      170,
      () => this.showCurrent(!this.current),
      false,
      32,
    );
    this.currentButton.node.draw.clear();
    this.currentButton.label.restyle({ font: FONT, size: 17, color: '#ffe45e' });
    this.closeButton = new ActionButton(stage, '关闭帮助', 876, 48, 76, () => this.close(), false, 56);
    this.closeButton.node.z = 1;
    this.closeButton.accessible.setForeground();
    parent.add(root);
    paintViewportShade(root, 'rgba(0,0,0,0.7)');
    onViewport(root, (geometry) => this.fit(geometry));
    this.refreshBanner();
    this.ready = this.load().catch((error: unknown) => this.loadFailed(error));
  }

  private fit({ safe }: ViewportGeometry): void {
    const scale = Math.min(safe.width / STAGE.width, safe.height / STAGE.height);
    const x = safe.x + (safe.width - STAGE.width * scale) / 2;
    this.stage.at(x, safe.y + (safe.height - STAGE.height * scale) / 2).scale(scale);
    AccessibleButton.syncAll();
  }

  // ── Loading ────────────────────────────────────────────────────────────────────────────────────────────────────

  private async load(): Promise<void> {
    const { art, pack, source, model, root } = this;
    const urls = new Set<string>();
    for (const key of helpImages(source, model)) {
      const frame = source.frames[key];
      if (frame) urls.add(art.url(pack, frame.json)).add(art.url(pack, frame.png));
    }
    await art.load([...urls]);
    if (root.destroyed) return;
    requireValue(art.pack() === pack, 'PYM_HELP_PACK_CHANGED');
    this.loaded = true;
    this.status.visible = false;
    this.drawShell();
    this.drawTabs();
    this.drawPage();
  }

  private loadFailed(cause: unknown): void {
    if (this.root.destroyed) return;
    this.status.text = '原版帮助资源暂未加载，请关闭后重试。';
    this.status.visible = true;
    this.options.onError(new PymHelpProblem('帮助资源暂未加载', 'PYM_HELP_ASSET_LOAD_FAILED', { cause }));
  }

  private drawShell(): void {
    const { shell, painter, layout, source, tabs, content, closeButton } = this;
    const { nodes } = source.skins.HelpLayer;
    const { body, list, view, close } = layout;
    painter.picture(shell, nodes._Image1!.props, shell);
    painter.text(shell, nodes.helpTitleLabel!.props, this.model.title, shell);
    shell
      .add(tabs)
      .at(body.x + list.x, body.y + list.y)
      .size(list.width, list.height);
    shell
      .add(content)
      .at(body.x + view.x, body.y + view.y)
      .size(view.width, view.height);

    const { node } = closeButton;
    shell.add(node).at(close.x, close.y).size(close.width, close.height);
    bare(closeButton);
    painter.picture(node, { width: close.width, height: close.height }, close, layout.closeImage);
    closeButton.setEnabled(true);
  }

  // ── Tabs and pages ─────────────────────────────────────────────────────────────────────────────────────────────

  private get shownTab(): PymHelpTab {
    return this.model.tabs[this.tab]!;
  }

  private drawTabs(): void {
    const { tabs, painter, source, model } = this;
    const selected = this.current ? undefined : this.tab;
    const titles = model.tabs.map(({ title }) => title);
    drawTabs({ parent: tabs, painter, skins: source.skins, titles, selected }, (tab) => this.selectTab(tab));
  }

  private drawPage(): void {
    if (!this.loaded || this.root.destroyed) return;
    const { content, source, painter } = this;
    content.destroyChildren();
    const view = source.skins[this.current ? 'PayTableView' : this.shownTab.view];
    content.size(view.props.width ?? 0, view.props.height ?? 0);
    try {
      if (this.current) this.drawCurrentPage();
      else this.drawOriginalPage();
    } catch (error) {
      this.options.onError(error);
      const place = { x: 30, y: 80, width: content.width - 60, height: 100, size: 22 };
      painter.text(content, place, '原版此帮助页暂未完整加载，请切换其他页。', content);
    }
    AccessibleButton.syncAll();
  }

  private drawOriginalPage(): void {
    const { content, source, painter, pack, tab } = this;
    const { id, view, pages } = this.shownTab;
    const page = this.pages[tab]!;
    const row = pages[page];
    const skin = source.skins[view];
    const group = Object.keys(skin.nodes).find((key) => (skin.nodes[key]!.props.name ?? key) === `group${row?.id}`);
    if (!row || !group) {
      throw new PymHelpProblem('原版此帮助页暂不可用', 'PYM_HELP_SOURCE_PAGE_UNAVAILABLE', { pack, tab: id, page });
    }
    painter.node(content, skin, group, row, content, (imageId) => this.missing(id, row.id, imageId));
    this.navigate(view, pages.length, page, (next) => (this.pages[tab] = next));
  }

  private missing(tab: string, page: number, imageId: number): void {
    const { content, painter, gaps, pack, source } = this;
    const tag = `${tab}:${page}:${imageId}`;
    if (!gaps.has(tag)) {
      const code = 'PYM_HELP_SOURCE_IMAGE_MISSING';
      gaps.set(tag, { code, tab, page, imageId });
      const detail = { pack, tab, page, imageId, data: source.source.data };
      this.options.onError(new PymHelpProblem('原版此页图示暂缺', code, detail));
    }
    const place = { x: 40, y: 80, width: content.width - 80, height: 45, size: 18, textColor: 0xffe1bf };
    painter.text(content, place, '原版此页图示暂缺；文字说明保留。', content);
  }

  private drawCurrentPage(): void {
    const { content, painter } = this;
    const pages = currentPages(this.authority);
    this.currentPage = Math.min(this.currentPage, pages.length - 1);
    const { width, height } = content;
    const heading = { x: 35, y: 20, width: width - 70, height: 45, size: 30, bold: true, textColor: 0xffe45e };
    painter.text(content, heading, '本服当前有效规则', content);
    const text = { x: 40, y: 80, width: width - 80, height: height - 160, size: 22, lineSpacing: 6 };
    painter.text(content, text, pages[this.currentPage]!, content);
    this.navigate('PayTableView', pages.length, this.currentPage, (next) => (this.currentPage = next));
  }

  private navigate(view: PymHelpTab['view'], count: number, page: number, turn: (page: number) => void): void {
    const { content, painter, source } = this;
    drawNavigation({ parent: content, painter, source, skin: source.skins[view], count, page }, (next) => {
      this.sound(source.config.buttonPressOnSoundID);
      turn(next);
      this.drawPage();
    });
  }

  // ── The player ─────────────────────────────────────────────────────────────────────────────────────────────────

  selectTab(index: number): void {
    if (!this.loaded || this.root.destroyed || !isInteger(index, 0, 3)) return;
    this.options.stopFire();
    this.current = false;
    this.tab = index;
    this.sound(this.source.config.buttonPressOnSoundID);
    this.refreshBanner();
    this.drawTabs();
    this.drawPage();
  }

  /** Switches between this server's rules and the game's own help. */
  showCurrent(show = true): void {
    if (this.root.destroyed) return;
    this.options.stopFire();
    this.current = show;
    this.refreshBanner();
    if (!this.loaded) return;
    this.drawTabs();
    this.drawPage();
  }

  close(): void {
    if (this.root.destroyed) return;
    const { options, source } = this;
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
    if (this.root.destroyed) return;
    this.root.destroy();
    AccessibleButton.syncAll();
  }

  private refreshBanner(): void {
    const { authority, current, banner, currentButton } = this;
    const figure = authority ? `本服目标返还率 ${returnFigure(authority)}%` : '本服参数暂未提供';
    banner.text = `${figure} · ${current ? '以下为当前有效规则' : '原版历史说明不作为当前赔率依据'}`;
    currentButton.setCaption(current ? '返回原版帮助' : '查看本服规则');
    currentButton.setPressed(current);
  }

  private sound(id: number): void {
    try {
      this.art.sound(id);
    } catch (error) {
      this.options.onError(error);
    }
  }

  evidence() {
    const { pack, loaded, current, painter, gaps, authority, root } = this;
    const { id, pages } = this.shownTab;
    return {
      pack,
      loaded,
      disposed: root.destroyed,
      currentRules: current,
      tab: id,
      page: this.pages[this.tab]! + 1,
      pages: pages.length,
      originalFrames: [...painter.usedFrames],
      gaps: [...gaps.values()],
      authorityProvided: authority !== undefined,
    };
  }
}
