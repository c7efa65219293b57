import type { Point } from '../../../v2/src/records/geometry';
import { VOSK_CANNONS } from '../../../v2/src/vosk/cannons';
import { seatSide } from '../../../v2/src/vosk/weapons';

/** A shot as the seats and the bullets are told of it. */
export interface Shot {
  readonly id: number;
  readonly seat: number;
  readonly weaponLevel: number;
  /** Degrees as cannons count them: 0 to the player's left, 90 straight ahead, 180 to his right. */
  readonly rotation: number;
  readonly isFree: boolean;
}

/** Degrees clockwise from upwards in the pond. The upper seats look down. */
export const headingOf = (seat: number, rotation: number): number => (rotation % 360) - 90 * seatSide(seat);

/** A seat's pivot in the pond. All three games have the same ones. */
export const cannonAt = (seat: number): Point => VOSK_CANNONS[14003][seat]!;
