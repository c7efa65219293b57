import { requireValue } from '../../../../src/primitives';

const WINDOW = 4096;
const UID = /^(?:0|[1-9][0-9]*)$/;

/** Counts the free shots that came back, each once. */
export class FreeRefunds {
  private readonly seen = new Map<number, number>();
  private highest = 0;
  private notices = 0;

  /** The number of the notice; none for a shot that was told of before, or too long ago to know. */
  take(shotSeq: number): number | undefined {
    if (shotSeq <= this.highest - WINDOW || this.seen.get(shotSeq % WINDOW) === shotSeq) return undefined;
    this.highest = Math.max(this.highest, shotSeq);
    this.seen.set(shotSeq % WINDOW, shotSeq);
    this.notices += 1;
    return this.notices;
  }

  clear(): void {
    this.seen.clear();
    this.highest = 0;
    this.notices = 0;
  }
}

export function requireRefundUid(uid: string): void {
  requireValue(UID.test(uid), 'MARL_STAGE2_FREE_REFUND_UID');
}
