/*
 * Kept replies answer a repeat for as long as they are held. Once a reply has failed or been
 * dropped, the window of seen numbers refuses the repeat instead.
 */
import { isInteger, requireValue } from '../../../src/primitives';
import { KeelPresentationReceipts } from './KeelPresentationReceipts';

const WINDOW = 1024;

/** Runs each numbered request of one room instance at most once, whatever became of it. */
export class KeelNativeReceipts {
  private readonly replies = new KeelPresentationReceipts('SEQ_REUSED');
  private readonly seen = new Set<number>();
  private high = 0;

  execute<Reply>(seq: number, signature: string, run: () => Promise<Reply>): Promise<Reply> {
    requireValue(isInteger(seq, 1), 'INVALID_SEQUENCE');
    const id = String(seq);
    if (this.replies.has(id)) return this.replies.execute(id, signature, run);
    // After 2000, the number 977 may still come late, but 976 may not.
    requireValue(seq > this.high - WINDOW && !this.seen.has(seq), 'SEQ_TOO_OLD');

    const reply = this.replies.execute(id, signature, run);
    // Noted only after the call above, so a request turned away by a full cache may be sent again.
    this.seen.add(seq);
    this.high = Math.max(this.high, seq);
    for (const old of this.seen) if (old <= this.high - WINDOW) this.seen.delete(old);
    return reply;
  }
}
