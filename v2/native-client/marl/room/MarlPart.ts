import type { Rect } from '../../../../engine/index';
import type { MarlMessageName } from '../../../src/mirror-marl/messages';
import type { MirrorMarlMessage } from '../../../src/mirror-marl/records';
import type { Fields } from '../../../src/primitives';
import type { AuthorityPlayer, AuthorityRoomState, ServerMs, UnitText } from '../../../src/records/authority';
import type { RoomPart } from '../../room/RoomPart';
import type { ScreenPose } from './sea/MarlVexaWorld';

/** "lock" follows a chosen fish, "auto" fires by itself. */
export type FireMode = 'normal' | 'lock' | 'auto';

/** One message of the game, with what the room knows of it. */
export interface News {
  readonly message: MirrorMarlMessage;
  readonly body: Fields;
  readonly at: ServerMs;
  /** The player that it is about, if he is in the room. */
  readonly player: AuthorityPlayer | undefined;
  /** It is about the player himself. */
  readonly isOwn: boolean;
  /** The state that it came with. The room's own is still the one before. */
  readonly state: AuthorityRoomState;
}

/** A fish that has paid, where it was on the screen. */
export interface Caught {
  readonly id: string;
  /** The kind that it is drawn as. */
  readonly symbolId: number;
  readonly pose: ScreenPose;
  readonly units: UnitText;
  /** A critical catch pays so many times over. */
  readonly forceMulti: number;
  /** Its place among those that one shot has caught. */
  readonly index: number;
}

/** What one shot has brought in. */
export interface Haul extends News {
  readonly fish: readonly Caught[];
  /** False for a reward that a fish pays and lives on. */
  readonly captured: boolean;
  /** A wheel decides what it is worth. */
  readonly paysLater: boolean;
}

/**
 * A part of a fourth-family room: one subject, with its pictures and what it follows. Parts work in the order in which they
 * joined; one that fails costs only its own picture.
 */
export interface MarlPart extends RoomPart {
  /** A new state has come. The fish that it no longer has still swim. */
  meet?(state: AuthorityRoomState): void;
  /** Then its messages in their order. Each is first told to those who hear all. */
  hear?(news: News): void;
  readonly messages?: Readonly<Partial<Record<MarlMessageName, (news: News) => void>>>;
  /** Fish have been caught; they are still where they were. Each is told once. */
  caught?(haul: Haul): void;
  /** Then the room follows the state. */
  follow?(state: AuthorityRoomState): void;
  /** Once in a frame, on the room's time. */
  draw?(at: ServerMs): void;
  layout?(safe: Rect, full: Rect): void;
  /** The player fires in another way now. */
  mode?(mode: FireMode): void;
  /** Somebody bets something else now. */
  bets?(): void;
}
