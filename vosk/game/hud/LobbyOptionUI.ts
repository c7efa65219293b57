import { unlessDoubled } from '../../../engine/index';
import { Component, Node, Sprite, tween } from '../../../hosted/engine';
import type { GameButton } from '../../../hosted/kit/buttons';
import { art } from '../room/art-store';
import { HEIGHT, Layers, WIDTH } from '../room/Layers';
import { addNode, setBox } from '../../../hosted/kit/nodes';
import { addButton } from './controls';
import { SoundPanel } from './SoundPanel';
import { TEXTS } from '../texts';

const CLOSED_X = -90;
const OPEN_X = 130;
const MIDDLE_Y = HEIGHT / 2;
/** A part of it stays behind the edge, also while the menu is open: pictures of it may end there. */
const TAB_X = 20;
const SLIDE_SECONDS = 0.25;

/** The menu that slides in from the left edge: sound, and the way out. It stays until the player presses elsewhere. */
export class LobbyOptionUI extends Component {
  /** Lies over the game while the menu is open: the press that closes it fires no shot. */
  private outside!: Node;
  private drawer!: Node;
  private arrow!: GameButton;
  private sounds!: SoundPanel;
  private isOpen = false;

  override onLoad(): void {
    const { panels } = Layers.getInstance();
    this.outside = addNode(this.node, 'outside', { x: WIDTH / 2, y: MIDDLE_Y });
    setBox(this.outside, [WIDTH, HEIGHT]);
    this.outside.on(Node.EventType.TOUCH_START, () => this.slide(false));
    this.outside.active = false;
    this.drawer = addNode(this.node, 'drawer', { x: CLOSED_X, y: MIDDLE_Y });
    addButton(this.drawer, { x: 0, y: 80 }, { up: 'volume', title: TEXTS.sounds }, () => this.showSounds());
    addButton(this.drawer, { x: 0, y: -80 }, { up: 'exit', title: TEXTS.exit }, () => this.onExitGameClick());
    this.arrow = addButton(
      this.node,
      { x: TAB_X, y: MIDDLE_Y },
      { up: 'menu' },
      unlessDoubled(() => this.slide(!this.isOpen)),
    );
    this.sounds = new SoundPanel(panels);
  }

  /** Leaves the game. */
  onExitGameClick(): void {
    this.onExit();
  }

  onExit: () => void = () => {};

  private showSounds(): void {
    this.slide(false);
    this.sounds.open();
  }

  private slide(open: boolean): void {
    this.isOpen = open;
    this.outside.active = open;
    // Above the buttons that came later.
    if (open) this.node.siblingIndex = this.node.parent!.children.length - 1;
    const options = { easing: 'quadOut' };
    tween(this.drawer)
      .to(SLIDE_SECONDS, { position: { x: open ? OPEN_X : CLOSED_X } }, options)
      .start();
    const { node, button } = this.arrow;
    const turned = art.pictureOf('menuOpen');
    if (turned) node.getComponent(Sprite)!.spriteFrame = button.normalSprite = open ? turned : art.pictureOf('menu');
    else
      tween(node)
        .to(SLIDE_SECONDS, { scale: { x: open ? -1 : 1 } }, options)
        .start();
  }
}
