/*
 * Builds the help dialog and keeps it fitted to the screen, while the content comes from its
 * owner. The constructor puts up the veil, the line at the top, a waiting sentence and both
 * buttons, so the window can be closed before any picture has come. `dress` then adds the board
 * and hangs `tabs` and `page` on it, which this class leaves empty. `say` and `tell` only change
 * words and work before `dress` as well as after it.
 */
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { coverScreen, DIALOG_NAME } from '../../../../client/src/ui/cover';
import { ActionButton } from '../../../../client/src/ui/Theme';
import type { ViewportGeometry } from '../../../../client/src/ui/ViewportGeometry';
import { onViewport } from '../../../../client/src/ui/ViewportLayout';
import { Label, SceneNode, unlessDoubled } from '../../../../engine/index';
import { HELP_PLANE, pymOriginalHelpLayout } from './help-layout';
import type { HelpSkins } from './help-record';
import { bare, type HelpPainter } from './HelpPainter';

/** The help's plane with a line above it. */
const STAGE = { width: HELP_PLANE.width, height: 596, line: 34, shellY: 36 } as const;
const FONT = 'Microsoft YaHei';

export interface HelpActions {
  close(): void;
  /** Between this server's rules and the game's own help. */
  switchView(): void;
}

/** The help's window over the battle: a line that tells the odds, the board, and on it the tabs and a page. */
export class HelpWindow {
  readonly root = new SceneNode(DIALOG_NAME).size(1280, 720);
  readonly tabs = new SceneNode('PymHelpTabs');
  readonly page = new SceneNode('PymHelpPage');
  /**
   * Fields are set up in the order they are written, so `root` has to stand above `stage`, and
   * `stage` above `shell`.
   */
  private readonly stage = this.root.add(new SceneNode('PymHelpStage').size(STAGE.width, STAGE.height));
  private readonly shell = this.stage.add(new SceneNode('PymHelpShell'));
  private readonly banner = new Label('', { font: FONT, size: 17, color: '#fff4c9', valign: 'middle', wrap: true });
  private readonly status = new Label('正在加载原版帮助…', { font: FONT, size: 24, align: 'center', valign: 'middle' });
  private readonly viewButton: ActionButton;
  private readonly closeButton: ActionButton;

  constructor(parent: SceneNode, { close, switchView }: HelpActions) {
    const { root, stage, banner, status } = this;
    root.z = 100_000;
    coverScreen(root, 'rgba(0,0,0,0.7)');
    for (const type of ['move', 'up'] as const) root.on(type, (event) => event.stop());

    // The battle's own title shines through the veil.
    stage.draw.roundRect(0, 0, STAGE.width, STAGE.line, 12, { fill: '#00101ccc' });
    stage
      .add(banner.restyle({ overflow: 'shrink' }))
      .at(10, 0)
      .size(760, STAGE.line);
    stage.add(status).at(160, 246).size(640, 100);
    banner.input = status.input = 'off';

    this.viewButton = new ActionButton(stage, '查看本服规则', 785, 1, 170, unlessDoubled(switchView), false, 32);
    this.viewButton.node.draw.clear();
    this.viewButton.label.restyle({ font: FONT, size: 17, color: '#ffe45e' });
    // This place on the stage holds until `dress` moves the button onto the board. If the pictures
    // never come, it stays here and still closes the window.
    this.closeButton = new ActionButton(stage, '关闭帮助', 876, 48, 76, close, false, 56);
    this.closeButton.node.z = 1;
    this.closeButton.accessible.setForeground();

    parent.add(root);
    onViewport(root, (geometry) => this.fit(geometry));
  }

  private fit({ safe }: ViewportGeometry): void {
    // The smaller ratio keeps the whole stage inside the safe area, and what is left over is split
    // evenly. At a scale of 1 in a safe height of 720, the stage starts (720 - 596) / 2 = 62 below
    // the area's top.
    const scale = Math.min(safe.width / STAGE.width, safe.height / STAGE.height);
    const x = safe.x + (safe.width - STAGE.width * scale) / 2;
    this.stage.at(x, safe.y + (safe.height - STAGE.height * scale) / 2).scale(scale);
    // The stage has just moved and changed its scale, so the accessible buttons have to be matched
    // to it again.
    AccessibleButton.syncAll();
  }

  /** Puts up the board with all that stands on it. */
  dress(painter: HelpPainter, skins: HelpSkins, title: string): void {
    const { shell, tabs, page, closeButton } = this;
    const { nodes } = skins.HelpLayer;
    const layout = pymOriginalHelpLayout(skins, (key) => painter.sizeOf(key));
    const { body, list, view, close, closeImage } = layout;
    const { x, y, scaleX, scaleY, ...size } = layout.shell;
    shell.at(x, STAGE.shellY + y).size(size.width, size.height);
    shell.scale(scaleX, scaleY);
    this.say(undefined);
    painter.picture(shell, nodes._Image1!.props, shell);
    painter.text(shell, nodes.helpTitleLabel!.props, title, shell);
    // The places of list and view count from the body, but both nodes hang directly on the shell,
    // so the body's own place is added.
    shell.add(tabs).at(body.x + list.x, body.y + list.y);
    tabs.size(list.width, list.height);
    shell.add(page).at(body.x + view.x, body.y + view.y);

    const { width, height } = close;
    // The size has to be set before `bare`, which copies it into the hit area. Otherwise the
    // button would be pressed in its old bounds.
    shell.add(closeButton.node).at(close.x, close.y).size(width, height);
    bare(closeButton);
    painter.picture(closeButton.node, { width, height }, close, closeImage);
  }

  /** A sentence in the middle of the window, or none. */
  say(sentence: string | undefined): void {
    this.status.visible = sentence !== undefined;
    this.status.text = sentence ?? '';
  }

  /** `current`: this server's rules are on show. */
  tell(odds: string, current: boolean): void {
    this.banner.text = `${odds} · ${current ? '以下为当前有效规则' : '原版历史说明不作为当前赔率依据'}`;
    // The caption names the view that a press leads to, not the one on show.
    this.viewButton.setCaption(current ? '返回原版帮助' : '查看本服规则');
    this.viewButton.setPressed(current);
  }

  dispose(): void {
    this.root.destroy();
    AccessibleButton.syncAll();
  }
}
