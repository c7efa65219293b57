import type { PymCaptureOwner } from '../../src/pym/capture/capture-owner';
import type { ServerMs } from '../../src/records/authority';
import type { Point } from '../../src/records/geometry';
import type { PymCapture } from '../../src/records/pym';
import type { BattleFish } from './fish';

/** One captured fish of the second family, as its presentations get it. */
export interface Award {
  readonly capture: PymCapture;
  /** The capture where the player sees it. */
  readonly shown: PymCapture;
  readonly owner: PymCaptureOwner;
  readonly pack: number;
  /** Special bullet type; 0 for the ordinary cannon. */
  readonly type: number;
  readonly sessionId: string;
  readonly own: boolean;
  /** The shooter's cannon in the world, and where the player sees it. */
  readonly seatPoint: Point;
  readonly shownSeatPoint: Point;
  readonly now: number;
  readonly at: ServerMs;
  /** Names the impact: for everybody, by its shot, and by its shooter's session and shot. */
  readonly impactKey: string;
  readonly operationId: string;
  readonly awardKey: string;
  /** The fish itself, off the table already; a survivor is still on it. */
  readonly fish: BattleFish | undefined;
  /** The won amount appears when the presentation gives it free. */
  readonly waitForView: boolean;
}
