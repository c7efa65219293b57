import { GameProxy } from '../../../../shared/mvc';
import type { AimPointComponent } from './AimPointComponent';

export class LockModeProxy extends GameProxy {
  static override readonly NAME = 'LockModeProxy';

  /** The own player's, while the room is open. */
  aimPointCp: AimPointComponent | undefined;
}
