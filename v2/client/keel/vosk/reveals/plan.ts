/*
 * Checks the authority's plan for a feature before its numbers reach a screen. The caller passes
 * what it knows itself, namely the kind, the paid amount and the symbol of the fish that was hit,
 * and the plan must agree with each. Nothing is corrected or returned: the first mismatch fails
 * with a code for that group of checks. The numbers in `presentation` aren't looked at here.
 */
import { sourceCredits } from '../../../../src/numeric/money';
import { requireValue } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import { carriersOf } from '../../../../src/vosk/carriers';
import type { VoskSourceId } from '../../../../src/vosk/products';

/** The numbers that the authority wants a feature to show. */
export interface VoskRevealNumbers {
  secretChoiceUnits?: UnitText[];
  roulette?: { innerMultipliers: number[]; innerIndex: number; outerMultipliers: number[]; outerIndex: number };
  redEnvelopeUnits?: UnitText[];
  redEnvelopeUnopenedUnits?: UnitText[];
  wheelRatio?: number;
  bombWaves?: { fishIds: string[]; rewardUnits: UnitText }[];
}

export interface VoskRevealAuthorityPlan {
  schema: number;
  ruleVersion: string;
  kind: string;
  provenance: string;
  sourceSymbolId: number;
  baseUnits: UnitText;
  additionalUnits: UnitText;
  futureUnits: UnitText;
  totalUnits: UnitText;
  presentation?: VoskRevealNumbers;
}

const PROVENANCES: readonly unknown[] = ['derived', 'original-client-contract'];

/** Refuses a plan that is for another feature, or whose amounts aren't those that were paid. */
export function validateRevealPlan(
  plan: VoskRevealAuthorityPlan,
  { sourceId, kind, budget, rootSymbol }: { sourceId: VoskSourceId; kind: string; budget: number; rootSymbol?: number },
): void {
  const { schema, ruleVersion, provenance, sourceSymbolId, baseUnits, additionalUnits, futureUnits, totalUnits } = plan;
  const isVersion = typeof ruleVersion === 'string' && ruleVersion.length > 0 && ruleVersion.length <= 128;
  requireValue(schema === 1 && isVersion, 'KEEL_VOSK_REVEAL_VERSION');
  requireValue(plan.kind === kind && PROVENANCES.includes(provenance), 'KEEL_VOSK_REVEAL_PLAN');
  requireValue(carriersOf(sourceId, kind).includes(sourceSymbolId), 'KEEL_VOSK_REVEAL_CARRIER');
  // A capture without a known symbol skips this comparison; the carrier check above still applies.
  requireValue(rootSymbol === undefined || rootSymbol === sourceSymbolId, 'KEEL_VOSK_REVEAL_SOURCE_IDENTITY');
  const future = sourceCredits(futureUnits);
  // With a budget of 500, a base of 300 and an additional 200 fit, and the total must then be 500
  // plus the future part.
  const addsUp =
    sourceCredits(baseUnits) + sourceCredits(additionalUnits) === budget &&
    budget + future === sourceCredits(totalUnits);
  requireValue(addsUp, 'KEEL_VOSK_REVEAL_BUDGET');
  // A plan of 500 paid, 100 future and 600 in total adds up but is refused here, since a reveal
  // shows only what is already paid.
  requireValue(future === 0, 'KEEL_VOSK_NATIVE_FEATURE_REQUIRED');
}
