import type { VoskSourceId } from '../../../src/vosk/products';
import type { NewsFaults } from '../gateway/NewsFaults';
import type { VoskRoomState } from './room-state';

/** What the features need to know of the projection that they belong to. */
export interface FeatureHost {
  readonly sourceId: VoskSourceId;
  readonly firstLevel: number;
  readonly faults: NewsFaults;
  /** The id that presentations know an authority session by. */
  publicSession(room: VoskRoomState, sessionId: string): string;
  /** What a shot of a level costs, in units. */
  costUnits(level: number): number;
}
