/*
 * Puts a minus and a plus button at equal distances on either side of the player's own cannon and
 * hands each press on as a step of -1 or 1. The place is worked out from the seat in the model, so
 * the model must know that seat before the buttons are placed.
 */
import type { Node } from '../../../hosted/engine';
import { model } from '../room/GameModel';
import { turned } from '../room/Layers';
import { PlayerInfoUI } from '../seats/PlayerInfoUI';
import type { Cannon } from '../seats/Cannon';
import { cannonAt } from '../shots/shot';
import { type GameButton, setEnabled } from '../../../hosted/kit/buttons';
import { addButton } from './controls';

const FROM_CANNON = 167;
const UP = 119;

/** The buttons beside the player's own cannon: a smaller one, a larger one. */
export class CannonUI {
  private buttons: readonly GameButton[] = [];

  constructor(private readonly change: (step: 1 | -1) => void) {}

  place(parent: Node): void {
    // A second call replaces the pair instead of adding to it, so the buttons can move with the
    // seat.
    for (const { node } of this.buttons) node.destroy();
    const { x } = turned(cannonAt(model.customSeatID));
    this.buttons = [
      addButton(parent, { x: x - FROM_CANNON, y: UP }, { up: 'minus', down: 'minusDown' }, () => this.change(-1)),
      addButton(parent, { x: x + FROM_CANNON, y: UP }, { up: 'plus', down: 'plusDown' }, () => this.change(1)),
    ];
  }

  setCannonBtnEnabled(enabled: boolean): void {
    for (const button of this.buttons) setEnabled(button, enabled);
  }

  getCannonBySeat(seat: number): Cannon {
    return PlayerInfoUI.getInstance().seat(seat).cannon;
  }
}
