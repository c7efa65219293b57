/*
 * Looks up which effects a catch sets off, and when. The column of `WinEffectSet` comes from the
 * critical or the coin message, the row from the species, and the plans whose odds fit the
 * multiple give the effects.
 */
import { coinMessage, packRow, pymUsesSourceCritical, type PackTables } from '../../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { Award } from '../../../battle-base/award';
import { pymGame } from '../../games';
import { elapsedTime, fitsOdds, planList } from '../plan-cells';
import { captureRow, type EffectRow } from '../rows';

const CRITICAL = 'SF_15';

export interface WinEffectPlan {
  readonly effect: EffectRow;
  /** Milliseconds after the capture. */
  readonly delay: number;
}

/** What the pack shows where a fish is caught. */
export function winEffectPlans(tables: PackTables, { pack, capture, type, own }: Award): WinEffectPlan[] {
  const { hasCriticalEffects } = pymGame(pack).captures;
  // A critical changes the column only in games that have effects for it.
  const critical = hasCriticalEffects && pymUsesSourceCritical(pack, tables, capture, type);
  const column = critical ? CRITICAL : coinMessage(pack, capture, type, tables);
  const cell = packRow(tables, 'WinEffectSet', speciesSymbol(capture.species))?.[column ?? ''];
  return planList(cell)
    .filter(({ odds }) => fitsOdds(odds, capture.payout.multiple))
    .flatMap((plan) => {
      const ids = Array.isArray(plan.effectArray) ? plan.effectArray : [];
      // Ids without a row in `Effect` simply drop out.
      const effects = ids.flatMap((id) => captureRow(tables, 'Effect', id) ?? []);
      const delay = elapsedTime(plan);
      // Effects of one plan share its delay, and others get only those marked for them.
      return effects.filter(({ isShowByOther }) => own || isShowByOther).map((effect) => ({ effect, delay }));
    });
}
