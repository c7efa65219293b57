/*
 * Keeps a budget for each paid feature grant and turns the changes between room states into
 * events. sync is the main path: observe checks a listed grant against what is known, follow works
 * out its phase, and followGone closes a budget whose grant has left the list. Events collect in a
 * queue until drain takes them; settle and retry add to it outside a state. Across states a
 * budget's total, owner and weapon must hold, and its paid part may not shrink.
 */
import { creditUnits, sourceCredits } from '../../../../src/numeric/money';
import { isInteger, requireValue } from '../../../../src/primitives';
import { forgetOldestEnded } from '../../../../src/projection/recent';
import type { AuthorityPlayer, ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import type { VoskFeatureEvent, VoskHit, VoskHitSource, VoskSceneFeature } from '../../../../src/vosk/records';
import { BEAM_MS } from '../../../../src/vosk/page/free-time';
import { weaponLevel } from '../../../../src/vosk/weapons';
import type { FeatureHost } from '../feature-host';
import { isCaptureUntold, type VoskGrant, type VoskRoomState } from '../room-state';
import { budgetEvent, firstState, headingOf, nextStage, presentationOf, type VoskBudget } from './budget';
import { budgetKind } from './kinds';
import { receiptKey, receiptsOf, takeReceipt } from './receipts';

const FIRST_ID = 1_000_000_001;
/**
 * Open and ended budgets count together; the ended ones make room first.
 */
const MOST_BUDGETS = 128;
const MOST_SHOTS = 256;

/**
 * Only closeGone sets this phase: a grant that is still listed gets its phase from phaseOf, which
 * doesn't return it.
 */
const isEnded = ({ state }: VoskBudget) => state.phase === 'ended';

/**
 * Follows the features that the authority pays from a budget: lasers, free spins and free bullets. Each change of a
 * grant becomes one event for the presentations, which moves no money.
 */
export class KeelVoskBudgets {
  private readonly budgets = new Map<string, VoskBudget>();
  /**
   * The same budget objects by event id. It may hold stale ids for a while, until index rebuilds
   * it.
   */
  private readonly byEvent = new Map<number, VoskBudget>();
  private queue: VoskFeatureEvent[] = [];
  private nextId = FIRST_ID;

  constructor(private readonly host: FeatureHost) {}

  /** Takes the grants of a state. `quiet` takes them without telling: the entry record holds them. */
  sync(room: VoskRoomState, quiet = false): void {
    const { faults, sourceId } = this.host;
    // Collected before any grant is examined. A grant that is skipped or fails below still counts
    // as listed and isn't taken for gone.
    const listed = new Set(room.features.map(({ grantId }) => grantId));
    faults.spareEach(room.features, (grant) => {
      const kind = budgetKind(sourceId, grant);
      const owner = kind && room.players.find(({ sessionId }) => sessionId === grant.sessionId);
      // Skips grants of other kinds and those whose player isn't in the room.
      if (!owner) return;
      const budget = this.observe(room, grant, owner);
      // follow must stand first: it updates the budget, and a quiet sync has to do that too,
      // though it queues nothing.
      if (this.follow(budget, grant, room) && !quiet) this.queue.push(budgetEvent(budget, room.at));
    });
    for (const budget of this.budgets.values()) {
      if (listed.has(budget.grantId) || isEnded(budget)) continue;
      faults.spare({ sessionId: budget.keelSession }, () => this.followGone(budget, room, quiet));
    }
    while (this.budgets.size > MOST_BUDGETS) {
      // When no ended budget is left to forget, this fails rather than drop an open one.
      requireValue(forgetOldestEnded(this.budgets, isEnded), 'KEEL_VOSK_NATIVE_FEATURE_CAPACITY');
    }
    // Grown larger means that a budget was forgotten, or replaced under the same grant id, and its
    // old event id is still here.
    if (this.byEvent.size > this.budgets.size) this.index();
  }

  byEventId(eventId: unknown): VoskBudget | undefined {
    return this.byEvent.get(eventId as number);
  }

  grant(grantId: string | undefined): VoskBudget | undefined {
    return this.budgets.get(grantId!);
  }

  /**
   * Adds captured fish to a budget. The same hit may come again, but one with other contents under
   * the same key is refused.
   */
  capture(grantId: string, hits: readonly VoskHit[]): void {
    const budget = this.grant(grantId);
    if (!budget) return;
    for (const hit of hits) {
      // The generation is part of the key, so a fish id that is used again counts as another fish.
      const key = `${hit.fishId}_${hit.generation}`;
      const known = budget.hits.get(key);
      const isSame = !known || JSON.stringify(known) === JSON.stringify(hit);
      requireValue(isSame, 'KEEL_VOSK_NATIVE_CAPTURE_MUTATION');
      if (!known) budget.hits.set(key, hit);
    }
  }

  bindAim(grantId: string, { x, y }: Point): void {
    const budget = this.grant(grantId);
    if (budget) budget.aim = { x, y };
  }

  source(grantId: string): VoskHitSource | undefined {
    const budget = this.grant(grantId);
    // Free bullets have no hit source of their own; their hits go without one.
    if (!budget || budget.kind === 'FreeBullets') return undefined;
    return { b: budget.state.bonusCode!, d: presentationOf(budget) };
  }

  states(session: string): VoskSceneFeature[] {
    // Copies, so that a caller who sets a field doesn't change the budget's state.
    return this.openOf(session).map(({ state }) => ({ ...state }));
  }

  /**
   * Describes the open features anew for someone who comes in midway. It neither changes a budget
   * nor touches the queue.
   */
  resume(session: string, at: ServerMs): VoskFeatureEvent[] {
    return this.openOf(session).map((budget) => {
      const event = budgetEvent(budget, at);
      const isBeam = budget.kind === 'Laser' && budget.active && budget.state.completion !== 'awaiting-authority';
      if (!isBeam || budget.beamRotation === undefined) return event;
      const { expiresAt } = budget.state;
      // A laser that fired some states ago may already be in a later phase. It is shown as aimed
      // again, with its heading and its end, so that the beam can be drawn.
      const state = { ...event.state, phase: 'aimed' as const };
      return { ...event, state, rotation: budget.beamRotation, beamExpiresAt: expiresAt };
    });
  }

  drain(): VoskFeatureEvent[] {
    // The queue is handed over and a new one begun, so each event goes out once.
    const events = this.queue;
    this.queue = [];
    return events;
  }

  /**
   * Takes the public session, not the authority's. Queued events go too, or the next drain would
   * still tell of features that are forgotten.
   */
  forget(session: string): void {
    for (const [grantId, budget] of this.budgets) if (budget.session === session) this.budgets.delete(grantId);
    this.index();
    this.queue = this.queue.filter(({ sessionId }) => sessionId !== session);
  }

  /** The authority is done with a grant, and has paid all of it. */
  settle(grantId: string, room: VoskRoomState): void {
    const budget = this.grant(grantId);
    // Counts the rest as paid: with 300 of 500 seen so far, the budget ends at 500. One that has
    // already ended isn't told again.
    if (budget && !isEnded(budget)) this.closeGone(budget, room, budget.total, false);
  }

  /** A step that the authority refused for good leads to the same phase again, under a new number. */
  retry(budget: VoskBudget, at: ServerMs): void {
    nextStage(budget, budget.state);
    // Queued by hand, because the grant itself looks as before and follow would see no change.
    this.queue.push(budgetEvent(budget, at));
  }

  private openOf(session: string): VoskBudget[] {
    return [...this.budgets.values()].filter((budget) => budget.session === session && !isEnded(budget));
  }

  private index(): void {
    this.byEvent.clear();
    for (const budget of this.budgets.values()) this.byEvent.set(budget.id, budget);
  }

  /** The budget of a listed grant. A grant never changes in anything but what is left of it. */
  private observe(room: VoskRoomState, grant: VoskGrant, owner: AuthorityPlayer): VoskBudget {
    const { grantId, ruleVersion, remaining, budgetRemaining, budgetTotal } = grant;
    requireValue(typeof grantId === 'string' && grantId !== '', 'KEEL_VOSK_NATIVE_GRANT_ID');
    const before = this.budgets.get(grantId);
    const left = sourceCredits(budgetRemaining);
    // Without a told total, the first remainder seen stands for it. If 800 are left at first and
    // 500 later, the total stays 800 and 300 are paid.
    const total = budgetTotal === undefined ? (before?.total ?? left) : sourceCredits(budgetTotal);
    const powerUnits = creditUnits(grant.power);
    // Nothing may be left beyond the total, and the shots must be a whole number from 0 to 256.
    requireValue(left <= total && isInteger(remaining, 0, MOST_SHOTS), 'KEEL_VOSK_NATIVE_BUDGET');
    // One that had ended may only have been left out for a while: it begins anew, as after a silence.
    const isBack = before !== undefined && isEnded(before) && total - left < before.paid;
    const known = isBack ? undefined : before;
    // A copy of the state that is marked unheard, so open treats the returned grant like one whose
    // start was missed.
    const seen = isBack ? { ...room, isUnheard: true } : room;
    const budget = known ?? this.open(seen, grant, owner, total, powerUnits);
    // A budget that was just opened passes too; the comparison matters for one known from earlier
    // states.
    const isSame =
      budget.keelSession === owner.sessionId &&
      budget.seat === owner.seat &&
      budget.kind === budgetKind(this.host.sourceId, grant) &&
      budget.total === total &&
      budget.powerUnits === powerUnits &&
      budget.weapon === this.levelOf(grant);
    requireValue(isSame, 'KEEL_VOSK_NATIVE_GRANT_MUTATION');
    requireSameRule(budget, ruleVersion);
    // What is left may only go down. If 300 were paid and the grant now implies 200, the state is
    // refused.
    requireValue(total - left >= budget.paid, 'KEEL_VOSK_NATIVE_BUDGET_REGRESSION');
    budget.paid = total - left;
    return budget;
  }

  private levelOf({ lockedWeapon }: VoskGrant): number {
    // A grant without a locked weapon counts as the host's first level, here and in the comparison
    // above.
    return lockedWeapon === undefined ? this.host.firstLevel : weaponLevel(lockedWeapon);
  }

  private open(
    room: VoskRoomState,
    grant: VoskGrant,
    { sessionId, seat }: AuthorityPlayer,
    total: number,
    powerUnits: string,
  ): VoskBudget {
    const { host } = this;
    const weapon = this.levelOf(grant);
    const costUnits = host.costUnits(weapon);
    // The shot cost has to be a whole number of at least 1 before anything is stored.
    requireValue(isInteger(costUnits, 1), 'KEEL_VOSK_NATIVE_COST');
    const { grantId, itemKind, displayId, expiresAt = 0 } = grant;
    // Every opening takes a fresh event id, also when the same grant comes back.
    const fields = {
      id: this.nextId++,
      sourceId: host.sourceId,
      grantId,
      keelSession: sessionId,
      session: host.publicSession(room, sessionId),
      seat,
      weapon,
      kind: budgetKind(host.sourceId, grant)!,
      total,
      isWholeTold: grant.budgetTotal !== undefined,
      paid: 0,
      powerUnits,
      costUnits,
      ruleVersion: grant.ruleVersion ?? room.rulesVersion ?? 'legacy-native-earned-v1',
      ...(itemKind !== undefined && { itemKind }),
      ...(displayId !== undefined && { displayId }),
      isCaptureUntold: isCaptureUntold(room, grant),
      hits: new Map<string, VoskHit>(),
      seen: new Set<string>(),
      lastKey: '',
      untoldShotAt: Infinity,
      active: false,
    };
    const budget: VoskBudget = { ...fields, state: firstState(fields, expiresAt) };
    // Replaces an ended budget of the same grant; the old event id stays behind in byEvent until
    // the next index.
    this.budgets.set(grantId, budget);
    this.byEvent.set(budget.id, budget);
    return budget;
  }

  /** True when the grant has changed in something that shows. */
  private follow(budget: VoskBudget, grant: VoskGrant, room: VoskRoomState): boolean {
    // Marks the receipts as seen without adding their rewards, since budgetRemaining already
    // accounts for them. Left unmarked, they would be counted a second time by followGone.
    for (const receipt of receiptsOf(budget, room)) takeReceipt(budget, receiptKey(receipt));
    const { remaining = 0, budgetRemaining, active = false, closing = false } = grant;
    const pendingShots = pendingOf(budget, room);
    const heading = headingOf(grant, budget.seat);
    // Moves along with each state until the laser fires, then stays where it was.
    if (budget.kind === 'Laser' && !budget.active) budget.shinesUntil = room.at + BEAM_MS;
    const key = JSON.stringify([remaining, pendingShots, budgetRemaining, active, closing, heading]);
    // A free shot may come back before a state tells of it. Then the next one is due, though the grant looks as before.
    if (key === budget.lastKey && room.at < budget.untoldShotAt) return false;
    budget.untoldShotAt = Infinity;
    // Needs the old `budget.active`, so it has to run before that field is set below.
    const phase = phaseOf(budget, { remaining, pendingShots, active, closing });
    // An aimed beam without a told expiry gets one, counted from this state.
    const expiresAt = grant.expiresAt ?? (phase === 'aimed' ? room.at + BEAM_MS : undefined);
    budget.lastKey = key;
    budget.active = active;
    // A state without a heading keeps the last one, which resume still needs.
    if (heading !== undefined) budget.beamRotation = heading;
    nextStage(budget, {
      phase,
      remainingShots: remaining,
      pendingShots,
      ...(expiresAt !== undefined && { expiresAt }),
    });
    return true;
  }

  /** The grant isn't listed any more: the feature ends as soon as all of it is seen to be paid. */
  private followGone(budget: VoskBudget, room: VoskRoomState, quiet: boolean): void {
    let paid = budget.paid;
    for (const receipt of receiptsOf(budget, room)) {
      // Only receipts not met before add up. With 500 of 800 paid, a new receipt of 300 completes
      // the budget.
      if (takeReceipt(budget, receiptKey(receipt))) paid += sourceCredits(receipt.reward ?? '0');
    }
    const completed = room.completedFeatures?.find(
      ({ grantId, sessionId }) => grantId === budget.grantId && sessionId === budget.keelSession,
    );
    if (completed) {
      requireSameRule(budget, completed.ruleVersion);
      const whole = sourceCredits(completed.paidUnits);
      // A total that was only inferred gives way to the completed sum; a told total must match it.
      if (!budget.isWholeTold) budget.total = whole;
      // The completed sum may not be less than the receipts already show.
      requireValue(whole >= paid && whole === budget.total, 'KEEL_VOSK_NATIVE_COMPLETION');
      paid = whole;
    }
    requireValue(paid <= budget.total, 'KEEL_VOSK_NATIVE_BUDGET_OVERFLOW');
    this.closeGone(budget, room, paid, quiet);
  }

  private closeGone(budget: VoskBudget, room: VoskRoomState, paid: number, quiet: boolean): void {
    budget.paid = paid;
    const ended = paid === budget.total;
    // The word "absent" keeps this key unlike any that follow makes, so a grant that is listed
    // again shows as a change.
    const key = JSON.stringify(['absent', paid, ended]);
    if (key === budget.lastKey) return;
    budget.lastKey = key;
    nextStage(budget, {
      phase: ended ? 'ended' : 'resolving',
      remainingShots: 0,
      pendingShots: 0,
      completion: ended ? 'native-credit-observed' : 'awaiting-authority',
    });
    const isHere = room.players.some(({ sessionId }) => sessionId === budget.keelSession);
    // An ended feature tells its whole total, one still being resolved tells 0. A player who has
    // left gets no event, though his budget is updated.
    if (!quiet && isHere) this.queue.push(budgetEvent(budget, room.at, ended ? budget.total : 0));
  }
}

function requireSameRule(budget: VoskBudget, ruleVersion: string | undefined): void {
  // A missing version is accepted; only a different one is a change.
  const isSame = ruleVersion === undefined || ruleVersion === budget.ruleVersion;
  requireValue(isSame, 'KEEL_VOSK_NATIVE_RULE_MUTATION');
}

/** Free shots of the budget that are still flying. */
function pendingOf({ keelSession, grantId }: VoskBudget, { projectiles, features }: VoskRoomState): number {
  // Counts this player's grants of every kind. A shot that names no grant can be assigned only
  // when there is exactly one.
  const isOnly = features.filter(({ sessionId }) => sessionId === keelSession).length === 1;
  return projectiles.filter((shot) => {
    const isOwn = shot.grantId === undefined ? isOnly : shot.grantId === grantId;
    return shot.free === true && shot.sessionId === keelSession && isOwn;
  }).length;
}

interface Progress {
  remaining: number;
  pendingShots: number;
  active: boolean;
  closing: boolean;
}

function phaseOf(
  budget: VoskBudget,
  { remaining, pendingShots, active, closing }: Progress,
): VoskSceneFeature['phase'] {
  // Closing outranks the rest, whatever shots are left.
  if (closing) return 'resolving';
  if (budget.kind === 'Laser') {
    if (!active) return 'aim-ready';
    // `budget.active` is still that of the state before: the first active state reads as aimed, a
    // later change as resolving.
    return budget.active ? 'resolving' : 'aimed';
  }
  if (remaining > 0) return 'shooting';
  // With no shots left, 2 still flying give resolving and none give ready.
  return pendingShots > 0 ? 'resolving' : 'ready';
}
