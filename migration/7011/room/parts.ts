import type { Mirror7011RoomModel } from '../../../v2/src/mirror7011/room';
import type { Node } from '../page/engine/members';
import type { Post } from '../page/port';
import type { RoomArt } from './art/RoomArt';
import type { Mirror7011Audio } from './Audio';
import type { AuthorityClock } from './Clocks';
import type { Reports } from './Reports';
import type { Effects } from './stage/Effects';
import type { Guns } from './stage/Guns';
import type { Screen } from './stage/Screen';
import type { RoomStage } from './stage/stage';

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
  readonly emit: Post;
  /** The next number of the room's operations: shots and choices share one row. */
  operation(): number;
  /** Names this room's operations, whatever other rooms there were. */
  readonly session: string;
}
