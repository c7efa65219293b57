import { sourceCredits } from '../../../../src/numeric/money';
import { requireValue } from '../../../../src/primitives';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type { VoskFeaturePresentation, VoskHit } from '../../../../src/vosk/records';
import type { VoskLightningInput } from './lightning';
import { validateRevealPlan, type VoskRevealAuthorityPlan } from './plan';
import { bombWaves, SCREENS, wheelRatio, type VoskBombWave } from './screens';

export interface VoskRevealRequest {
  kind: string;
  /** The owner's public session. */
  session: string;
  seat: number;
  /** Level of the capturing shot. */
  weapon: number;
  reward: UnitText;
  costUnits: UnitText;
  at: ServerMs;
  /** It is another player's, and only his own client knows what he does in it. */
  isWatched: boolean;
  /** The fish that was hit; for a lightning all that it took. */
  hits: readonly VoskHit[];
  lightning?: VoskLightningInput;
  authorityPlan?: VoskRevealAuthorityPlan;
}

/** Says how the amount of a feature is accounted for: all of it is paid before it is shown. */
export interface VoskRevealContract {
  schema: 1;
  ruleVersion: string;
  provenance: string;
  sourceSymbolId?: number;
  originalCarrierConfirmed: boolean;
  appliedUnits: UnitText;
  futureUnits: '0';
  totalUnits: UnitText;
  presentationOnlyChoices: true;
  accounting: 'already-applied';
}

export interface VoskReveal {
  presentation: VoskFeaturePresentation;
  /** Of the wheel of 38002. */
  wheelRatio?: number;
  waves: VoskBombWave[];
  contract: VoskRevealContract;
}

type PresentationInput = Pick<
  VoskRevealRequest,
  'kind' | 'weapon' | 'reward' | 'costUnits' | 'hits' | 'authorityPlan'
> & {
  sourceId: VoskSourceId;
};

/** The numbers that a feature's screen shows for an amount that the authority has paid. */
export function voskRevealPresentation(input: PresentationInput): VoskReveal {
  const { sourceId, kind, weapon, hits, authorityPlan: plan } = input;
  const budget = sourceCredits(input.reward);
  const cost = sourceCredits(input.costUnits);
  requireValue(cost > 0, 'KEEL_VOSK_REVEAL_COST');
  const rootSymbol = hits[0]?.fish.vosk.sourceSymbolId;
  if (plan) validateRevealPlan(plan, { sourceId, kind, budget, ...(rootSymbol !== undefined && { rootSymbol }) });

  const fishIds = hits.map(({ fishId }) => fishId);
  const areHits = fishIds.every((id) => typeof id === 'string') && new Set(fishIds).size === fishIds.length;
  const numbers = plan?.presentation;
  const screen = { budget, cost, numbers, fishIds };
  const presentation = { multiple: budget / cost, weapon, count: 0, ...SCREENS[kind]?.(screen) };
  const ratio = kind === 'WendWheel' ? wheelRatio(numbers) : undefined;
  requireValue(areHits, 'KEEL_VOSK_REVEAL_TARGETS');
  const appliedUnits = String(budget);
  return {
    presentation,
    ...(ratio !== undefined && { wheelRatio: ratio }),
    waves: kind === 'Bomb' ? bombWaves(screen) : [],
    contract: {
      schema: 1,
      ruleVersion: plan?.ruleVersion ?? 'vosk-legacy-applied-reveal-v2',
      provenance: plan?.provenance ?? 'derived',
      ...(plan && { sourceSymbolId: plan.sourceSymbolId }),
      originalCarrierConfirmed: plan !== undefined,
      appliedUnits,
      futureUnits: '0',
      totalUnits: appliedUnits,
      presentationOnlyChoices: true,
      accounting: 'already-applied',
    },
  };
}
