import { requireValue } from '../../../src/primitives';
import { assertNoSecrets } from '../../../src/vosk/bridge';
import type { PageMessage } from '../authority/PageRoom';

type Stamped = PageMessage & { __voskReceivedAt?: number };

const MOST = 512;
const STATE = 'vosk.authority.state';

/** Keeps what the authority says until the hosted game can show it. */
export class BootQueue {
  private readonly messages: Stamped[] = [];

  constructor(private readonly now: () => number) {}

  add(message: Stamped): void {
    assertNoSecrets(message);
    // Times in it count from its arrival.
    message.__voskReceivedAt = this.now();
    const last = this.messages.length - 1;
    // Of states in a row the newest alone counts.
    if (message.type === STATE && this.messages[last]?.type === STATE) {
      this.messages[last] = message;
      return;
    }
    requireValue(this.messages.length < MOST, 'VOSK_BOOT_QUEUE_LIMIT');
    this.messages.push(message);
  }

  replay(receive: (message: PageMessage) => void): void {
    this.messages.forEach(receive);
    this.messages.length = 0;
  }
}
