import { GameProxy, notify } from '../../../../shared/mvc';
import * as hands from '../../../../../v2/src/hand/hand';
import { PAGE_HANDS } from '../../../../../v2/src/hand/rules';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { GameEvent } from './types';

const MIDDLE = { x: CORVO_PLANE.width / 2, y: CORVO_PLANE.height / 2 };

/** The player's hand, and the buttons for it. */
export class ControlProxy extends GameProxy {
  static override readonly NAME = 'ControlProxy';

  /** Its points are the plane's. */
  readonly hand = hands.newHand(PAGE_HANDS[21008], MIDDLE);

  /** Lets go of finger and fish. Automatic fire goes on; the lock waits for another fish. */
  rest(): void {
    hands.rest(this.hand);
  }

  /** The server has refused the last shot as too early. */
  fireAgain(): void {
    hands.fireAgain(this.hand);
  }

  /** Ends all fire, and shows it on the buttons: nothing is fired until the player asks for it again. */
  stopFiring(): void {
    hands.stopFiring(this.hand);
    this.updateBtnState();
  }

  /** Lets the buttons show what the player has chosen. */
  updateBtnState(): void {
    notify(GameEvent.CONTROLS);
  }
}
