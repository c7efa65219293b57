import { planWdEnvelopeDisplay } from '../../../../src/vosk/page/envelope-plan';
import type { OwnGame } from '../bonus/OwnGames';

/** What the envelopes hold, as it is written on them. */
export interface EnvelopeTexts {
  /** In the order of their opening; together they are the whole win. */
  readonly scores: readonly string[];
  readonly unopened: readonly string[];
}

/** Throws where the numbers don't make the win. */
export function envelopeTexts({ state, numbers }: OwnGame, costCoins: number): EnvelopeTexts {
  const { open, unopened, precision } = planWdEnvelopeDisplay(
    {
      openRates: numbers?.open ?? [],
      unopenedRates: numbers?.noOpen ?? [],
      costCoins,
      totalCoins: Number(state.rewardBudget),
    },
    { keepsApart: true },
  );
  const write = (amount: number) => amount.toFixed(precision);
  return { scores: open.map(write), unopened: unopened.map(write) };
}
