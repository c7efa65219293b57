import type { KeelConnection } from '../../client/keel/KeelConnection';
import { LineSilence } from '../../client/keel/LineSilence';

/** Checks without a message until the server is asked for one, and until nobody waits any more. A room is never silent. */
const ASK_AFTER = 3;
const GIVE_UP_AFTER = 15;

/** Tells, at each check, whether a line has gone dead. */
export function deadLine(connection: Pick<KeelConnection, 'heard' | 'latency'>): () => boolean {
  const silence = new LineSilence<typeof connection>((line) => line.latency());
  silence.check(connection, ASK_AFTER);
  return () => silence.check(connection, ASK_AFTER) >= GIVE_UP_AFTER;
}
