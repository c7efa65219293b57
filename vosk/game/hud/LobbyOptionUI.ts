import { Component, tween, type Node } from '../../../hosted/engine';
import { Layers } from '../room/Layers';
import { addNode } from '../../../hosted/kit/nodes';
import { addButton } from './controls';
import { SoundPanel } from './SoundPanel';

const CLOSED_X = -90;
const OPEN_X = 95;
const MIDDLE_Y = 540;
/** A part of it stays behind the edge. */
const TAB_X = 20;
const SLIDE_SECONDS = 0.25;
const CLOSES_AFTER = 3;

/** The menu that slides in from the left edge: sound, and the way out. */
export class LobbyOptionUI extends Component {
  private drawer!: Node;
  private arrow!: Node;
  private sounds!: SoundPanel;
  private isOpen = false;

  override onLoad(): void {
    const { panels } = Layers.getInstance();
    this.drawer = addNode(this.node, 'drawer', { x: CLOSED_X, y: MIDDLE_Y });
    addButton(this.drawer, { x: 0, y: 80 }, { up: 'volume', title: '声音' }, () => this.showSounds());
    addButton(this.drawer, { x: 0, y: -80 }, { up: 'exit', title: '退出' }, () => this.onExitGameClick());
    this.arrow = addButton(this.node, { x: TAB_X, y: MIDDLE_Y }, { up: 'menu' }, () => this.slide(!this.isOpen)).node;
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

  private readonly close = () => this.slide(false);

  private slide(open: boolean): void {
    this.isOpen = open;
    const options = { easing: 'quadOut' };
    tween(this.drawer)
      .to(SLIDE_SECONDS, { position: { x: open ? OPEN_X : CLOSED_X } }, options)
      .start();
    tween(this.arrow)
      .to(SLIDE_SECONDS, { position: { x: open ? 190 : TAB_X }, scale: { x: open ? -1 : 1 } }, options)
      .start();
    this.unschedule(this.close);
    if (open) this.scheduleOnce(this.close, CLOSES_AFTER);
  }
}
