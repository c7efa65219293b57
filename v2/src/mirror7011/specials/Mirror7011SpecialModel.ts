import { isInteger, requireValue } from '../../primitives';
import { RecentMap } from '../../projection/recent';
import type { ServerMs } from '../../records/authority';
import type { Mirror7011Special } from '../records';
import { sameMirror7011JackpotAward } from './jackpot';
import { specialGoneAt } from './make-special';
import type { Mirror7011SpecialCommand } from './Mirror7011SpecialSessions';
import { isCardOpen } from './stages';
import { validateMirror7011Special } from './validate-special';

/** A special that is new to the presentation, or has moved on. */
export interface Mirror7011SpecialChange {
  value: Mirror7011Special;
  previous: Mirror7011Special | undefined;
  /** It was there already when the room was last shown as a whole: no entry is played. */
  baseline: boolean;
}

const MOST_SPECIALS = 96;
const MOST_SEEN = 4096;
const OPERATION = /^[A-Za-z0-9_-]{1,80}$/;

/** What a room's presentation knows of the specials, and the own choices that wait for their answer. */
export class Mirror7011SpecialModel {
  private readonly active = new Map<string, Mirror7011Special>();
  /** The highest revision met of each special. */
  private readonly seen = new RecentMap<string, number>(MOST_SEEN);
  private readonly pending = new Map<string, { operationId: string; revision: number }>();
  private closed = false;

  constructor(
    private readonly roomId: string,
    private readonly epoch: number,
    private readonly selfSeat: number,
  ) {}

  /** Gives the change to present, if the special tells anything new. */
  observe(value: unknown, now: ServerMs, baseline = false): Mirror7011SpecialChange | undefined {
    if (this.closed) return undefined;
    return this.accept(validateMirror7011Special(value, this.roomId, this.epoch), now, baseline);
  }

  private accept(special: Mirror7011Special, now: ServerMs, baseline: boolean): Mirror7011SpecialChange | undefined {
    const { id, revision, phase } = special;
    const previous = this.active.get(id);
    requireValue(!previous || sameMirror7011JackpotAward(previous, special), 'MIRROR7011_SPECIAL_CHANGED_AWARD');
    if (revision <= (this.seen.get(id) ?? -1)) return undefined;
    this.seen.set(id, revision);
    if (specialGoneAt(special) <= now) {
      this.forget(id);
      return undefined;
    }
    if (baseline && phase === 'ended' && !previous) return undefined;
    this.active.set(id, special);
    if (this.pending.get(id)?.revision !== revision) this.pending.delete(id);
    return { value: special, previous, baseline };
  }

  /**
   * Takes all specials of a room state as it was at `at`. The answer that opens a bowl's game overtakes states that
   * still wait, and a state can't drop what is younger than itself.
   */
  snapshot(values: unknown, now: ServerMs, at = now): Mirror7011SpecialChange[] {
    const isList = Array.isArray(values) && values.length <= MOST_SPECIALS;
    requireValue(isList, 'MIRROR7011_SPECIAL_SNAPSHOT_SIZE');
    const specials = values.map((value) => validateMirror7011Special(value, this.roomId, this.epoch));
    if (this.closed) return [];
    const listed = new Set(specials.map(({ id }) => id));
    for (const [id, special] of this.active) if (!listed.has(id) && special.at < at) this.forget(id);
    return specials.flatMap((special) => this.accept(special, now, true) ?? []);
  }

  /** The command that sends an own choice; nothing when there is none to make. */
  choose(id: string, choice: number, operationId: string): Mirror7011SpecialCommand | undefined {
    const special = this.active.get(id);
    if (!special || !this.canChoose(special, choice)) return undefined;
    requireValue(typeof operationId === 'string' && OPERATION.test(operationId), 'MIRROR7011_SPECIAL_OPERATION');
    const { revision } = special;
    this.pending.set(id, { operationId, revision });
    return { operationId, specialId: id, expectedRevision: revision, choice };
  }

  private canChoose(special: Mirror7011Special, choice: number): boolean {
    const { id, ownerSeat, phase, stages, stage } = special;
    const waits = !this.closed && ownerSeat === this.selfSeat && phase === 'choice' && !this.pending.has(id);
    const isOption = isInteger(choice, 0, (stages[stage]?.options ?? 0) - 1);
    return waits && isOption && !isCardOpen(special, choice);
  }

  /** The answer to a choice. After a failure the player may choose again. True when the choice was one of these. */
  result(operationId: string, error?: unknown): boolean {
    for (const [id, choice] of this.pending) {
      if (choice.operationId !== operationId) continue;
      if (error !== undefined && error !== null) this.pending.delete(id);
      return true;
    }
    return false;
  }

  expire(now: ServerMs): void {
    for (const [id, special] of this.active) if (specialGoneAt(special) <= now) this.forget(id);
  }

  /** Nothing once it is over. */
  get(id: string): Mirror7011Special | undefined {
    return this.active.get(id);
  }

  /** The player's own that wait for his choice, the oldest first. */
  ownChoices(): Mirror7011Special[] {
    return [...this.active.values()].filter(
      ({ ownerSeat, phase }) => ownerSeat === this.selfSeat && phase === 'choice',
    );
  }

  ownsChoice(): boolean {
    return this.ownChoices().length > 0;
  }

  dispose(): void {
    this.closed = true;
    this.active.clear();
    this.pending.clear();
    this.seen.clear();
  }

  private forget(id: string): void {
    this.active.delete(id);
    this.pending.delete(id);
  }
}
