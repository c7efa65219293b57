import { isInteger, isRecord, requireValue } from '../src/primitives';
import { RecentMap } from '../src/projection/recent';
import type { AuthorityMessage, AuthorityPacket } from './frames';

/** Runs `work` once after `ms`, unless the returned function cancels it before. */
export type After = (ms: number, work: () => void) => () => void;

export interface BatchDecoderOptions {
  after: After;
  onStreamTimeout(reason: string): void;
  /** How long an announced packet may keep the client waiting. Silence between batches has no limit. */
  batchTimeoutMs?: number;
}

/** Reads decoded frames as packets, in order and each once. */
export class BatchDecoder {
  private last = 0;
  private readonly taken = new RecentMap<number, true>(256);
  private disarm: (() => void) | undefined;

  constructor(private readonly options: BatchDecoderOptions) {}

  accept(value: unknown): AuthorityPacket {
    this.close();
    requireValue(isPacket(value), 'WIRE_PACKET_INVALID');
    if (value.more) {
      const { after, onStreamTimeout, batchTimeoutMs = 10_000 } = this.options;
      this.disarm = after(batchTimeoutMs, () => onStreamTimeout('WIRE_BATCH_TIMEOUT'));
    }
    // A repeated packet was applied when it came first. It is only acknowledged again.
    if (value.seq <= this.last) {
      // After a number that was far too high, everything new would pass for a repetition.
      requireValue(this.taken.has(value.seq), 'WIRE_PACKET_ORDER');
      return { seq: value.seq, messages: [] };
    }
    this.last = value.seq;
    this.taken.set(value.seq, true);
    return value;
  }

  close(): void {
    this.disarm?.();
    this.disarm = undefined;
  }
}

function isPacket(value: unknown): value is AuthorityPacket {
  return isRecord(value) && isInteger(value.seq, 1) && Array.isArray(value.messages) && value.messages.every(isMessage);
}

function isMessage(value: unknown): value is AuthorityMessage {
  return isRecord(value) && isOptionalText(value.id) && isOptionalText(value.event) && isOptionalText(value.error);
}

function isOptionalText(value: unknown): boolean {
  return value === undefined || typeof value === 'string';
}
