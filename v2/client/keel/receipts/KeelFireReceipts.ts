import { isInteger, requireValue } from '../../../src/primitives';
import { KeelPresentationReceipts } from './KeelPresentationReceipts';

/** Answers a repeated shot with its first reply, by the shot's sequence number. */
export class KeelFireReceipts {
  private readonly replies: KeelPresentationReceipts;
  private accepted = 0;

  constructor(capacity = 256) {
    this.replies = new KeelPresentationReceipts('SEQ_REUSED', capacity);
  }

  execute<Reply>(seq: number, signature: string, run: () => Promise<Reply>): Promise<Reply> {
    requireValue(isInteger(seq, 1), 'INVALID_SEQUENCE');
    const id = String(seq);
    requireValue(this.replies.has(id) || seq > this.accepted, 'SEQ_TOO_OLD');
    return this.replies.execute(id, signature, async () => {
      // The shot goes out after the caller's current step, which may still be preparing its view.
      await Promise.resolve();
      const reply = await run();
      this.accepted = Math.max(this.accepted, seq);
      return reply;
    });
  }
}
