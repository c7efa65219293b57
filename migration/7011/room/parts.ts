import type { Mirror7011PageIntent } from '../../../v2/src/mirror7011';
import type { Mirror7011RoomModel } from '../../../v2/src/mirror7011/room';
import type { Fields } from '../../../v2/src/primitives';
import type { Node } from '../page/engine/members';
import type { RoomArt } from './art/RoomArt';
import type { Mirror7011Audio } from './Audio';
import type { AuthorityClock } from './Clocks';
import type { Reports } from './Reports';
import type { Effects } from './stage/Effects';
import type { Guns } from './stage/Guns';
import type { Screen } from './stage/Screen';
import type { RoomStage } from './stage/stage';

/** What the page tells of itself. */
type Report = Fields & { type: 'mirror7011.fire.rejected' | 'mirror7011.room.ready' | 'mirror7011.room.error' };

/** What everything in the room stands on. */
export interface RoomParts {
  readonly model: Mirror7011RoomModel;
  readonly selfSeat: number;
  readonly scene: Node;
  readonly stage: RoomStage;
  readonly screen: Screen;
  readonly art: RoomArt;
  readonly effects: Effects;
  readonly guns: Guns;
  readonly audio: Mirror7011Audio;
  readonly reports: Reports;
  readonly clock: AuthorityClock;
  presentationNow(): number;
  /** Credits as players read them. */
  format(units: unknown): string;
  emit(message: Mirror7011PageIntent | Report): void;
  /** The next number of the room's operations: shots and choices share one row. */
  operation(): number;
  /** Names this room's operations, whatever other rooms there were. */
  readonly session: string;
}
