import { isBusy } from '../connection/refusals';
import type { KeelConnection } from '../KeelConnection';

const FIRST_PAUSE_MS = 250;
const LONGEST_PAUSE_MS = 1000;
/** Until the answer has come, the app's rooms neither fire nor let the player go. */
const PATIENCE_MS = 4000;

/**
 * Asks for something again, with growing pauses, while the refusal may pass. `since` is when it was wanted: it may have waited
 * for its turn. However late the first refusal comes, as over a line that stood still, it is asked for once more.
 */
export async function insist<Reply>(
  connection: Pick<KeelConnection, 'now' | 'pause'>,
  ask: () => Promise<Reply>,
  mayPass = isBusy,
  since = connection.now(),
): Promise<Reply> {
  for (let pauseMs = FIRST_PAUSE_MS; ; pauseMs = Math.min(2 * pauseMs, LONGEST_PAUSE_MS)) {
    try {
      return await ask();
    } catch (refusal) {
      const isLate = pauseMs > FIRST_PAUSE_MS && connection.now() + pauseMs > since + PATIENCE_MS;
      if (!mayPass(refusal) || isLate) throw refusal;
      await connection.pause(pauseMs);
    }
  }
}
