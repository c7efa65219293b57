/*
 * Checks a message for secrets before the shared queue takes it, so a refused one leaves the queue
 * as it was.
 */
import { assertNoSecrets } from '../../../src/vosk/bridge';
import { BootQueue as Queue } from '../../vosk-page/BootQueue';
import type { PageMessage } from '../../vosk-page/page';

export class BootQueue extends Queue {
  constructor(now: () => number) {
    super('VOSK_BOOT_QUEUE_LIMIT', now);
  }

  override add(message: PageMessage): void {
    assertNoSecrets(message);
    super.add(message);
  }
}
