import { GameProxy, notify } from '../../../../shared/mvc';
import { GameEvent } from './types';

/** What the parts of the game ask of the player's hand. */
export class ControlProxy extends GameProxy {
  static override readonly NAME = 'ControlProxy';

  /** Ends the press that is under way: only a new one fires again. */
  letGo = (): void => {};

  /** Lets the buttons show what the player has chosen. */
  updateBtnState(): void {
    notify(GameEvent.CONTROLS);
  }
}
