/*
 * Shows a player's bet and lets the own player step through the bet range. The bet is kept without
 * the extra bet's multiple, which is applied for display alone, so a change of either redraws the
 * same label. `isUser` must be set before `onLoad`, which decides there whether to make the
 * buttons. A step also tells the other controls that something has changed.
 */
import { Component, type Button, type Label } from '../../../../../hosted/engine';
import { addPicture } from '../../../../../hosted/kit/nodes';
import { notify, proxyOf } from '../../../../shared/mvc';
import { CORVO_HUD_FONTS, CORVO_HUD_FRAMES } from '../../../../../v2/src/mirror-corvo/art';
import { frameOf } from '../art/art';
import { playSound } from '../data/AudioProxy';
import { money } from '../data/ConfigProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { FortType, GameEvent, type FortTypeValue } from '../data/types';
import { addPictureButton } from '../hud/controls';
import { addNumber } from '../hud/numbers';

const { bet, plus, plusPressed, plusDisabled, minus, minusPressed, minusDisabled } = CORVO_HUD_FRAMES;

/** What a player bets. The own player's has buttons. */
export class BetGroupComponent extends Component {
  isUser = false;
  /** In points, before the extra bet's multiple. */
  totalBetPoint = 0;
  private mode = 1;
  private amount!: Label;
  /**
   * Stays empty for other players, so `setType` has nothing to switch for them.
   */
  private steps: readonly Button[] = [];

  override onLoad(): void {
    addPicture(this.node, 'plate', frameOf(bet));
    this.amount = addNumber(this.node, CORVO_HUD_FONTS.numbers, { x: 0, y: -0.788 }, 62);
    if (!this.isUser) return;
    this.steps = [
      addPictureButton(this.node, 'minus', [minus, minusPressed, minusDisabled], { x: -52, y: 0 }, () => this.step(-1)),
      addPictureButton(this.node, 'plus', [plus, plusPressed, plusDisabled], { x: 52, y: 0 }, () => this.step(1)),
    ];
  }

  private step(by: 1 | -1): void {
    const { betRange } = proxyOf(GameDataProxy);
    const next = betRange.indexOf(this.totalBetPoint) + by;
    playSound(by > 0 ? 8 : 9);
    // The range wraps at both ends. With five bets, minus at index 0 gives (-1 + 5) % 5 = 4, and
    // plus at index 4 gives 5 % 5 = 0.
    this.setBetByIndex((next + betRange.length) % betRange.length);
    notify(GameEvent.CONTROLS);
  }

  setBetByIndex(index: number): void {
    // An index outside the range sets the bet to 0.
    this.setOtherTotalBet(proxyOf(GameDataProxy).betRange[index] ?? 0);
  }

  /**
   * Takes the bet itself rather than its index, and without the multiple, or `show` would multiply
   * twice.
   */
  setOtherTotalBet(bet: number): void {
    this.totalBetPoint = bet;
    this.show();
  }

  setMode(mode: number): void {
    this.mode = mode;
    this.show();
  }

  private show(): void {
    // A bet of 10 in mode 2 is shown as 20, while `totalBetPoint` stays 10.
    this.amount.string = money(this.totalBetPoint * this.mode);
  }

  /** A weapon that was won has a bet of its own. */
  setType(type: FortTypeValue): void {
    // Types above LEVEL_3 lock both buttons, and a return to a level frees them.
    for (const button of this.steps) button.interactable = type <= FortType.LEVEL_3;
  }
}
