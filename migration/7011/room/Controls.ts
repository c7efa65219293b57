/*
 * Joins touches, menus and messages to one hand, which does the aiming and firing. A press on the
 * sea, a change of mode or the start of auto fire gets through only while the room is open and no
 * blocker lies in front, and whatever is added to the shared blockers takes part in that rule.
 * Each frame the menus and the aim come first and the shot last. Nothing in here sets isOpen to
 * true: that is left to the owner.
 */
import type { Fields } from '../../../v2/src/primitives';
import { onTouch } from '../page/engine/cc';
import type { Picture } from '../page/engine/members';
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
    board: Picture,
  ) {
    const { screen, audio, reports } = parts;
    this.listenToSea();
    // The hand comes before the hud and the menus, because they are given it or its stop method as
    // they are made.
    this.hand = new Hand(parts, new Sight(parts, battle.fish), () => this.isFree());
    this.hud = new Hud(parts, this.hand, () => this.isFree(), board);
    this.aimUi = new Mirror7011AimUi(parts, this.changeMode);
    this.autoMenu = new Mirror7011AiMenu({
      layer: screen.menus,
      sound: audio.play,
      // Asked again here, as things may have changed since the menu opened. The menu is a blocker
      // itself, so nothing starts if it still blocks when it calls this.
      confirm: (symbols, count) => {
        if (this.isFree() && this.hand.canAuto) this.hand.startAuto(symbols, count);
      },
    });
    this.help = new HelpBook({ layer: screen.menus, sound: audio.play, stopFire: this.hand.stop });
    this.menu = new OptionMenu({
      layer: screen.menus,
      audio,
      reports,
      isFree: () => this.isFree(),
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

  /** The presses that nothing else wants. */
  private listenToSea(): void {
    onTouch(this.parts.screen.sea, ({ type, pointerId, point }) => {
      // Only a start is held back. Moves and releases reach the hand even behind a menu, so it
      // hears of a finger that was down before the menu came. The limit is -215: a press at y -215
      // counts, one at -216 doesn't.
      if (type === 'start') {
        if (this.isFree() && point.y >= LOWEST_AIM) this.hand.press(point, pointerId);
      } else if (type === 'move') this.hand.move(point, pointerId);
      else this.hand.release(pointerId);
    });
  }

  private listen(): void {
    // One signal for all three listeners, so a single abort in dispose takes them off.
    const { signal } = this.listening;
    window.addEventListener('blur', this.hand.stop, { signal });
    document.addEventListener('visibilitychange', this.hand.stop, { signal });
    // Before what he presses sounds.
    window.addEventListener('pointerdown', () => this.parts.audio.unlock(), { capture: true, signal });
  }

  private readonly changeMode = (id: number): void => {
    if (!this.isFree()) return;
    const { hand, parts } = this;
    // Read before the stop, so that the choice below rests on the mode at the press.
    const before = hand.mode;
    hand.stop();
    if (id === LOCK) {
      if (before !== 'lock' && hand.canLock) hand.lock();
      // The sound goes by the mode the hand is in now, not by the button.
      parts.audio.play(hand.mode === 'lock' ? ON : OFF);
    } else if (before !== 'auto' && hand.canAuto) {
      // Opening the menu starts no auto fire yet; that waits for its confirm.
      this.autoMenu.open().catch(() => parts.reports.add('MIRROR7011_AI_MENU_LOAD'));
    }
  };

  async start(): Promise<void> {
    await Promise.all([this.menu.start(), this.aimUi.start()]);
  }

  async loadLate(): Promise<void> {
    // One after the other: if this fails, the hud's part isn't asked for.
    await this.aimUi.loadLate();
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
    parts.reports.attempt('MIRROR7011_HELP_FRAME', () => this.help.tick());
    // If a step in here throws, the rest of it is skipped for this frame, yet the shot below still
    // comes.
    parts.reports.attempt('MIRROR7011_AIM_FRAME', () => {
      aimUi.aimAt(hand.follow());
      aimUi.render(hand.canLock, hand.canAuto, hand.mode);
      aimUi.tellAwaited(hand.awaited);
    });
    hand.fire();
  }

  dispose(): void {
    // First, so that isFree says no while the rest is taken down.
    this.isOpen = false;
    this.listening.abort();
    this.hand.forget();
    this.autoMenu.dispose();
    this.help.dispose();
  }
}
