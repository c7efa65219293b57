import { GameProxy, notify } from '../../../../shared/mvc';
import { GameEvent } from './types';

/** Lets the buttons show what the player has chosen. */
export class ControlProxy extends GameProxy {
  static override readonly NAME = 'ControlProxy';

  updateBtnState(): void {
    notify(GameEvent.CONTROLS);
  }
}
