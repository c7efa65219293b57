import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { readVisuals, type VisualRows } from './visual-rows';

/** They belong to a bundle that several games have. */
const ROWS: VisualRows = Object.fromEntries(
  [1, 2, 3, 4, 5, 6].map((grade) => [grade, [`prefab/fxFortLevel${grade}`, { bundle: 'achievement' }]]),
);

/** The bars at a cannon that has free shots, by their grades. */
export async function readFreeShotBars(source: VoskSourceArt): Promise<ReadonlyMap<number, ClipArt>> {
  const bars = await readVisuals(source, ROWS);
  return new Map(Array.from(bars, ([grade, clip]) => [Number(grade), clip]));
}
