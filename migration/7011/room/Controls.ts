import { Node, type NodeTouch, type SpriteFrame } from '../../../hosted/engine';
import { addNode, setBox } from '../../../hosted/kit/nodes';
import { MIRROR7011_DESIGN } from '../../../v2/src/mirror7011/screen';
import type { Fields } from '../../../v2/src/primitives';
import type { Battle } from './Battle';
import { Mirror7011AimUi } from './hand/AimUi';
import { Mirror7011AiMenu } from './menus/AutoMenu';
import { Hand } from './hand/Hand';
import { Hud } from './hand/Hud';
import { Sight } from './hand/Sight';
import { HelpBook } from './menus/HelpBook';
import { OptionMenu } from './menus/OptionMenu';
import type { RoomParts } from './parts';

const LOCK = 1;
const ON = 201;
const OFF = 202;
/** Below this no press aims: there are the balances. */
const LOWEST_AIM = 320 - 535;

export interface Blocker {
  readonly blocksFire: boolean;
}

/** All by which the player acts on the room. */
export class Controls {
  readonly hand: Hand;
  readonly hud: Hud;
  /** Whatever may lie before the sea. */
  readonly blockers = new Set<Blocker>();
  /** Once the room is there. */
  isOpen = false;
  private readonly autoMenu: Mirror7011AiMenu;
  private readonly aimUi: Mirror7011AimUi;
  private readonly menu: OptionMenu;
  private readonly help: HelpBook;
  private readonly listening = new AbortController();

  constructor(
    private readonly parts: RoomParts,
    battle: Battle,
    board: SpriteFrame,
  ) {
    const { screen, audio, reports } = parts;
    this.addSea();
    this.hand = new Hand(parts, new Sight(parts, battle.fish), () => this.isFree());
    this.hud = new Hud(parts, this.hand, () => this.isFree(), board);
    this.aimUi = new Mirror7011AimUi(parts, this.changeMode);
    this.autoMenu = new Mirror7011AiMenu({
      layer: screen.menus,
      sound: audio.play,
      confirm: (symbols, count) => {
        if (this.isFree() && this.hand.canAuto) this.hand.startAuto(symbols, count);
      },
    });
    this.help = new HelpBook({ layer: screen.menus, sound: audio.play, stopFire: this.hand.stop });
    this.menu = new OptionMenu({
      layer: screen.menus,
      audio,
      reports,
      stopFire: this.hand.stop,
      extras: (shown) => battle.background.showExtras(shown),
      openHelp: () => void this.help.open().catch(() => reports.add('MIRROR7011_HELP_LOAD')),
      leave: this.leave,
    });
    this.blockers.add(this.autoMenu);
    this.blockers.add(this.help);
    this.listen();
  }

  /** The player may act, and nothing lies before the sea but the one that asks. */
  readonly isFree = (asking?: Blocker): boolean =>
    this.isOpen && ![...this.blockers].some((each) => each !== asking && each.blocksFire);

  readonly closeMenus = (): void => {
    this.hand.stop();
    this.autoMenu.close();
    this.help.close();
  };

  readonly leave = (): void => {
    this.hand.stop();
    this.parts.emit({ type: 'mirror7011.intent.leave' });
  };

  /** Lies below everything, and takes the presses that nothing else wants. */
  private addSea(): void {
    const { screen, audio } = this.parts;
    const sea = addNode(screen.root, 'Sea');
    sea.siblingIndex = 0;
    setBox(sea, [MIRROR7011_DESIGN.width, MIRROR7011_DESIGN.height]);
    const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL } = Node.EventType;
    let finger: number | undefined;
    sea.on(TOUCH_START, ({ point, pointerId }) => {
      audio.unlock();
      if (finger !== undefined || !this.isFree() || point.y < LOWEST_AIM) return;
      finger = pointerId;
      this.hand.press(point);
    });
    const follow = (act: (touch: NodeTouch) => void) => (touch: NodeTouch) => {
      if (touch.pointerId === finger) act(touch);
    };
    sea.on(
      TOUCH_MOVE,
      follow(({ point }) => this.hand.move(point)),
    );
    const release = follow(() => {
      finger = undefined;
      this.hand.release();
    });
    sea.on(TOUCH_END, release);
    sea.on(TOUCH_CANCEL, release);
  }

  private listen(): void {
    const { signal } = this.listening;
    window.addEventListener('blur', this.hand.stop, { signal });
    document.addEventListener('visibilitychange', this.hand.stop, { signal });
  }

  private readonly changeMode = (id: number): void => {
    if (!this.isFree()) return;
    const { hand, parts } = this;
    const before = hand.mode;
    hand.stop();
    if (id === LOCK) {
      if (before !== 'lock' && hand.canLock) hand.lock();
      parts.audio.play(hand.mode === 'lock' ? ON : OFF);
    } else if (before !== 'auto' && hand.canAuto) {
      this.autoMenu.open().catch(() => parts.reports.add('MIRROR7011_AI_MENU_LOAD'));
    }
  };

  async start(): Promise<void> {
    await this.menu.start();
  }

  async loadLate(): Promise<void> {
    await this.aimUi.start();
    await this.hud.loadLate();
  }

  /** True for what only the hand has to know. */
  receive(message: Fields): boolean {
    if (message.type === 'mirror7011.stop') this.hand.stop();
    else if (message.type === 'mirror7011.fire.result') this.hand.takeResult(message);
    else return false;
    return true;
  }

  tick(): void {
    const { hand, aimUi, parts } = this;
    parts.reports.attempt('MIRROR7011_MENU_FRAME', () => this.menu.tick());
    parts.reports.attempt('MIRROR7011_AIM_FRAME', () => {
      aimUi.aimAt(hand.follow());
      aimUi.render(hand.canLock, hand.canAuto, hand.mode);
      aimUi.tellAwaited(hand.awaited);
    });
    hand.fire();
  }

  dispose(): void {
    this.isOpen = false;
    this.listening.abort();
    this.hand.forget();
    this.autoMenu.dispose();
    this.help.dispose();
  }
}
