/*
 * Holds two dialogs: the help book, opened from the menu, and the guide for a first visit. The
 * book's pictures are fetched one by one when they are needed, and each is drawn only if its node
 * still exists once it has come. Every change of tab or page goes through turn, which keeps the
 * two numbers and redraws the sheet and the tabs. The guide is loaded as a skeleton and remembered
 * in localStorage.
 */
import { assets, type Texture } from '../../../../../engine/index';
import { Button, Component, Node } from '../../../../../hosted/engine';
import { addComponentWith, addNode, setBox } from '../../../../../hosted/kit/nodes';
import { proxyOf } from '../../../../shared/mvc';
import {
  CORVO_GUIDE,
  CORVO_HELP_LAYOUT,
  CORVO_HELP_PAGES,
  corvoHelpPage,
  corvoHelpPart,
  corvoHelpSurroundings,
  corvoHelpTab,
} from '../../../../../v2/src/mirror-corvo/art';
import { path } from '../../../../../v2/src/mirror-corvo/art/asset';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import type { Point } from '../../../../../v2/src/records/geometry';
import { loadGuide } from '../art/art';
import { addSpine, playSpine } from '../art/spine';
import { playSound } from '../data/AudioProxy';
import { ControlProxy } from '../data/ControlProxy';
import { page as host } from '../page';
import { ScreenTool } from '../scene/ScreenTool';
import { PlayersProxy } from '../seats/PlayersProxy';

const CENTER = { x: 480, y: 270 };
const { page: SHEET, tabs: TABS, close: CLOSE, previous: PREVIOUS, next: NEXT } = CORVO_HELP_LAYOUT;
/**
 * The step also serves as the horizontal scale of the arrow: -1 mirrors the one picture that both
 * share, so it must stay 1 or -1.
 */
const ARROWS = [
  { by: -1, at: PREVIOUS },
  { by: 1, at: NEXT },
] as const;
const urlOf = (file: string) => `${host.gameSetting.cdnResUrl}help/${file}`;

/** Nothing where it can't be had, or where the node is gone by then. */
async function pictureFor(node: Node, file: string): Promise<Texture | undefined> {
  const url = urlOf(file);
  await assets.load([{ url, kind: 'image' }]);
  // The dialog may have been closed during the load, and drawing on a destroyed node must not
  // happen.
  return node.isValid ? assets.texture(url) : undefined;
}

/** Draws a picture of the help book on a node, once it has come. */
async function draw(node: Node, file: string, box?: { x: number; y: number; width: number; height: number }) {
  const texture = await pictureFor(node, file);
  if (!texture) return;
  // With a box the picture is stretched into it and the node's size is left alone. Without one it
  // keeps its own size around the node's middle, and the node's touch area follows: a picture of
  // 80 by 40 starts at -40, -20.
  const { width, height } = box ?? texture;
  node.view.draw.clear().image(texture, box?.x ?? -width / 2, box?.y ?? -height / 2, width, height);
  if (!box) setBox(node, [width, height]);
}

/** The book's ground, with the plane's corner in the node's middle. It reaches to the window's edges. */
async function drawGround(node: Node) {
  const texture = await pictureFor(node, corvoHelpPart('img', 1));
  if (!texture) return;
  const { width, height } = CORVO_PLANE;
  const { draw } = node.view;
  draw.clear().image(texture, 0, 0, width, height);
  // Each strip names the part of the texture it repeats, and the remaining fields say where that
  // part goes around the plane.
  for (const { of, ...strip } of corvoHelpSurroundings(texture))
    draw.image(texture, strip.x, strip.y, strip.width, strip.height, { uvs: texture.corners(of) });
}

/** A dialog over the whole window. */
export class MessageView extends Component {}

/** The game's own help: five tabs with pages. */
class HelpBook extends MessageView {
  private tab = 0;
  private page = 0;
  private sheet!: Node;
  private tabs: readonly Node[] = [];

  override onLoad(): void {
    const { node } = this;
    ScreenTool.addBlackBackground(node);
    void drawGround(addNode(node, 'Paper', { x: 0, y: CORVO_PLANE.height }));
    this.sheet = addNode(node, 'Sheet', SHEET);
    this.tabs = TABS.map((at, tab) => this.addButton(`Tab${tab}`, at, () => this.turn(tab, 0)));
    for (const { by, at } of ARROWS) {
      // The tab and page are read at the press, not when the button is made, so the arrows work
      // from wherever the player is by then.
      const arrow = this.addButton('Arrow', at, () => this.turn(this.tab, this.page + by));
      arrow.setScale(by, 1);
      void draw(arrow, corvoHelpPart('btn', 2));
    }
    void draw(
      this.addButton('Close', CLOSE, () => node.destroy()),
      corvoHelpPart('btn', 1),
    );
    // Has to come last, since it draws on the sheet and the tabs made above.
    this.turn(0, 0);
  }

  private addButton(name: string, at: Point, press: () => void): Node {
    const node = addNode(this.node, name, at);
    // A size to press until the picture has come; draw then replaces it with the picture's own.
    setBox(node, [70, 60]);
    node.addComponent(Button);
    node.on(Button.EventType.CLICK, () => {
      playSound(6);
      press();
    });
    return node;
  }

  private turn(tab: number, page: number): void {
    // Pages count from 0, and a step past either end is ignored: in a tab of three pages, -1 and 3
    // both leave the book as it is.
    if (page < 0 || page >= CORVO_HELP_PAGES[tab]!) return;
    this.tab = tab;
    this.page = page;
    // The node already sits at the sheet's place, so the drawing starts at 0, 0; keeping the
    // layout's x and y would shift it twice.
    void draw(this.sheet, corvoHelpPage(tab, page), { ...SHEET, x: 0, y: 0 });
    this.tabs.forEach((node, i) => void draw(node, corvoHelpTab(i, i === tab)));
  }
}

export function openHelp(canvas: Node): void {
  // A second opening replaces the first book instead of stacking another on it.
  canvas.getChildByName('Help')?.destroy();
  addNode(canvas, 'Help').addComponent(HelpBook);
}

const SEEN_KEY = 'corvo-21008-guide';

/** Shows a new player what the buttons do, until he touches it. */
export class GuideGroupComponent extends Component {
  _guideNode!: Node;

  override onLoad(): void {
    // It comes late, and the player may be playing already.
    proxyOf(ControlProxy).stopFiring();
    ScreenTool.addBlackBackground(this.node).on(Node.EventType.TOUCH_END, () => this.node.destroy());
    const guide = addSpine(this.node, path(CORVO_GUIDE), CENTER);
    this._guideNode = guide.node;
    // Seats count from 0 and clips from 1: location 2 plays rule_003. Without a seated player it
    // is rule_001.
    playSpine(guide, `rule_00${(proxyOf(PlayersProxy).user?.location ?? 0) + 1}`, true);
  }
}

/** Once on each device. */
export async function guideNewcomer(canvas: Node): Promise<void> {
  try {
    if (localStorage.getItem(SEEN_KEY)) return;
    // Marked before the load, so that a second call in the meantime ends at the check above.
    localStorage.setItem(SEEN_KEY, 'seen');
  } catch {
    // Where storage is denied, the guide is left out, since it would otherwise come back on each
    // visit.
    return;
  }
  await loadGuide();
  if (canvas.isValid) addComponentWith(addNode(canvas, 'HintGuide'), GuideGroupComponent, {});
}
