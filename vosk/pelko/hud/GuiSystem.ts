/*
 * Assembles the controls around the sea and passes presses on to GameLogic, PelkoModel or the
 * server. Modes live in GameLogic and the weapon level in the model; the nodes here only mirror
 * them. The glows are refreshed by showModes() after a mode changes, the seat-dependent parts by
 * seat(), and the props once a frame by step().
 */
import { tween, type Node } from '../../../hosted/engine';
import { addNode } from '../../../hosted/kit/nodes';
import { showTip } from '../../../hosted/kit/tip';
import { playerText } from '../../../v2/client/main/player-texts';
import type { GuiSystem as HostedGui } from '../../../v2/client/vosk-pelko-adapter/hosted/interface';
import type { Point } from '../../../v2/src/records/geometry';
import { addArt } from '../art';
import type { GameLogic } from '../hand/GameLogic';
import type { PelkoModel } from '../room/PelkoModel';
import { play } from '../room/sounds';
import { fromCorner, type Stage } from '../room/Stage';
import type { Cannons } from '../seats/Cannons';
import { SeatBars } from '../seats/SeatBars';
import { TEXTS } from '../texts';
import { AutoPanel } from './AutoPanel';
import { addButton, addCaption } from './buttons';
import { CreditExchange } from './CreditExchange';
import { Drawer } from './Drawer';
import { PropButtons } from './PropButtons';

/**
 * Distances from the pivot of the player's cannon to its two step buttons: sideways, and towards
 * the middle of the stage.
 */
const STEP = { aside: 150, inwards: 23 };
/** A seat's digits jump so far before its cannon. */
const DIGITS_AHEAD = 150;

/** Everything that the player reads and presses. */
export class GuiSystem implements HostedGui {
  _firstOpen = false;
  _openExchangePanel = false;
  readonly _cannonGuiCenter: Cannons;
  readonly _creditExchange: CreditExchange;
  private readonly bars: SeatBars;
  private readonly props: PropButtons;
  private readonly steps: readonly Node[];
  private readonly glows: { readonly auto: Node; readonly lock: Node };

  constructor(
    private readonly stage: Stage,
    private readonly model: PelkoModel,
    private readonly logic: GameLogic,
    cannons: Cannons,
    leave: () => void,
  ) {
    const { controls, panels } = stage;
    this._cannonGuiCenter = cannons;
    this.bars = new SeatBars(stage, model, cannons);
    // Minus comes first, and seat() relies on that order to put it on the left. The position given
    // here is provisional until seat() runs.
    this.steps = [-1, 1].map((by) => {
      const key = by < 0 ? 'minus' : 'plus';
      return addButton(controls, { x: 0, y: 0 }, { up: `gui.${key}`, down: `gui.${key}Down` }, () => this.change(by))
        .node;
    });
    const auto = new AutoPanel(panels, (kinds) => this.setAutomatic(kinds));
    const modes = addNode(controls, 'modes');
    const autoButton = addButton(modes, fromCorner(85, 490), { up: 'gui.auto', down: 'gui.autoDown' }, () => {
      // While automatic fire is on, the same button ends it by passing an empty list of kinds;
      // otherwise it opens the panel where the kinds are chosen.
      if (logic._autoShootStatus) return this.setAutomatic([]);
      logic._mouseBehavior.resetClickStatus();
      auto.open();
    });
    const lockButton = addButton(modes, fromCorner(85, 640), { up: 'gui.lock', down: 'gui.lockDown' }, () => {
      logic.setLocking(!logic.isLocking);
      // Reads the state again after the change, so the hint appears only if locking is really on.
      if (logic.isLocking) this.tell(TEXTS.chooseFish);
      this.showModes();
    });
    this.glows = { auto: glow(autoButton.node), lock: glow(lockButton.node) };
    addCaption(autoButton.node, TEXTS.automatic);
    addCaption(lockButton.node, TEXTS.lock);
    // The return value is dropped because the outcome comes back as a message: number 19 in
    // messages.ts reports the use of a prop or its refusal.
    const use = (pt: number) => void model.sendServer('fp.fpHandler.UseProp', { pt });
    this.props = new PropButtons(controls, model, use, (code) => this.refuse(code));
    new Drawer(controls, modes, leave);
    this._creditExchange = new CreditExchange(panels);
    this.showModes();
  }

  private setAutomatic(kinds: readonly number[]): void {
    this.logic.setAutomatic(kinds);
    this.showModes();
  }

  stopFire(): void {
    this.logic.stopFire();
    this.showModes();
  }

  /**
   * The glows do not follow GameLogic by themselves, so this has to run after whatever switches
   * automatic fire or locking.
   */
  private showModes(): void {
    this.glows.auto.active = this.logic._autoShootStatus;
    this.glows.lock.active = this.logic.isLocking;
  }

  /** Another cannon: a higher one costs more. */
  private change(by: number): void {
    const count = this.model._aryScorePool.length;
    // Wraps around at both ends. Adding the count keeps the remainder from going negative: with 10
    // levels, a step down from 0 gives (0 - 1 + 10) % 10 = 9, and a step up from 9 gives 0.
    this.model._weaponLevel = (this.model._weaponLevel + by + count) % count;
    play('switchWeapon');
  }

  init(): void {
    this.seat();
  }

  /** Somebody has come or gone. */
  seat(): void {
    const { model, stage, _cannonGuiCenter: cannons } = this;
    // Comes before the pivot is read, so that the step buttons go where the cannons stand after
    // arranging.
    cannons.arrange();
    this.showBars();
    // A negative table id means that the player has no seat. No pivot is asked for then, and the
    // step buttons are hidden.
    const isSeated = model._playerTableId >= 0;
    const { x, y } = isSeated ? cannons.pivot(model._playerTableId) : stage.seen({ x: 0, y: 0 });
    for (const [i, step] of this.steps.entries()) {
      step.active = isSeated;
      // Subtracting the sign of y moves the buttons towards the middle from either edge: a pivot
      // at y = -400 gives -377, one at 400 gives 377.
      step.setPosition(x + (i === 0 ? -1 : 1) * STEP.aside, y - Math.sign(y) * STEP.inwards);
    }
  }

  showBars(): void {
    this.bars.show();
  }

  keepPrize(seat: number, amount: number): () => void {
    return this.bars.keepPrize(seat, amount);
  }

  /** Once a frame. */
  step(): void {
    this.props.show();
  }

  removeLobby(): void {}

  /** Shows the player where he sits. */
  showOpenAnimation(): void {
    // Needs a seated player, since the pivot is looked up by his table id. The mark shrinks for
    // 0.5 seconds, stays for 0.8 and then destroys itself.
    const { x, y } = this._cannonGuiCenter.pivot(this.model._playerTableId);
    const arrow = addArt(this.stage.messages, 'mark.lock', { x, y });
    arrow.setScale(2.6, 2.6);
    tween(arrow)
      .to(0.5, { scale: { x: 1.3, y: 1.3 } }, { easing: 'quadOut' })
      .delay(0.8)
      .call(() => arrow.destroy())
      .start();
  }

  /**
   * Covers all four seats, taken or not. A pivot at y = -400 puts the digits at -250, one at 400
   * puts them at 250.
   */
  getPlayerTextDigitsInfoData(): Record<number, Point> {
    const places = [0, 1, 2, 3].map((seat): [number, Point] => {
      const { x, y } = this._cannonGuiCenter.pivot(seat);
      return [seat, { x, y: y - Math.sign(y) * DIGITS_AHEAD }];
    });
    return Object.fromEntries(places);
  }

  tell(text: string): void {
    showTip(this.stage.messages, text, { x: 0, y: 160 });
  }

  refuse(code: string): void {
    this.tell(playerText(code));
  }
}

function glow(button: Node): Node {
  const light = addArt(button, 'gui.propHighlight');
  // One full turn every 4 seconds, relative to the current angle, so that repeating it gives a
  // steady spin.
  tween(light).by(4, { angle: 360 }).repeatForever().start();
  return light;
}
