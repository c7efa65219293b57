import type { Point } from '../../../../engine/index';
import type { VoskPropType } from '../../../src/vosk/props';

export { STAGE } from '../art/stage';

/** How fast the player's cannon of game 14003 fires. */
export type ShotSpeed = 1 | 2 | 4;

/** What the room does for the controls around it. A control without its action is dim. */
export interface VoskHudActions {
  readonly exit: () => void;
  /** Opens the sound panel. */
  readonly settings: () => void;
  readonly rules?: () => void;
  readonly history?: () => void;
  readonly exchange?: () => void;
  /** One weapon down or up. */
  readonly minus: () => void;
  readonly plus: () => void;
  readonly auto: () => void;
  readonly lock: () => void;
  readonly inventory?: () => void;
  readonly speed?: (speed: ShotSpeed) => void;
  readonly useProp?: (type: VoskPropType) => void;
}

/** A player as his seat shows him. */
export interface VoskSeatRow {
  readonly seat: number;
  readonly displayName: string;
  /** Coin text. */
  readonly balance: string;
  /** What a shot of his weapon costs. */
  readonly cost?: string;
}

/** Where the cannons stand, by seat, y upwards from the bottom of the pond. */
export type CannonPlaces = readonly (Point | undefined)[];

export const SEATS = [0, 1, 2, 3] as const;

/** What every first-family room's controls do. They know nothing but what they are told. */
export interface VoskRoomHud {
  updateSeats(
    rows: readonly VoskSeatRow[],
    ownSeat: number,
    cannons: CannonPlaces,
    ownCost: string,
    isAuto: boolean,
    isLocked: boolean,
  ): void;
  /** Milliseconds of a clock that never jumps. */
  draw(now: number): void;
}
