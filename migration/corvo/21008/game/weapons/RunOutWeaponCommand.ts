import { Command, notify, type GameNotification } from '../../../../shared/mvc';
import { GameEvent } from '../data/types';
import type { PlayerComponent } from '../seats/PlayerComponent';

/** A won weapon is spent. */
export class RunOutWeaponCommand extends Command {
  static override readonly NAME = 'RunOutWeaponCommand';

  override execute(notification: GameNotification): void {
    (notification.getBody() as PlayerComponent).runOut();
    notify(GameEvent.CONTROLS);
  }
}
