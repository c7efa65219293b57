import { fail } from '../../../src/primitives';

interface Receipt {
  readonly signature: string;
  pending: boolean;
  reply: Promise<unknown>;
}

/** Answers a repeated request with its first reply, by an id that the request names. */
export class KeelPresentationReceipts {
  private readonly receipts = new Map<string, Receipt>();

  constructor(
    private readonly conflict: string,
    private readonly capacity = 256,
  ) {}

  get size(): number {
    return this.receipts.size;
  }

  has(id: string): boolean {
    return this.receipts.has(id);
  }

  clear(): void {
    this.receipts.clear();
  }

  execute<Reply>(id: string, signature: string, run: () => Promise<Reply>): Promise<Reply> {
    const known = this.receipts.get(id);
    // A repeat with the same signature asks the same question, so the kept reply has its type.
    if (known) return known.signature === signature ? (known.reply as Promise<Reply>) : fail(this.conflict);
    this.makeRoom();

    const receipt: Receipt = { signature, pending: true, reply: Promise.resolve() };
    this.receipts.set(id, receipt);
    const reply = this.settle(id, receipt, run);
    receipt.reply = reply;
    return reply;
  }

  private async settle<Reply>(id: string, receipt: Receipt, run: () => Promise<Reply>): Promise<Reply> {
    try {
      const value = await run();
      receipt.pending = false;
      return value;
    } catch (error) {
      if (this.receipts.get(id) === receipt) this.receipts.delete(id);
      throw error;
    }
  }

  private makeRoom(): void {
    if (this.receipts.size < this.capacity) return;
    for (const [id, { pending }] of this.receipts) {
      if (pending) continue;
      this.receipts.delete(id);
      return;
    }
    fail('CLIENT_BACKPRESSURE');
  }
}
