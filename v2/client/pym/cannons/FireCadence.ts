import { isInteger, isRecord, requireValue } from '../../../src/primitives';

/** Monotonic milliseconds. */
export type MonoMs = number;

export interface FireStart {
  /** The second family's game, or 0. */
  packId: number;
  bulletType: number;
  seq: number;
  intervalMs: number;
}

/** Names one started attempt, and only until the next reset. */
export interface FireAttempt {
  readonly generation: number;
  readonly id: number;
}

/** When a reply arrived, on both clocks. */
export interface FireReceipt {
  serverNow: number;
  receivedMonoMs: MonoMs;
}

export interface FireRecord extends FireStart {
  id: number;
  sentMonoMs: MonoMs;
  outcome: 'pending' | 'accepted' | 'error';
  receivedMonoMs?: MonoMs;
  elapsedMs?: number;
  /** Server time at which the shot was accepted. */
  acceptedAt?: number;
  acceptedIntervalMs?: number;
  intervalMatches?: boolean;
  serverNow?: number;
  /** The acceptance carried over onto the local clock, as an upper bound. */
  acceptedLocalUpperMs?: MonoMs;
  error?: string;
}

const CAPACITY = 64;
const GUARD_MS = 12;
const ERROR_CODE = /^[A-Z][A-Z0-9_]{0,79}$/;

/**
 * Holds the player's shots back until the server will take them: an interval after the last one was sent, and an
 * interval after the last one was accepted. The last attempts are kept for diagnostics.
 */
export class FireCadence {
  private generation = 0;
  private lastId = 0;
  private lastSent: MonoMs = -Infinity;
  private acceptedPhase: MonoMs = -Infinity;
  private records: FireRecord[] = [];

  constructor(private readonly clock: () => MonoMs = () => performance.now()) {}

  /** The token of a shot that may go out now; nothing while it is too early. */
  tryStart(start: FireStart): FireAttempt | undefined {
    const now = this.clock();
    const { intervalMs } = start;
    requireValue(Number.isFinite(now) && Number.isFinite(intervalMs) && intervalMs > 0, 'FIRE_TIMING_INVALID');
    if (now < this.lastSent + intervalMs + GUARD_MS || now < this.acceptedPhase + intervalMs) return undefined;
    this.lastSent = now;
    const id = ++this.lastId;
    const { packId, bulletType, seq } = start;
    this.records.push({ id, packId, bulletType, seq, intervalMs, sentMonoMs: now, outcome: 'pending' });
    if (this.records.length > CAPACITY) this.records.shift();
    return Object.freeze({ generation: this.generation, id });
  }

  /** True when the attempt was still open. Bad fields of the reply or the receipt are left out one by one. */
  accept(attempt: FireAttempt, reply?: unknown, receipt?: FireReceipt): boolean {
    const record = this.complete(attempt, 'accepted');
    if (!record) return false;
    if (isRecord(reply)) {
      if (isInteger(reply.acceptedAt)) record.acceptedAt = reply.acceptedAt;
      if (isInteger(reply.shotIntervalMs, 1, 10_000)) {
        record.acceptedIntervalMs = reply.shotIntervalMs;
        record.intervalMatches = reply.shotIntervalMs === record.intervalMs;
      }
    }
    if (receipt) this.carryOver(record, receipt);
    return true;
  }

  reject(attempt: FireAttempt, error?: unknown): boolean {
    const record = this.complete(attempt, 'error');
    if (!record) return false;
    record.error = typeof error === 'string' && ERROR_CODE.test(error) ? error : 'REQUEST_FAILED';
    return true;
  }

  /** Opens both gates; replies to earlier attempts no longer count. */
  reset(): void {
    this.generation++;
    this.lastId = 0;
    this.lastSent = -Infinity;
    this.acceptedPhase = -Infinity;
    this.records = [];
  }

  snapshot() {
    return {
      capacity: CAPACITY,
      guardMs: GUARD_MS,
      ...(this.acceptedPhase > -Infinity && { acceptedLocalUpperMs: this.acceptedPhase }),
      entries: this.records.map((record) => ({ ...record })),
    };
  }

  private complete({ generation, id }: FireAttempt, outcome: 'accepted' | 'error'): FireRecord | undefined {
    if (generation !== this.generation) return undefined;
    const record = this.records.find((entry) => entry.id === id);
    if (record?.outcome !== 'pending') return undefined;
    record.outcome = outcome;
    record.receivedMonoMs = this.clock();
    record.elapsedMs = Math.max(0, record.receivedMonoMs - record.sentMonoMs);
    return record;
  }

  /** The server stamped its reply so long after it accepted the shot; by then the reply had not arrived yet. */
  private carryOver(record: FireRecord, { serverNow, receivedMonoMs }: FireReceipt): void {
    const { acceptedAt, sentMonoMs } = record;
    if (acceptedAt === undefined || !Number.isSafeInteger(serverNow) || serverNow < acceptedAt) return;
    if (!(receivedMonoMs >= sentMonoMs && receivedMonoMs <= record.receivedMonoMs!)) return;
    record.serverNow = serverNow;
    record.receivedMonoMs = receivedMonoMs;
    record.elapsedMs = receivedMonoMs - sentMonoMs;
    record.acceptedLocalUpperMs = receivedMonoMs - (serverNow - acceptedAt);
    this.acceptedPhase = Math.max(this.acceptedPhase, record.acceptedLocalUpperMs);
  }
}
