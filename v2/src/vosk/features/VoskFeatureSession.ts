/*
 * Checks what a player asks of a feature event and turns it into a frozen plan holding the state
 * that would follow. The planning methods test scope and arguments, then build a key from event,
 * stage and operation. Grants and actions look that key up in the ledger before they look at the
 * present state, so a repeated request gets its old plan back. New plans are registered with the
 * ledger, which alone holds the events and changes them on commit.
 */
import { fail, identity, integer, isInteger, parseCoins, requireValue } from '../../primitives';
import type { ServerMs, UnitText } from '../../records/authority';
import type { VoskFeatureRule, VoskFeaturesConfig } from './config';
import { FeatureLedger } from './ledger';
import {
  firstPhase,
  isFeatureOp,
  type VoskFeatureAction,
  type VoskFeatureBatch,
  type VoskFeatureBatchCommit,
  type VoskFeatureCommit,
  type VoskFeatureGrantRequest,
  type VoskFeatureOp,
  type VoskFeaturePlan,
  type VoskFeatureState,
} from './state';
import { endOf, takeStep, type Step } from './steps';
import { normalizeVoskTargets } from './targets';
import { validateVoskFeaturesConfig } from './validate-config';

/** What the authority has settled with a step. */
interface Resolution {
  readonly reward?: UnitText;
  readonly targetIds?: readonly string[];
}

const NO_TARGETS: readonly string[] = Object.freeze([]);
/**
 * Steps that may carry a reward from the caller. What another step pays, such as the finish of an
 * event, comes out of the step itself.
 */
const PAYING: readonly VoskFeatureOp[] = ['shoot', 'settle'];
const TARGETING: readonly VoskFeatureOp[] = ['resolve', 'shoot', 'settle'];
const TICKETED: readonly VoskFeatureOp[] = ['issue', 'settle', 'return'];

/**
 * The feature events of one player in one game. A step is planned, which checks it and changes nothing, and then
 * committed, with no other commit in between. No step touches a wallet.
 */
export class VoskFeatureSession {
  private readonly rules: ReadonlyMap<string, VoskFeatureRule>;
  private readonly ledger: FeatureLedger;

  /**
   * The history limit bounds how many committed steps can still be recognised as repeats. The
   * event limit bounds the running events, and also how many states are kept, ended ones included.
   */
  constructor(
    private readonly sourceId: number,
    private readonly sessionId: string,
    config: VoskFeaturesConfig,
    historyLimit = 256,
    private readonly eventLimit = 64,
  ) {
    // Comes first, since the lines below take the games and their rules as they stand.
    validateVoskFeaturesConfig(config);
    identity(sessionId);
    integer(historyLimit, 1, 4096);
    integer(eventLimit, 1, 1024);
    const game = config.games.find((row) => row.sourceId === sourceId) ?? fail('VOSK_FEATURE_SCOPE');
    this.rules = new Map(game.features.map((rule) => [rule.kind, frozenRule(rule)]));
    this.ledger = new FeatureLedger({ history: historyLimit, events: eventLimit });
  }

  get activeCount(): number {
    return this.ledger.activeCount;
  }

  rule(kind: string): VoskFeatureRule {
    return this.rules.get(kind) ?? fail('VOSK_FEATURE_KIND');
  }

  /**
   * Undefined for an event that was never granted, and also for an ended one that the ledger has
   * dropped to make room.
   */
  state(eventId: number): VoskFeatureState | undefined {
    return this.ledger.events.get(eventId);
  }

  states(): readonly VoskFeatureState[] {
    return Object.freeze([...this.ledger.events.values()]);
  }

  planGrant(grant: VoskFeatureGrantRequest): VoskFeaturePlan {
    this.requireScope(grant);
    const { eventId, kind, rewardBudget, now } = grant;
    integer(now);
    parseCoins(rewardBudget);
    const rule = this.rule(kind);
    const shots = shotsOf(rule, grant.shots);
    const weaponId = grant.weaponId ?? rule.weaponId;
    if (weaponId !== undefined) integer(weaponId, -1, 100);
    // Grants use stage 0 and actions start at stage 1, so their keys can't meet.
    const key = `${eventId}:0:grant`;
    // The time is part of it: the same grant asked for with another now is a conflict, not a
    // repeat.
    const fingerprint = JSON.stringify([kind, rewardBudget, now, shots, weaponId ?? null]);
    // Has to come before the check of the event number. A committed grant has a number that is no
    // longer above the last one granted, so its repeat would be refused as expired.
    const committed = this.ledger.committed(key, fingerprint);
    if (committed) return committed;

    requireValue(eventId > this.ledger.lastGranted, 'VOSK_FEATURE_EVENT_EXPIRED');
    // Ended events that are still kept don't count here; the ledger drops them when it needs their
    // place.
    requireValue(this.activeCount < this.eventLimit, 'VOSK_FEATURE_ACTIVE_LIMIT');
    // With now at 5000 and a timeout of 120000, the event can be timed out from 125000 on.
    const expiresAt = now + rule.timeoutMs;
    integer(expiresAt);
    const { rewardTiming, bonusCode, rounds = 1 } = rule;
    const state: VoskFeatureState = Object.freeze({
      sourceId: this.sourceId,
      sessionId: this.sessionId,
      eventId,
      kind,
      stage: 1,
      phase: firstPhase(rule),
      rewardTiming,
      ...(bonusCode !== undefined && { bonusCode }),
      ...(weaponId !== undefined && { weaponId }),
      rewardBudget,
      paidReward: '0',
      remainingShots: shots,
      pendingShots: 0,
      lastIssuedShot: 0,
      roundsLeft: rounds,
      selected: Object.freeze([]),
      growthLevel: 1,
      expiresAt,
    });
    return this.ledger.register(key, fingerprint, this.plan({ stage: 0, op: 'grant', state }));
  }

  planAction(action: VoskFeatureAction, { reward = '0', targetIds = [] }: Resolution = {}): VoskFeaturePlan {
    this.requireScope(action);
    const { eventId, stage, op, choice, shotId } = action;
    integer(stage, 1);
    requireValue(isFeatureOp(op), 'VOSK_FEATURE_OPERATION');
    const paid = parseCoins(reward);
    // A zero reward passes with any operation, so callers may leave it out.
    requireValue(paid === 0n || PAYING.includes(op), 'VOSK_FEATURE_SERVER_REWARD_PHASE');
    const targets = normalizeVoskTargets(targetIds);
    requireValue(targets.length === 0 || TARGETING.includes(op), 'VOSK_FEATURE_TARGET_PHASE');
    requireValue(choice === undefined || op === 'choose', 'VOSK_FEATURE_CHOICE_PHASE');
    // Operations on a ticket need a shot number from 1 up; the others must come without one.
    const hasTicket = TICKETED.includes(op) ? isInteger(shotId, 1) : shotId === undefined;
    requireValue(hasTicket, 'VOSK_FREE_TICKET_PHASE');

    const key = `${eventId}:${stage}:${op}`;
    // The targets go in after they are sorted and rid of duplicates, so the same fish named in
    // another order still make the same step.
    const fingerprint = JSON.stringify([op, choice ?? null, reward, targets, shotId ?? null]);
    // A committed step has moved the event on. Its repeat still names the old stage, say 1 when
    // the event is at 2, and openState would refuse it.
    const committed = this.ledger.committed(key, fingerprint);
    if (committed) return committed;

    const state = this.openState(eventId, stage);
    // Tickets are kept in the ledger and not in the state, so the step gets a way to ask for them.
    const isTicketOpen = (id: number) => this.ledger.isTicketOpen(eventId, id);
    const step = takeStep({ rule: this.rule(state.kind), state, action, reward: paid, isTicketOpen });
    return this.ledger.register(key, fingerprint, this.planStep(state, op, step, targets));
  }

  /** Ends an event whose time is up. Free shots that are left are lost. */
  planTimeout(eventId: number, now: ServerMs): VoskFeaturePlan {
    integer(now);
    const state = this.state(eventId) ?? fail('VOSK_FEATURE_EVENT_EXPIRED');
    requireValue(now >= state.expiresAt, 'VOSK_FEATURE_NOT_EXPIRED');
    // The deadline is the fingerprint, not now. Two timeouts planned at different moments before
    // either is committed are thus one step, and the second commit is a replay.
    return this.planEnd(state, 'timeout', String(state.expiresAt));
  }

  /** Ends an event because its player leaves. */
  planClose(eventId: number): VoskFeaturePlan {
    const state = this.state(eventId) ?? fail('VOSK_FEATURE_EVENT_EXPIRED');
    // A shot under way must be settled or returned before its player's event can be closed. A
    // timeout doesn't wait for it.
    requireValue(state.pendingShots === 0, 'VOSK_FREE_SHOT_PENDING');
    return this.planEnd(state, 'close', 'server-close');
  }

  previewCommit(plan: VoskFeaturePlan): VoskFeatureCommit {
    return this.ledger.preview(plan);
  }

  commit(plan: VoskFeaturePlan): VoskFeatureCommit {
    return this.ledger.commit(plan);
  }

  validateBatch(plans: readonly VoskFeaturePlan[]): void {
    this.ledger.validateBatch(plans);
  }

  /**
   * Each plan must come from this session and belong to a different event; two steps of one event
   * can't share a batch.
   */
  planBatch(plans: readonly VoskFeaturePlan[]): VoskFeatureBatch {
    return this.ledger.batch(plans);
  }

  previewBatchCommit(batch: VoskFeatureBatch): VoskFeatureBatchCommit {
    return this.ledger.previewBatch(batch);
  }

  commitBatch(batch: VoskFeatureBatch): VoskFeatureBatchCommit {
    return this.ledger.commitBatch(batch);
  }

  private requireScope({ sourceId, eventId }: { sourceId: number; eventId: number }): void {
    requireValue(sourceId === this.sourceId, 'VOSK_FEATURE_SCOPE');
    integer(eventId, 1);
  }

  private openState(eventId: number, stage: number): VoskFeatureState {
    const state = this.state(eventId) ?? fail('VOSK_FEATURE_EVENT_EXPIRED');
    requireValue(state.stage === stage, 'VOSK_FEATURE_STAGE');
    requireValue(state.phase !== 'ended', 'VOSK_FEATURE_ENDED');
    return state;
  }

  /**
   * The zeroed shots are laid over whatever endOf changes, so an ended event has none left or
   * pending. Unlike planAction this doesn't look for an earlier commit: once the event has ended,
   * planning its end again is refused, while committing the same plan again is a replay.
   */
  private planEnd(state: VoskFeatureState, op: 'timeout' | 'close', fingerprint: string): VoskFeaturePlan {
    requireValue(state.phase !== 'ended', 'VOSK_FEATURE_ENDED');
    const { changes, ...step } = endOf(state, op);
    const plan = this.planStep(state, op, { ...step, changes: { ...changes, remainingShots: 0, pendingShots: 0 } });
    return this.ledger.register(`${state.eventId}:${state.stage}:${op}`, fingerprint, plan);
  }

  private planStep(
    before: VoskFeatureState,
    op: VoskFeaturePlan['op'],
    { changes, rewardDelta = 0n, ticket }: Step,
    targets = NO_TARGETS,
  ): VoskFeaturePlan {
    const { stage } = before;
    // The stage is written last and goes up by one with each step, even when the phase stays the
    // same. That keeps the keys of repeated operations apart, such as two spins of one event.
    const state = Object.freeze({ ...before, ...changes, stage: stage + 1 });
    return this.plan({
      stage,
      op,
      state,
      targets,
      rewardDelta: String(rewardDelta),
      ...(ticket && { ticket: Object.freeze(ticket) }),
    });
  }

  /**
   * The given fields come last and replace the defaults. A grant passes neither reward nor
   * targets, so it pays 0 and names no fish.
   */
  private plan(fields: Pick<VoskFeaturePlan, 'stage' | 'op' | 'state'> & Partial<VoskFeaturePlan>): VoskFeaturePlan {
    const { sourceId, sessionId } = this;
    const { eventId } = fields.state;
    return Object.freeze({ sourceId, sessionId, eventId, rewardDelta: '0', cost: '0', targets: NO_TARGETS, ...fields });
  }
}

/**
 * Copies before freezing, so the caller's config stays changeable and later changes to it don't
 * reach a running session.
 */
const frozenRule = (rule: VoskFeatureRule): VoskFeatureRule =>
  Object.freeze({ ...rule, gaps: Object.freeze([...rule.gaps]) });

/**
 * A number of shots in the grant goes before the rule's own and must lie from 1 to 256. Features
 * of another flow start with 0 and refuse a grant that names shots.
 */
function shotsOf({ flow, shots }: VoskFeatureRule, granted: number | undefined): number {
  requireValue(flow === 'free-shots' || granted === undefined, 'VOSK_FEATURE_SHOTS');
  if (flow !== 'free-shots') return 0;
  const count = granted ?? shots;
  integer(count, 1, 256);
  return count;
}
