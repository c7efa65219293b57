import { isInteger } from '../../../../src/primitives';
import { coinMessage, packRow, pymUsesSourceCritical, type PackTables } from '../../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import { isPymPaid } from '../../../../src/pym/weapons';
import type { PymDisplayRecord, PymLabelRecord } from '../../../../src/records/pym-art';
import type { Award } from '../../../battle-base/award';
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
  readonly start: number;
}

interface GameRules {
  /** Whose captures may bring a medal. */
  readonly symbols: readonly number[];
  readonly medals: readonly number[];
}

const GAMES: Readonly<Partial<Record<number, GameRules>>> = {
  7001: { symbols: [100, 101, 102, 103, 104], medals: [2, 3, 4, 6] },
  7003: { symbols: [100, 101, 900, 901, 902], medals: [2] },
  7004: { symbols: [100, 101, 102, 103, 900, 901, 902, 903], medals: [1, 2, 5, 14] },
};

/** The stone turtle of 7004: its player picks stones, and the others see a medal. */
const STONES = 103;
const WHEEL = 103;
const FAIRY_SHIP = 101;
const CRITICAL = 'SF_15';

export function medalJobs(tables: PackTables, award: Award): MedalJob[] {
  const { pack, capture, own, now } = award;
  const symbol = speciesSymbol(capture.species);
  const rules = GAMES[pack];
  if (!rules?.symbols.includes(symbol) || !isInteger(capture.reward, 1)) return [];
  if (pack === 7004 && symbol === STONES && (own || !capture.payout.sourceBonus)) return [];
  const counts = pack === 7003 || pymUsesSourceCritical(pack, tables, capture, award.type);
  const rank = counts ? criticalRank(capture) : undefined;
  const column = medalColumn(tables, award, symbol, rank);
  return planList(packRow(tables, 'MedalSet', symbol)?.[column ?? '']).flatMap((plan): MedalJob[] => {
    const medal = captureRow(tables, 'Medal', plan.id);
    const figure = captureRow(tables, 'DragonBones', medal?.resID);
    const font = captureRow(tables, 'BitmapLabelData', medal?.bitmapLabelID);
    if (!medal || !figure || !font || !rules.medals.includes(medal.id)) return [];
    if ((medal.isBonusMedalByOther && own) || !fitsOdds(plan.odds, capture.payout.multiple)) return [];
    return [{ award, symbol, medal, figure, font, rank, start: now + elapsedTime(plan) }];
  });
}

/** The column of the table `MedalSet` that holds a capture's medals. */
function medalColumn(
  tables: PackTables,
  { pack, capture, type }: Award,
  symbol: number,
  critical: CriticalRank | undefined,
): string | undefined {
  const paid = isPymPaid(pack, type);
  if (pack === 7004 && symbol === STONES) return paid ? 'SF_18' : 'SF_05';
  if (pack === 7001 && symbol === WHEEL && !critical) return 'SF_14';
  const paidShip = pack === 7003 && symbol === FAIRY_SHIP && paid;
  // The spray of coins has a medal of its own.
  if (paidShip && critical) return undefined;
  return critical || paidShip ? CRITICAL : coinMessage(pack, capture, type, tables);
}
