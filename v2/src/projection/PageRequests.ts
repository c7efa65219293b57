import { isInteger, requireValue } from '../primitives';
import { forgetOldestEnded } from './recent';

/** What names one request of a page. */
export interface PageRequestId {
  readonly operationId: string;
  /** Names the page instance that asks. */
  readonly nonce: string;
  /** Rises with every new request of the page. */
  readonly serial: number;
  /** Equal for repeats only. */
  readonly signature: string;
}

interface Entry {
  readonly signature: string;
  readonly reply: Promise<unknown>;
  pending: boolean;
  delivered: boolean;
}

const MOST_ENTRIES = 4096;

export const isCapacity = (value: unknown): boolean => isInteger(value, 1, MOST_ENTRIES);

/** Carries out each request of one page instance once, however often the page repeats it. */
export class PageRequests {
  private readonly entries = new Map<string, Entry>();
  private nonce: string | undefined;
  private highest = 0;

  constructor(
    /** Begins the code of every refusal. */
    private readonly codes: string,
    private readonly capacity: number,
  ) {}

  get size(): number {
    return this.entries.size;
  }

  /** The replies that haven't come yet. */
  get waiting(): Promise<unknown>[] {
    return [...this.entries.values()].filter(({ pending }) => pending).map(({ reply }) => reply);
  }

  /** Gives a repeat its first reply, and starts what is new. What `run` throws at once leaves no trace. */
  accept<Reply>({ operationId, nonce, serial, signature }: PageRequestId, run: () => Promise<Reply>): Promise<Reply> {
    const known = this.entries.get(operationId);
    if (known) {
      this.demand(known.signature === signature, 'CONTENT_CONFLICT');
      return known.reply as Promise<Reply>;
    }
    this.demand(this.nonce === undefined || this.nonce === nonce, 'INSTANCE');
    this.demand(serial > this.highest, 'EXPIRED');
    const full = this.entries.size >= this.capacity;
    this.demand(!full || forgetOldestEnded(this.entries, ({ pending }) => !pending), 'BUSY');

    const reply = run();
    this.nonce = nonce;
    this.highest = serial;
    const entry = { signature, reply, pending: true, delivered: false };
    const settle = () => {
      entry.pending = false;
    };
    reply.then(settle, settle);
    this.entries.set(operationId, entry);
    return reply;
  }

  /** True once for every request that has settled: then its reply may go to the page. */
  takeDelivery(operationId: string): boolean {
    const entry = this.entries.get(operationId);
    if (!entry || entry.pending || entry.delivered) return false;
    entry.delivered = true;
    return true;
  }

  /** Begins anew, for any page. */
  clear(): void {
    this.entries.clear();
    this.nonce = undefined;
    this.highest = 0;
  }

  private demand(condition: boolean, code: string): void {
    requireValue(condition, this.codes + code);
  }
}
