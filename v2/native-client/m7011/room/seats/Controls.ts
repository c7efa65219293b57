/*
 * Builds the player's buttons and brings their look up to date on each frame. Presses go to the
 * gunner, or open the menu when automatic fire is off; nothing is drawn at the press itself. The
 * next tick reads the gunner's mode, bet and selected weapon back and shows the result. The bet
 * buttons take their place across the scene from the player's own seat, so follow has to run
 * before they stand by his cannon.
 */
import { ActionButton, text } from '../../../../../client/src/ui/Theme';
import type { Label, SceneNode } from '../../../../../engine/index';
import { coins } from '../../../../src/numeric/money';
import { mirror7011AutoWaiting } from '../../../../src/mirror7011/auto-fire';
import { mirror7011MagazineStock } from '../../../../src/mirror7011/magazine-rules';
import { MIRROR7011_ROOM_TEXTS } from '../../../../src/mirror7011/texts';
import { drawM7011Number, drawM7011Sprite, type M7011ButtonArt, type M7011Sprite } from '../../art';
import type { AutoMenu } from '../fire/AutoMenu';
import type { Gunner } from '../fire/Gunner';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import { CONTROL_TEXTS as TEXTS } from '../../texts';
import { AmountText } from './AmountText';
import { ModeButton, setEnabled } from './ModeButton';
import { BOARD_FONT } from './Seats';

/**
 * The order counts: a weapon without a look of its own stands at 78 + 62 * i, so these four get
 * the heights 78, 140, 202 and 264.
 */
const WEAPONS = [
  { weapon: 0, name: TEXTS.cannon },
  { weapon: 11, name: TEXTS.tiger },
  { weapon: 12, name: TEXTS.dragon },
  { weapon: 9, name: TEXTS.range },
] as const;
const LOCK = 1;
const AUTO = 4;
const NOTICE_COLOR = '#ffe6a8';
const RANGE = 9;
/** Over the sea's middle, below the number of free shots. */
const RANGE_BOX = { x: 602, y: 445, width: 360, height: 60 };

/** The player's buttons: bet, lock, automatic fire and weapons. */
export class Controls implements M7011Part {
  private readonly less: ActionButton;
  private readonly more: ActionButton;
  private readonly lock: ModeButton;
  private readonly auto: ModeButton;
  private lockSign: M7011Sprite | undefined;
  private readonly weapons: readonly {
    readonly weapon: number;
    readonly mode: ModeButton;
    /** Only buttons in the game's own look have one. */
    readonly price: AmountText | undefined;
  }[];
  /** Tells of free shots, or why automatic fire rests. */
  private readonly notice: Label;

  constructor(
    private readonly table: M7011Table,
    private readonly gunner: Gunner,
    menu: AutoMenu,
    private readonly across: readonly number[],
  ) {
    const { layers, art } = table;
    const { betMinus, betPlus } = art.sprites;
    // The caption is hidden because the sprite already shows the sign. The button starts at 0
    // across, and follow puts it beside the cannon.
    const step = (caption: string, by: number, sprite: typeof betPlus) => {
      const button = new ActionButton(layers.buttons, caption, 0, 530, 64, () => gunner.changeBet(by), true, 45);
      button.label.visible = false;
      drawM7011Sprite(button.node.draw.clear(), sprite, 4, 0, 56, 45);
      return button;
    };
    this.less = step('−', -1, betMinus);
    this.more = step('+', 1, betPlus);
    const { buttons, weapons } = art.aim;
    this.lock = new ModeButton(layers.buttons, TEXTS.lock, buttons.get(LOCK), 372, () =>
      gunner.setMode(gunner.mode === 'lock' ? 'manual' : 'lock'),
    );
    this.auto = new ModeButton(layers.buttons, TEXTS.auto, buttons.get(AUTO), 430, () =>
      gunner.mode === 'auto' ? gunner.setMode('manual') : menu.open(),
    );
    this.weapons = WEAPONS.map(({ weapon, name }, i) => {
      // Going back to weapon 0 works only for a weapon with a look. Without one, a second press
      // chooses the same weapon again.
      const look = weapons.get(weapon);
      // A second press puts the usual cannon back.
      const choose = () => gunner.choose(look && table.selected === weapon ? 0 : weapon);
      // When the package has looks for other weapons but none for this one, the button for RANGE
      // becomes words over the sea. With no looks at all it joins the plain buttons at the edge.
      const mode = new ModeButton(
        layers.buttons,
        name,
        look,
        weapon === RANGE && weapons.size ? RANGE_BOX : 78 + 62 * i,
        choose,
      );
      return { weapon, mode, price: look && this.priceOn(mode.button.node, look) };
    });
    this.notice = text(layers.buttons, '', SCENE.width / 2 - 350, 418, 28, NOTICE_COLOR, 700).restyle({
      align: 'center',
      bold: true,
      outline: { color: '#08203a', width: 3 },
    });
  }

  /**
   * The text hangs on the button's node, so it is hidden together with the button. It is centred
   * across the look's area, 62 below its middle.
   */
  private priceOn(node: SceneNode, { row }: M7011ButtonArt): AmountText {
    const font = this.table.art.fonts.get(BOARD_FONT)!;
    const price = new AmountText(node, (draw, amount) => drawM7011Number(draw, font, amount, 0, -12, 24, 126));
    price.node.at(row.areaWidth / 2, row.areaHeight / 2 + 62);
    return price;
  }

  /**
   * Both buttons are 64 wide, so they lie evenly around the cannon: one covers x - 146 to x - 82,
   * the other x + 82 to x + 146.
   */
  follow(): void {
    const x = this.across[this.table.ownSeat]!;
    this.less.node.x = x - 146;
    this.more.node.x = x + 82;
  }

  tick(frame: number): void {
    const { table, gunner, less, more } = this;
    const { canPlay, magazine } = table;
    const { powers } = table.host.options.room;
    // A mode that the weapon doesn't have ends.
    const isUnfit = (gunner.mode === 'lock' && !gunner.canLock) || (gunner.mode === 'auto' && !gunner.canAutomate);
    // This is checked on every frame because the weapon can change while a mode is on.
    if (isUnfit) table.host.stop();
    // The bet is an index into the powers. With five powers it runs from 0 to 4: the first button
    // is disabled at 0 and the second at 4. Both are disabled while there is a magazine, whatever
    // the bet.
    setEnabled(less, canPlay && !magazine && gunner.bet > 0);
    setEnabled(more, canPlay && !magazine && gunner.bet < powers.length - 1);
    const isAuto = gunner.mode === 'auto';
    // An endless number of shots adds nothing to the caption; 20 shots left add ' 20', with the
    // space in front.
    const left = Number.isFinite(gunner.shotsLeft) ? ` ${gunner.shotsLeft}` : '';
    this.lock.show(
      frame,
      canPlay && gunner.canLock,
      gunner.mode === 'lock',
      gunner.mode === 'lock' ? TEXTS.unlock : TEXTS.lock,
    );
    // A button with a look draws its own state, so the signs are drawn only when there is no look
    // for LOCK.
    if (!table.art.aim.buttons.has(LOCK)) this.drawLock(canPlay && gunner.canLock);
    this.auto.show(frame, canPlay && gunner.canAutomate, isAuto, isAuto ? TEXTS.stop(left) : TEXTS.auto);
    this.showWeapons(frame);
    const { awaited } = gunner;
    const waiting = awaited ? mirror7011AutoWaiting(awaited) : '';
    // Free shots come before the reason for waiting. With neither, the words are empty and the
    // notice shows nothing.
    const words = magazine ? TEXTS.freeShots(mirror7011MagazineStock(magazine)) : waiting;
    if (this.notice.text !== words) this.notice.text = words;
  }

  /** Where the package has no look for it, it has signs. */
  private drawLock(isReady: boolean): void {
    const { aimOn, aimOff, aimDisabled } = this.table.art.sprites;
    const sign = isReady ? (this.gunner.mode === 'lock' ? aimOn : aimOff) : aimDisabled;
    // This runs on every frame, so the drawing is touched only when the sign changes.
    if (sign === this.lockSign) return;
    this.lockSign = sign;
    const { node, label } = this.lock.button;
    label.visible = false;
    drawM7011Sprite(node.draw.clear(), sign, 4, 7, 104, 32);
  }

  private showWeapons(frame: number): void {
    const { table, gunner, weapons } = this;
    const { canPlay, magazine, model, art } = table;
    // A weapon has a price exactly when it has a look, so one price is enough to tell that the
    // package has looks.
    const hasSkins = weapons.some(({ price }) => price);
    const power = table.host.options.room.powers[gunner.bet];
    for (const { weapon, mode, price } of weapons) {
      const isRange = weapon === RANGE;
      const isEnabled = model.enabledBulletTypes.includes(weapon);
      // A weapon with a look is shown when the model enables it. Without a look, RANGE needs at
      // least one range token, weapon 0 is shown only if no weapon has a look, and the others are
      // shown in any case.
      const isShown = price ? isEnabled : isRange ? (magazine?.rangeTokens ?? 0) > 0 : weapon !== 0 || !hasSkins;
      mode.button.node.visible = isShown;
      if (!isShown) continue;
      const ratio = art.weaponBetRatio.get(weapon) ?? 1;
      // With a power of 200 and a ratio of 3 the price is made from 600. A weapon without a ratio
      // counts as 1, and if the bet has no power the empty text hides the price.
      price?.show(power ? coins(String(power * ratio)) : '');
      const isChosen = weapon === table.selected;
      const words = MIRROR7011_ROOM_TEXTS.rangeShot(isChosen);
      // Undefined leaves the caption as it is. Only the words over the sea change with the choice.
      mode.show(frame, canPlay && gunner.canChoose(weapon), isChosen, isRange && hasSkins ? words : undefined);
    }
  }
}
