import type { FakeVoskTable } from '../../keel/vosk/testing/FakeVoskTable';

/** How a hosted game's page comes to a room. */
export interface PageOptions {
  /** Sets the room up before. */
  readonly prepare?: (table: FakeVoskTable) => void;
  /** From then until the game has started. */
  readonly startsAfterMs?: number;
  /** What its init says otherwise. */
  readonly [field: string]: unknown;
}
