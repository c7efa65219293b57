/*
 * Turns one action on a feature event into the changes it makes to the event's state, or refuses
 * it with an error code. takeStep looks up the handler of the action's operation; the handler
 * checks phase and counts, then returns a partial record and leaves the given state untouched.
 * Rounds, growth levels and free shots all count towards the phase 'ready', from which finish ends
 * the event. endOf checks no phase itself, so it can also end an event by 'timeout' or 'close'
 * from an earlier one.
 */
import { fail, integer, requireValue } from '../../primitives';
import type { VoskFeatureRule } from './config';
import type { VoskFeatureAction, VoskFeatureOp, VoskFeaturePhase, VoskFeatureState, VoskFeatureTicket } from './state';

export interface StepContext {
  readonly rule: VoskFeatureRule;
  readonly state: VoskFeatureState;
  readonly action: VoskFeatureAction;
  /** What the authority paid with a shot. */
  readonly reward: bigint;
  /**
   * The state holds just the number of open tickets and the last id issued, so whether a given id
   * is still out has to be asked here.
   */
  isTicketOpen(shotId: number): boolean;
}

export interface Step {
  readonly changes: Partial<VoskFeatureState>;
  readonly rewardDelta?: bigint;
  readonly ticket?: VoskFeatureTicket;
}

const requirePhase = ({ state }: StepContext, ...phases: VoskFeaturePhase[]) =>
  requireValue(phases.includes(state.phase), 'VOSK_FEATURE_PHASE');

/** One round fewer; after the last one the event is ready to finish. */
const playRound = ({ state }: StepContext, between: VoskFeaturePhase): Partial<VoskFeatureState> => {
  // With 3 rounds left, two steps lead back to the phase between rounds and the third, reaching 0,
  // to 'ready'.
  const roundsLeft = state.roundsLeft - 1;
  return { roundsLeft, phase: roundsLeft === 0 ? 'ready' : between };
};

/** What each operation needs and does. */
const STEPS: Readonly<Record<VoskFeatureOp, (context: StepContext) => Step>> = {
  choose(context) {
    requirePhase(context, 'select');
    const { choice } = context.action;
    const { selected } = context.state;
    // Choices count from 0: with 5 of them, 0 to 4 are accepted.
    integer(choice, 0, context.rule.choices! - 1);
    requireValue(!selected.includes(choice), 'VOSK_FEATURE_CHOICE_USED');
    return { changes: { selected: Object.freeze([...selected, choice]), ...playRound(context, 'select') } };
  },
  spin(context) {
    // A wheel needs a spin before each reveal, as reveal goes back to 'wheel-ready'. Bomb waves
    // need one spin in all, as resolve stays in 'bombing' until the last wave.
    requirePhase(context, 'wheel-ready', 'bomb-ready');
    return { changes: { phase: context.state.phase === 'wheel-ready' ? 'wheel-spinning' : 'bombing' } };
  },
  reveal(context) {
    requirePhase(context, 'wheel-spinning');
    return { changes: playRound(context, 'wheel-ready') };
  },
  aim(context) {
    requirePhase(context, 'aim-ready');
    return { changes: { phase: 'aimed' } };
  },
  resolve(context) {
    requirePhase(context, 'aimed', 'bombing');
    return { changes: playRound(context, 'bombing') };
  },
  shoot(context) {
    const { remainingShots, pendingShots } = context.state;
    requirePhase(context, 'shooting');
    requireValue(remainingShots > 0, 'VOSK_FEATURE_PHASE');
    // Without this check the last shot could set 'ready' while a ticket is out, and takeTicket
    // would then refuse to settle it.
    requireValue(pendingShots === 0, 'VOSK_FREE_TICKETS_PENDING');
    const left = remainingShots - 1;
    return pay(context, { remainingShots: left, phase: left === 0 ? 'ready' : 'shooting' });
  },
  issue(context) {
    const { remainingShots, pendingShots, lastIssuedShot } = context.state;
    const shotId = context.action.shotId!;
    requirePhase(context, 'shooting');
    requireValue(context.rule.flow === 'free-shots' && remainingShots > 0, 'VOSK_FEATURE_PHASE');
    // Ids must rise but may skip numbers. A returned ticket's id can't be issued again either.
    requireValue(shotId > lastIssuedShot, 'VOSK_FREE_TICKET_REUSED');
    const shots = { remainingShots: remainingShots - 1, pendingShots: pendingShots + 1 };
    return {
      changes: { ...shots, lastIssuedShot: shotId, phase: phaseOf(shots) },
      ticket: { shotId, status: 'issued' },
    };
  },
  settle(context) {
    // The shot was used up when its ticket was issued, so 0 shots come back.
    const shots = takeTicket(context, 0);
    return { ...pay(context, shots), ticket: { shotId: context.action.shotId!, status: 'settled' } };
  },
  return(context) {
    const { sourceId, kind } = context.state;
    const changes = takeTicket(context, 1);
    const isSupported = kind === 'FreeBullets' && (sourceId === 38001 || sourceId === 38002);
    requireValue(isSupported, 'VOSK_FREE_RETURN_UNSUPPORTED');
    return { changes, ticket: { shotId: context.action.shotId!, status: 'returned' } };
  },
  grow(context) {
    requirePhase(context, 'growing');
    const growthLevel = context.state.growthLevel + 1;
    requireValue(growthLevel <= 3, 'VOSK_FEATURE_PHASE');
    return { changes: { growthLevel, phase: growthLevel === 3 ? 'ready' : 'growing' } };
  },
  finish(context) {
    requirePhase(context, 'ready');
    return endOf(context.state, 'finish');
  },
};

export const takeStep = (context: StepContext): Step => STEPS[context.action.op](context);

/** Ends an event. What is paid at the end is paid now, whatever ended it. */
export function endOf(state: VoskFeatureState, endedBy: NonNullable<VoskFeatureState['endedBy']>): Step {
  const { rewardTiming, rewardBudget } = state;
  const changes = { phase: 'ended', endedBy } as const;
  if (rewardTiming !== 'end') return { changes };
  // Replacing the paid amount rather than adding to it works because just shoot and settle pay
  // earlier, and their flow is configured as 'per-shot', not 'end'.
  return { changes: { ...changes, paidReward: rewardBudget }, rewardDelta: BigInt(rewardBudget) };
}

function pay({ state, reward }: StepContext, changes: Partial<VoskFeatureState>): Step {
  // Amounts are kept as text and added as bigints. With a budget of 500 and 450 paid, a reward of
  // 50 passes and 51 is refused.
  const paid = BigInt(state.paidReward) + reward;
  requireValue(paid <= BigInt(state.rewardBudget), 'VOSK_FEATURE_BUDGET');
  return { changes: { ...changes, paidReward: String(paid) }, rewardDelta: reward };
}

type Shots = Pick<VoskFeatureState, 'remainingShots' | 'pendingShots'>;

/** Takes back a ticket that is out, with or without its shot. */
function takeTicket(context: StepContext, returned: 0 | 1): Shots & { phase: VoskFeaturePhase } {
  const { state, rule, action } = context;
  requirePhase(context, 'shooting', 'resolving');
  if (rule.flow !== 'free-shots') fail('VOSK_FEATURE_PHASE');
  requireValue(context.isTicketOpen(action.shotId!), 'VOSK_FREE_TICKET_CLOSED');
  const shots = { remainingShots: state.remainingShots + returned, pendingShots: state.pendingShots - 1 };
  return { ...shots, phase: phaseOf(shots) };
}

function phaseOf({ remainingShots, pendingShots }: Shots): VoskFeaturePhase {
  // Shots left come first: at 0 left and 1 pending the phase is 'resolving', and a returned ticket
  // makes it 'shooting' again.
  if (remainingShots > 0) return 'shooting';
  return pendingShots > 0 ? 'resolving' : 'ready';
}
