import { RecentMap } from '../../../src/projection/recent';
import type { ServerMs } from '../../../src/records/authority';
import type { PymViewState, SourceBonusState } from '../../../src/records/pym-bonus';
import { SourceBonusPlayback } from './SourceBonusPlayback';

const REMEMBERED = 2048;

/** The player's own bonuses of 7003 and 7004: one is shown at a time, in the order in which they came, and none twice. */
export class SourceBonusQueue {
  readonly evidence = { enqueued: 0, completed: 0, ignoredPeer: 0, updates: 0 };
  private playback: SourceBonusPlayback | undefined;
  private readonly pending = new Map<string, SourceBonusState>();
  private readonly completed = new RecentMap<string, true>(REMEMBERED);

  get current(): SourceBonusPlayback | undefined {
    return this.playback;
  }

  get waiting(): number {
    return this.pending.size;
  }

  /** What the bonuses bring that the player hasn't seen to their end. */
  get reward(): number {
    const unseen = [...this.pending.values(), ...(this.playback ? [this.playback.authority] : [])];
    return unseen.reduce((sum, { reward }) => sum + reward, 0);
  }

  /** `own` is the player's session; empty without one. */
  receive(states: readonly (PymViewState | undefined)[], own: string): void {
    for (const state of states) {
      if (!state?.packId || !own || state.sessionId !== own) this.evidence.ignoredPeer += 1;
      else if (!this.completed.has(state.id)) this.take(state);
    }
  }

  private take(state: SourceBonusState): void {
    const { playback, pending, evidence } = this;
    if (state.id === playback?.id) return playback.receive(state);
    const known = pending.get(state.id);
    if (known && state.revision <= known.revision) return;
    pending.set(state.id, state);
    if (known) evidence.updates += 1;
    else evidence.enqueued += 1;
  }

  /** The oldest that waits. */
  get next(): SourceBonusState | undefined {
    const [next] = this.pending.values();
    return next;
  }

  /** The bonus to show now; the oldest that waits, when none has the stage. */
  start(now: ServerMs): SourceBonusPlayback | undefined {
    const { next } = this;
    if (this.playback || !next) return this.playback;
    this.pending.delete(next.id);
    this.playback = new SourceBonusPlayback(next, now);
    return this.playback;
  }

  /** The bonus on the stage has been shown. */
  finish(): void {
    if (!this.playback) return;
    this.completed.set(this.playback.id, true);
    this.evidence.completed += 1;
    this.playback = undefined;
  }

  /** Also forgets what was shown. */
  clear(): void {
    this.playback = undefined;
    this.pending.clear();
    this.completed.clear();
  }
}
