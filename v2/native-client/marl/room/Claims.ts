import type { Point } from '../../../../engine/index';
import type { AutoFishing } from './extras/AutoFishing';
import type { Laser } from './extras/Laser';
import type { SecondStage } from './extras/SecondStage';
import type { SpecialModes } from './extras/SpecialModes';
import type { Weapons } from './extras/Weapons';
import type { FireMode } from './MarlPart';

/** The parts that may want something for themselves. Each game has some of them. */
export interface Claimants {
  readonly panel?: AutoFishing | undefined;
  readonly wheels?: SecondStage;
  readonly modes?: SpecialModes;
  readonly weapons?: Weapons;
  readonly laser?: Laser;
}

/**
 * Who keeps the player from what, and who takes a press in place of what was pressed: the first that is named has it. The
 * menu is always within reach.
 */
export class Claims {
  by: Claimants = {};

  /** Nothing is fired, and no touch counts. Whoever begins this stops the gun, and automatic fire goes on afterwards. */
  get holdsFire(): boolean {
    const { panel, wheels, modes, laser } = this.by;
    return !!(panel?.isOpen || wheels?.isPresenting || modes?.isGranting || laser?.isOpening);
  }

  /** The next shot has to wait, though the cannon may be aimed. */
  get holdsShot(): boolean {
    return !!this.by.modes?.isSpent;
  }

  /** The bet stays as it is. */
  get holdsBet(): boolean {
    const { weapons, modes } = this.by;
    return !!(weapons?.isBusy || modes?.isFree);
  }

  /** The panel of automatic fishing stays closed, and closes if it is open. */
  get closesPanel(): boolean {
    const { wheels, weapons, modes } = this.by;
    return !!(wheels?.isPresenting || weapons?.isActive || modes?.isSplit);
  }

  /** A touch on the sea. */
  takesTouch(point: Point, angle: number | undefined): boolean {
    const { weapons, laser } = this.by;
    return !!(weapons?.takeTouch(point, angle) || laser?.takeTouch(angle));
  }

  /** A press on a button that switches to a mode, or the one that ends it. */
  takesButton(to: FireMode, of: FireMode): boolean {
    const { weapons, panel } = this.by;
    return !!(weapons?.takeButton(to) || panel?.takeButton(of));
  }

  /** Units that the next shot stakes, where that isn't the player's bet. */
  get stake(): number | undefined {
    return this.by.weapons?.stake;
  }
}
