import { Command, proxyOf, type GameNotification } from '../../../../shared/mvc';
import { ControlProxy } from '../data/ControlProxy';
import type { PlayerComponent } from '../seats/PlayerComponent';

/** A won weapon is spent. */
export class RunOutWeaponCommand extends Command {
  static override readonly NAME = 'RunOutWeaponCommand';

  override execute(notification: GameNotification): void {
    const player = notification.getBody() as PlayerComponent;
    // What was held down or locked for free shots must not go on with paid ones.
    if (player.isUser) proxyOf(ControlProxy).rest();
    player.runOut();
  }
}
