/*
 * Keeps the states of a player's feature events and the steps that led to them. Plans are
 * registered with the revision they were made at, and a commit applies them only while that
 * revision still stands. It stores the new states, opens or closes tickets, remembers the steps
 * and raises the revision, which makes the other open plans stale. A step found in the history is
 * answered as a replay instead. Batches go the same way, with one change of revision for all their
 * steps.
 */
import { fail, MAX_COINS, requireValue } from '../../primitives';
import { forgetOldestEnded } from '../../projection/recent';
import type {
  VoskFeatureBatch,
  VoskFeatureBatchCommit,
  VoskFeatureCommit,
  VoskFeaturePlan,
  VoskFeatureState,
} from './state';

interface Entry {
  /** Names the step; a repeat of it must come with the same arguments. */
  readonly key: string;
  readonly fingerprint: string;
  /** The ledger's revision when the plan was made. */
  readonly revision: number;
  readonly plan: VoskFeaturePlan;
}

/**
 * The history counts steps, the events count states that are kept, running or ended.
 */
interface LedgerLimits {
  readonly history: number;
  readonly events: number;
}

const isEnded = ({ phase }: VoskFeatureState) => phase === 'ended';
const ticketKey = (eventId: number, shotId: number) => `${eventId}:${shotId}`;

/**
 * The committed steps of a player's feature events. A plan holds only for the revision that it was made at, and a step
 * that is committed again changes nothing and pays nothing.
 */
export class FeatureLedger {
  readonly events = new Map<number, VoskFeatureState>();
  /**
   * Stays when an event is forgotten, so an old number can't be granted again even after its step
   * has left the history.
   */
  lastGranted = 0;
  private readonly history = new Map<string, Entry>();
  /**
   * Found by object identity: a copy with equal fields is foreign. The weak keys let plans that
   * were never committed be collected.
   */
  private readonly plans = new WeakMap<VoskFeaturePlan, Entry>();
  private readonly batches = new WeakMap<VoskFeatureBatch, number>();
  private readonly openTickets = new Set<string>();
  private revision = 0;

  constructor(private readonly limits: LedgerLimits) {}

  get activeCount(): number {
    let count = 0;
    for (const state of this.events.values()) if (!isEnded(state)) count += 1;
    return count;
  }

  isTicketOpen(eventId: number, shotId: number): boolean {
    return this.openTickets.has(ticketKey(eventId, shotId));
  }

  /** The plan of a step that was committed before, when the step is asked for again. */
  committed(key: string, fingerprint: string): VoskFeaturePlan | undefined {
    // A step that has dropped out of the history is unknown here, and its repeat then meets the
    // ordinary checks on number and stage.
    const entry = this.history.get(key);
    requireValue(!entry || entry.fingerprint === fingerprint, 'IDEMPOTENCY_CONFLICT');
    return entry?.plan;
  }

  /**
   * Notes the plan and nothing else; the step enters the history when it is applied.
   */
  register(key: string, fingerprint: string, plan: VoskFeaturePlan): VoskFeaturePlan {
    this.plans.set(plan, { key, fingerprint, revision: this.revision, plan });
    return plan;
  }

  preview(plan: VoskFeaturePlan): VoskFeatureCommit {
    const entry = this.entryOf(plan);
    // Asked before the revision, because a committed plan has an old revision by then and its
    // replay would be refused as stale.
    const committed = this.committed(entry.key, entry.fingerprint);
    if (committed) return { replayed: true, rewardDelta: '0', cost: '0', state: committed.state };
    requireValue(entry.revision === this.revision, 'VOSK_FEATURE_STALE_PLAN');
    return { replayed: false, rewardDelta: plan.rewardDelta, cost: '0', state: plan.state };
  }

  commit(plan: VoskFeaturePlan): VoskFeatureCommit {
    const result = this.preview(plan);
    if (!result.replayed) this.apply([this.entryOf(plan)]);
    return result;
  }

  /** Several events' steps that are committed together or not at all. */
  batch(plans: readonly VoskFeaturePlan[]): VoskFeatureBatch {
    this.validateBatch(plans);
    const rewardDelta = plans.reduce((sum, plan) => sum + BigInt(plan.rewardDelta), 0n);
    // Rewards that fit one by one can still add up to more than the limit.
    requireValue(rewardDelta <= MAX_COINS, 'COIN_RANGE');
    const batch = Object.freeze({
      plans: Object.freeze([...plans]),
      rewardDelta: String(rewardDelta),
      cost: '0' as const,
    });
    this.batches.set(batch, this.revision);
    return batch;
  }

  validateBatch(plans: unknown): asserts plans is readonly VoskFeaturePlan[] {
    // A batch longer than the history would push its own first steps out while being applied, and
    // its repeat would then look partly committed.
    const most = Math.min(this.limits.events, this.limits.history);
    requireValue(Array.isArray(plans) && plans.length > 0 && plans.length <= most, 'VOSK_FEATURE_BATCH');
    const entries = plans.map((plan: VoskFeaturePlan) => this.entryOf(plan));
    const events = new Set(entries.map(({ plan }) => plan.eventId));
    requireValue(events.size === entries.length, 'VOSK_FEATURE_BATCH_EVENT');
    // Both numbers run along as if the steps were applied in turn. With 63 of 64 events running,
    // two grants each pass when planned, but together they make 65 and are refused.
    let granted = this.lastGranted;
    let active = this.activeCount;
    for (const { key, revision, plan } of entries) {
      requireValue(revision === this.revision, 'VOSK_FEATURE_STALE_PLAN');
      requireValue(!this.history.has(key), 'VOSK_FEATURE_BATCH_ALREADY_COMMITTED');
      if (plan.op === 'grant') {
        requireValue(plan.eventId > granted, 'VOSK_FEATURE_EVENT_EXPIRED');
        granted = plan.eventId;
        active += 1;
      } else if (isEnded(plan.state)) active -= 1;
    }
    requireValue(active <= this.limits.events, 'VOSK_FEATURE_ACTIVE_LIMIT');
  }

  previewBatch(batch: VoskFeatureBatch): VoskFeatureBatchCommit {
    const revision = this.batches.get(batch) ?? fail('VOSK_FEATURE_FOREIGN_PLAN');
    const entries = batch.plans.map((plan) => this.entryOf(plan));
    const states = batch.plans.map(({ state }) => state);
    // All steps found means a replay, none means a new batch. Anything between is refused before
    // the revision is looked at, so the caller learns that part of it has been committed.
    const committed = entries.filter(({ key, fingerprint }) => this.committed(key, fingerprint));
    if (committed.length === entries.length) return { replayed: true, rewardDelta: '0', cost: '0', states };
    requireValue(committed.length === 0, 'VOSK_FEATURE_PARTIAL_BATCH');
    requireValue(revision === this.revision, 'VOSK_FEATURE_STALE_PLAN');
    this.validateBatch(batch.plans);
    return { replayed: false, rewardDelta: batch.rewardDelta, cost: '0', states };
  }

  commitBatch(batch: VoskFeatureBatch): VoskFeatureBatchCommit {
    const result = this.previewBatch(batch);
    if (!result.replayed) this.apply(batch.plans.map((plan) => this.entryOf(plan)));
    return result;
  }

  private entryOf(plan: VoskFeaturePlan): Entry {
    return this.plans.get(plan) ?? fail('VOSK_FEATURE_FOREIGN_PLAN');
  }

  /**
   * Expects entries that a preview has just passed; it doesn't check them again.
   */
  private apply(entries: readonly Entry[]): void {
    for (const entry of entries) {
      const { plan, key } = entry;
      this.events.set(plan.eventId, plan.state);
      if (plan.op === 'grant') this.lastGranted = plan.eventId;
      this.applyTicket(plan);
      this.history.set(key, entry);
    }
    // Goes up once for the whole batch. Plans made before this point no longer match.
    this.revision += 1;
    // A map keeps the order of insertion, so the first key is the oldest step.
    while (this.history.size > this.limits.history) this.history.delete(this.history.keys().next().value!);
    while (this.events.size > this.limits.events) {
      // Running events are never dropped. The checks on grants keep their number within the limit,
      // so a surplus has an ended one to give up.
      if (!forgetOldestEnded(this.events, isEnded)) fail('VOSK_FEATURE_ACTIVE_LIMIT');
    }
  }

  private applyTicket({ eventId, state, ticket }: VoskFeaturePlan): void {
    if (ticket?.status === 'issued') this.openTickets.add(ticketKey(eventId, ticket.shotId));
    else if (ticket) this.openTickets.delete(ticketKey(eventId, ticket.shotId));
    if (!isEnded(state)) return;
    // The end of an event closes its tickets, also those never settled. The colon belongs to the
    // prefix: without it event 1 would close the tickets of event 12.
    for (const key of this.openTickets) if (key.startsWith(`${eventId}:`)) this.openTickets.delete(key);
  }
}
