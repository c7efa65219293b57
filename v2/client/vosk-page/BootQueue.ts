import { requireValue } from '../../src/primitives';
import type { PageMessage } from './page';

const MOST = 512;
const STATE = 'vosk.authority.state';

/**
 * Keeps what the authority says until the hosted game can show it. Times in a message count from its arrival, so each is kept
 * with that.
 */
export class BootQueue {
  private readonly messages: PageMessage[] = [];

  constructor(
    private readonly overflow: string,
    private readonly now: () => number,
  ) {}

  add(told: PageMessage): void {
    const message = { ...told, __voskReceivedAt: this.now() };
    const last = this.messages.length - 1;
    // Of states in a row the newest alone counts.
    if (message.type === STATE && this.messages[last]?.type === STATE) {
      this.messages[last] = message;
      return;
    }
    requireValue(this.messages.length < MOST, this.overflow);
    this.messages.push(message);
  }

  replay(receive: (message: PageMessage) => void): void {
    this.messages.splice(0).forEach(receive);
  }

  clear(): void {
    this.messages.length = 0;
  }
}
