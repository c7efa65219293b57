import type { KeelConnection } from '../../client/keel/KeelConnection';

/** Checks without a message until the server is asked for one, and until nobody waits any more. A room is never silent. */
const ASK_AFTER = 3;
const GIVE_UP_AFTER = 15;

/**
 * Tells whether a line has gone dead: a phone that loses its network is told nothing by its sockets. It counts its own
 * checks, not the time, for an app that rested has heard nothing over the best of lines.
 */
export function deadLine(connection: Pick<KeelConnection, 'heard' | 'latency'>): () => boolean {
  let { heard } = connection;
  let silence = 0;
  return () => {
    silence = connection.heard === heard ? silence + 1 : 0;
    heard = connection.heard;
    if (silence === ASK_AFTER) connection.latency().catch(() => {});
    return silence >= GIVE_UP_AFTER;
  };
}
