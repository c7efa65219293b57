import { assertNoSecrets } from '../../../src/vosk/bridge';
import { BootQueue as Queue } from '../../vosk-page/BootQueue';
import type { PageMessage } from '../../vosk-page/page';

/** Times in a message count from its arrival, so each is kept with that. */
export class BootQueue extends Queue {
  constructor(private readonly now: () => number) {
    super('VOSK_BOOT_QUEUE_LIMIT');
  }

  override add(message: PageMessage): void {
    assertNoSecrets(message);
    super.add(Object.assign(message, { __voskReceivedAt: this.now() }));
  }
}
