import { isInteger } from '../../../src/primitives';
import { coinMessage, packRow, type PackRow, type PackTables } from '../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { Point } from '../../../src/records/geometry';
import type { PymLabelRecord } from '../../../src/records/pym-art';
import type { ShotEvent, WonEntry } from '../../battle-base/shot-event';
import { pymGame } from '../games';
import type { MoneyStyle } from '../games/PymGame';
import type { MoneyUnits } from '../PymCurrency';
import { scoreScatter } from './score-scatter';

/** A win that is about to show. */
export interface PymRewardNotice {
  readonly operationId: string;
  readonly userId: string;
  /** World seat. */
  readonly seat: number;
  /** Money units, or a number of free shots. */
  readonly amount: MoneyUnits;
  /** A shot's whole win at its cannon, or one fish's at its place. */
  readonly kind: 'total' | 'fish';
  readonly fishId?: string;
}

/** A number that the pack's tables want at a captured fish. */
export interface PymScorePlan {
  /** Free shots, a season's guest with a figure of its own, or a plain amount. */
  readonly kind: 'bullet' | 'season' | 'plain';
  readonly notice: PymRewardNotice;
  readonly capture: WonEntry;
  readonly startAt: number;
  readonly label: PymLabelRecord;
  /** The row of the table `Score`. */
  readonly score: PackRow;
  readonly scatter: Point;
  readonly startAlpha: number;
}

/** An entry of a cell of the table `ScoreSet`. */
interface PlanRow {
  readonly id: number;
  readonly strategy: string;
  readonly elapsedTime: number;
  readonly odds?: string;
}

/** The machine gun refills itself, and the row of `Score` that counts its new shots. */
const MACHINE_GUN = 5;
const SHOTS = 2;

/** What a shot's captures show, by the pack's own tables. What these don't provide for isn't shown. */
export function planScores(
  pack: number,
  { userId, seat, shot }: ShotEvent,
  ownUserId: string,
  now: number,
  tables: PackTables,
): PymScorePlan[] {
  const own = userId === ownUserId;
  const { money } = pymGame(pack);
  const { operationId, nativeBulletType = 0 } = shot;
  const handled = new Set<string>();
  return shot.captures.flatMap((capture) => {
    const { fishId, reward, x, y, species, payout } = capture;
    if (handled.has(fishId) || !isInteger(reward) || !Number.isFinite(x) || !Number.isFinite(y)) return [];
    const code = coinMessage(pack, capture, nativeBulletType, tables) ?? '';
    const cell = packRow(tables, 'ScoreSet', speciesSymbol(species))?.[code];
    if (typeof cell !== 'string' || cell === 'NULL') return [];
    handled.add(fishId);
    return (JSON.parse(cell) as PlanRow[]).flatMap((row): PymScorePlan[] => {
      const kind = kindOf(money, row, nativeBulletType);
      if (!kind || (kind === 'season' && !withinOdds(row.odds, payout.multiple))) return [];
      const amount = kind === 'bullet' ? payout.magazineGrant?.count : reward;
      const score = packRow(tables, 'Score', row.id);
      const labelId = own ? score?.bitmapDataIDBySelf : score?.bitmapDataIDByOther;
      const label = packRow(tables, 'BitmapLabelData', labelId) as unknown as PymLabelRecord | undefined;
      if (!isInteger(amount, 1) || !score || !label) return [];
      const solid = own || score.isAlphaByOther === false;
      return [
        {
          kind,
          notice: { operationId, userId, seat, amount, kind: 'fish', fishId },
          capture,
          startAt: now + row.elapsedTime + (capture.atMs ?? 0),
          label,
          score,
          scatter: scoreScatter(`${operationId}:${fishId}:${row.id}`, Number(score.pointRandomOffsetRange)),
          startAlpha: solid ? 1 : money.othersAlpha,
        },
      ];
    });
  });
}

function kindOf(
  { plainScores, seasonScores }: MoneyStyle,
  { id, strategy }: PlanRow,
  bulletType: number,
): PymScorePlan['kind'] | undefined {
  if (id === SHOTS && strategy === 'Bullet' && bulletType === MACHINE_GUN) return 'bullet';
  if (seasonScores.includes(id) && strategy === 'General') return 'season';
  return plainScores.includes(id) && (strategy === 'General' || strategy === 'Multiple') ? 'plain' : undefined;
}

function withinOdds(odds: string | undefined, multiple: number): boolean {
  const [low, high] = (odds ?? '').split('-').map(Number);
  return high === undefined || (multiple >= low! && multiple <= high);
}
