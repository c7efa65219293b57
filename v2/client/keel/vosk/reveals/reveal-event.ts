/*
 * Builds the events and public states of a feature from two sources: the record made at its
 * capture and the model's state, which changes with each step. `revealEvent` joins them, and
 * `shownBy` chooses the amount and the fish unless the caller brings its own, as for a bomb's
 * wave. Amounts stay in units until they are put into the result as coins. No event is kept here,
 * so one can be built afresh for a presentation that joins late.
 */
import { coins, sourceCredits } from '../../../../src/numeric/money';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import type { VoskFeatureSession } from '../../../../src/vosk/features/VoskFeatureSession';
import type { VoskFeatureState } from '../../../../src/vosk/features/state';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type {
  VoskFeatureEvent,
  VoskFeaturePresentation,
  VoskHit,
  VoskSceneFeature,
} from '../../../../src/vosk/records';
import { lightningFlightAt, type VoskLightningReveal } from './lightning';
import type { VoskRevealContract } from './presentation';
import type { VoskBombWave } from './screens';

/** A capture that plays as a feature. */
export interface VoskRevealRecord {
  readonly sourceId: VoskSourceId;
  readonly eventId: number;
  /**
   * When the capture happened; the time limits of a watched feature count from here.
   */
  readonly since: ServerMs;
  readonly isWatched: boolean;
  readonly session: string;
  readonly seat: number;
  readonly weapon: number;
  readonly kind: string;
  readonly presentation: VoskFeaturePresentation;
  readonly contract: VoskRevealContract;
  readonly waves: readonly VoskBombWave[];
  readonly hits: readonly VoskHit[];
  /**
   * Shared by the features of one session, so its states are looked up by `eventId`.
   */
  readonly model: VoskFeatureSession;
  /** In units. */
  readonly budget: UnitText;
  /**
   * The object itself still changes: its `shot` is set when the ball is thrown.
   */
  readonly lightning?: VoskLightningReveal;
}

/** The amount and the fish that an event shows. */
export interface Shown {
  readonly units: UnitText;
  readonly hits: readonly VoskHit[];
}

/**
 * The two amounts must follow the spread, or the state's values in units would replace the coins.
 */
export const publicState = (state: VoskFeatureState, seat: number): VoskSceneFeature => ({
  ...state,
  seat,
  rewardBudget: coins(state.rewardBudget),
  paidReward: coins(state.paidReward),
});

/** What an event of a state shows unless it is a step with an amount of its own. */
function shownBy({ budget, hits, lightning }: VoskRevealRecord, { phase }: VoskFeatureState): Shown {
  const hasEnded = phase === 'ended';
  // Other features name their fish from the start and hold back only the amount, while a lightning
  // holds back both until it has ended.
  if (!lightning) return { units: hasEnded ? budget : '0', hits };
  return hasEnded ? { units: String(sourceCredits(lightning.totalUnits)), hits } : { units: '0', hits: [] };
}

/** The amount of the wave that a bomb's step has just set off. */
export function shownWave({ waves, hits }: VoskRevealRecord, { roundsLeft }: VoskFeatureState): Shown {
  // Takes the state after the step. With 3 waves the first step leaves 2 rounds and gives 3 - 1 -
  // 2 = 0; the last leaves 0 and gives index 2.
  const { fishIds, rewardUnits } = waves[waves.length - 1 - roundsLeft]!;
  return { units: rewardUnits, hits: hits.filter(({ fishId }) => fishIds.includes(fishId)) };
}

export function revealEvent(
  record: VoskRevealRecord,
  state: VoskFeatureState,
  at: ServerMs,
  shown = shownBy(record, state),
): VoskFeatureEvent {
  const { sourceId, session, seat, weapon, presentation, contract } = record;
  return {
    sourceId,
    kind: 'feature',
    at,
    sessionId: session,
    seat,
    weaponLevel: weapon,
    state: publicState(state, seat),
    reward: coins(shown.units),
    hits: [...shown.hits],
    presentation: presentation,
    presentationOnly: true,
    contract: contract,
    ...lightningFields(record.lightning, state, at),
  };
}

function lightningFields(
  lightning: VoskLightningReveal | undefined,
  { phase }: VoskFeatureState,
  at: ServerMs,
): Pick<VoskFeatureEvent, 'lightning' | 'rotation'> {
  if (!lightning) return {};
  const { contact, shot } = lightning;
  if (phase === 'ended') {
    return { lightning: { contact: contact, finishedReason: 'native-settled-presentation' } };
  }
  // Before the throw there is no flight to tell of, so the event carries no lightning fields.
  if (phase !== 'aimed' || !shot) return {};
  // Moved on to `at`, so that a late joiner sees the ball where it is now and not at the cannon.
  return { lightning: { flight: lightningFlightAt(shot.flight, at) }, rotation: shot.rotation };
}
