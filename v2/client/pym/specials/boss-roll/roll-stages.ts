import { circOut, clamped } from '../../../../src/presentation/easing';
import { isInteger } from '../../../../src/primitives';
import { packRow, type PackTables } from '../../../../src/pym/capture/dispatch';
import type { PymDragonBonus } from '../../../../src/records/pym';

/** One run of the rolling score, in milliseconds after the medal shows. */
export interface RollStage {
  readonly start: number;
  readonly end: number;
  /** Money units. */
  readonly from: number;
  readonly to: number;
}

const LENGTHS = [1500, 3000, 4500] as const;
const GAP_MS = 1000;
const ABYSS_BONUS = 3;

/** The same for everybody who sees the same key. */
const hashOf = (key: string): number => [...key].reduce((hash, c) => (Math.imul(hash, 31) + c.charCodeAt(0)) >>> 0, 0);

/** The score rests on the way up where the multiple is high enough. No stages show the reward at once. */
export function rollStages(tables: PackTables, { id, reward, multiple }: PymDragonBonus, key: string): RollStage[] {
  const row = packRow(tables, 'RollScore', id === ABYSS_BONUS ? 2 : 1);
  const levels = [row?.level1, row?.level2] as (readonly number[] | undefined)[];
  if (!isInteger(reward) || !isInteger(multiple, 1) || !levels.every((level) => level?.length)) return [];
  const hash = hashOf(key);
  const rests: number[] = [];
  for (const level of levels as (readonly number[])[]) {
    if (multiple <= level.at(-1)!) break;
    rests.push(Math.floor((reward / multiple) * level[hash % level.length]!));
  }
  let start = 0;
  return [...rests, reward].map((to, i) => {
    const stage = { start, end: start + LENGTHS[i]!, from: rests[i - 1] ?? 0, to };
    start = stage.end + GAP_MS;
    return stage;
  });
}

export const rollEnd = (stages: readonly RollStage[]): number => stages.at(-1)?.end ?? 0;

/** What the score shows at an age of the medal: it runs evenly, and slows down towards the reward. */
export function rolledValue(stages: readonly RollStage[], reward: number, age: number): number {
  const running = stages.findLast(({ start }) => age >= start);
  if (!running || age >= rollEnd(stages)) return reward;
  const { start, end, from, to } = running;
  const share = clamped((age - start) / (end - start));
  return Math.floor(from + (to - from) * (running === stages.at(-1) ? circOut(share) : share));
}

/** The score swells by a fifth after each stage. */
export const scoreSwell = (stages: readonly RollStage[], age: number): number =>
  stages.reduce((swell, { end }) => swell * (1 + 0.2 * clamped((age - end) / 300)), 1);
