/*
 * Finds a session's own festival row among the room's features and proves it consistent before
 * anyone relies on it. marlOwnedTanabata picks the row and hands it to validateMarlOwnedTanabata,
 * which compares its terms, progress, times and budget with what its phase permits. The small
 * readers are shared with the code that builds commands and messages, so ids and fish are judged
 * alike. A missing row is an ordinary result, a bad one throws.
 */
import {
  OWNED_TANABATA_TERMS,
  requireTanabataSource,
  TANABATA_SCORE,
  TANABATA_WARNING_MS,
} from '../../../../src/mirror-marl/owned-tanabata';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { readLabel, readUnits, readWireId } from '../../../../src/mirror-marl/values';
import { TANABATA_LIFETIME_MS } from '../../../../src/mirror-marl/world/tanabata-path';
import { fail, isInteger, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityRoomState, ServerMs, UnitText } from '../../../../src/records/authority';

/** A player's own festival: he collects 99 points, and then a fish that only he sees swims for five minutes. */
export interface MarlOwnedTanabataState {
  readonly type: 'marl-tanabata-owned';
  readonly contract: string;
  readonly ruleVersion: string;
  readonly sessionId: string;
  readonly phase: 'collecting' | 'warning' | 'active' | 'closed';
  readonly totalScore: typeof TANABATA_SCORE;
  readonly score: number;
  /**
   * The three times are all 0 while collecting or closed, and hold a real window only in warning
   * and active.
   */
  readonly warningAt: ServerMs;
  readonly spawnAt: ServerMs;
  readonly endAt: ServerMs;
  readonly revision: number;
  readonly generation: number;
  /**
   * Above 0 in warning and active, exactly 0 once closed; while collecting it may be either.
   */
  readonly budgetUnits: UnitText;
  /**
   * Set during warning and active, null or absent otherwise.
   */
  readonly bossFishId?: string | null;
}

const MAX_ROWS = 512;
const PHASES: readonly unknown[] = ['collecting', 'warning', 'active', 'closed'];

export const readId = (value: unknown) => readLabel(value, 'MARL_TANABATA_VIEW_ID');
const readTime = (value: unknown): ServerMs => (isInteger(value) ? value : fail('MARL_TANABATA_VIEW_TIME'));

/** The fish's number on the games' wire. */
export function readFish(fishId: unknown): string {
  const code = 'MARL_TANABATA_VIEW_FISH';
  // The wire has the bare number: fish_9 becomes 9.
  requireValue(typeof fishId === 'string' && fishId.startsWith('fish_'), code);
  return readWireId(fishId.slice('fish_'.length), code);
}

/** The session's own row of the festival, where it has one. */
export function marlOwnedTanabata(
  sourceId: MarlSourceId,
  { features = [] }: Pick<AuthorityRoomState, 'features'>,
  sessionId: unknown,
): MarlOwnedTanabataState | undefined {
  readId(sessionId);
  requireValue(Array.isArray(features) && features.length <= MAX_ROWS, 'MARL_TANABATA_VIEW_LIMIT');
  // Rows of other players are skipped unchecked, so a fault in one of them can't disturb this
  // session.
  const rows = features.filter((row) => row.type === 'marl-tanabata-owned' && row.sessionId === sessionId);
  // Two rows for one session are refused, as there would be no telling which holds the true score.
  requireValue(rows.length <= 1, 'MARL_TANABATA_VIEW_DUPLICATE');
  return rows[0] && validateMarlOwnedTanabata(sourceId, rows[0]);
}

export function validateMarlOwnedTanabata(sourceId: MarlSourceId, row: Fields): MarlOwnedTanabataState {
  requireTanabataSource(sourceId);
  // Each agreed term must match strictly; a term that the row lacks fails as well.
  const isOwned = Object.entries(OWNED_TANABATA_TERMS).every(([term, agreed]) => row[term] === agreed);
  requireValue(isOwned, 'MARL_TANABATA_VIEW_CONTRACT');
  readId(row.ruleVersion);
  readId(row.sessionId);
  const { phase, totalScore, score } = row;
  const isProgress = PHASES.includes(phase) && totalScore === TANABATA_SCORE && isInteger(score, 0, TANABATA_SCORE);
  requireValue(isProgress, 'MARL_TANABATA_VIEW_PROGRESS');
  // The revision is checked like the others but not needed further, hence the gap in the pattern.
  const [warningAt, spawnAt, endAt, , generation] = [
    row.warningAt,
    row.spawnAt,
    row.endAt,
    row.revision,
    row.generation,
  ].map(readTime) as [number, number, number, number, number];
  const budget = Number(readUnits(row.budgetUnits));

  if (phase === 'warning' || phase === 'active') {
    readFish(row.bossFishId);
    // Both distances must be exact. A spawnAt of 9000 needs a warningAt of 4000 and an endAt of
    // 309000; a warningAt of 4001 is refused.
    const isTimed = spawnAt - warningAt === TANABATA_WARNING_MS && endAt - spawnAt === TANABATA_LIFETIME_MS;
    requireValue(isTimed && score === TANABATA_SCORE && generation > 0 && budget > 0, 'MARL_TANABATA_VIEW_WINDOW');
  } else {
    requireValue(row.bossFishId == null, 'MARL_TANABATA_VIEW_FISH');
    requireValue(warningAt === 0 && spawnAt === 0 && endAt === 0, 'MARL_TANABATA_VIEW_WINDOW');
    // A full meter belongs to the warning, so collecting ends at 98.
    if (phase === 'collecting') requireValue(score < TANABATA_SCORE, 'MARL_TANABATA_VIEW_PROGRESS');
    else requireValue(budget === 0, 'MARL_TANABATA_VIEW_BUDGET');
  }
  // This is the room's own row and no copy, so a later change to it is not covered by these
  // checks.
  return row as unknown as MarlOwnedTanabataState;
}
