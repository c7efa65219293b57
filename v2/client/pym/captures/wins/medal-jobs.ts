/*
 * Finds the medals that a capture brings, as jobs that are ready to be queued. The game's style
 * decides whether the symbol has medals at all, then the capture's rank and type pick a column of
 * `MedalSet`, and the plans in that cell become jobs. A plan is skipped if a table row is missing,
 * the style doesn't list the medal or the odds don't fit, so the result may be empty.
 */
import { isInteger } from '../../../../src/primitives';
import { coinMessage, packRow, pymUsesSourceCritical, type PackTables } from '../../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import { pymRules } from '../../../../src/pym/rules';
import { isPymPaid } from '../../../../src/pym/weapons';
import type { PymDisplayRecord, PymLabelRecord } from '../../../../src/records/pym-art';
import type { Award } from '../../../battle-base/award';
import { pymGame } from '../../games';
import type { MedalStyle } from '../../games/PymGame';
import { criticalRank, type CriticalRank } from '../critical';
import { elapsedTime, fitsOdds, planList } from '../plan-cells';
import { captureRow, type MedalRow } from '../rows';

/** A medal that a capture brings. */
export interface MedalJob {
  readonly award: Award;
  readonly symbol: number;
  readonly medal: MedalRow;
  readonly figure: PymDisplayRecord;
  readonly font: PymLabelRecord;
  readonly rank: CriticalRank | undefined;
  /**
   * On the same clock as the award's `now`.
   */
  readonly start: number;
}

const CRITICAL = 'SF_15';

export function medalJobs(tables: PackTables, award: Award): MedalJob[] {
  const { pack, capture, own, now } = award;
  const symbol = speciesSymbol(capture.species);
  const style = pymGame(pack).captures.medals;
  if (!style.symbols.includes(symbol) || !isInteger(capture.reward, 1)) return [];
  // This symbol's medal tells the others about a bonus game, so it needs both another player's
  // award and a bonus.
  if (symbol === style.forOthers && (own || !capture.payout.sourceBonus)) return [];
  // Games without a table of their own may always have a rank; the others only where the pack's
  // critical applies.
  const counts = !pymRules(pack)?.captures.haveTable || pymUsesSourceCritical(pack, tables, capture, award.type);
  const rank = counts ? criticalRank(capture) : undefined;
  const column = medalColumn(tables, award, style, rank);
  return planList(packRow(tables, 'MedalSet', symbol)?.[column ?? '']).flatMap((plan): MedalJob[] => {
    const medal = captureRow(tables, 'Medal', plan.id);
    const figure = captureRow(tables, 'DragonBones', medal?.resID);
    const font = captureRow(tables, 'BitmapLabelData', medal?.bitmapLabelID);
    // All three rows are needed to build the figure, so a gap in the tables costs this medal only.
    if (!medal || !figure || !font || !style.medals.includes(medal.id)) return [];
    if ((medal.isBonusMedalByOther && own) || !fitsOdds(plan.odds, capture.payout.multiple)) return [];
    return [{ award, symbol, medal, figure, font, rank, start: now + elapsedTime(plan) }];
  });
}

/** The column of the table `MedalSet` that holds a capture's medals. */
function medalColumn(
  tables: PackTables,
  { pack, capture, type }: Award,
  { column }: MedalStyle,
  rank: CriticalRank | undefined,
): string | undefined {
  const critical = rank !== undefined;
  // The game's own choice of column wins. Without one, a critical takes `SF_15` and anything else
  // the capture's coin message.
  const own = column?.(speciesSymbol(capture.species), { paid: isPymPaid(pack, type), critical });
  return own ?? (critical ? CRITICAL : coinMessage(pack, capture, type, tables));
}
