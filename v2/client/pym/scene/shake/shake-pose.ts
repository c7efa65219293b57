import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { BackgroundPose } from '../../../battle-base/records';
import { isShake, type ShakeRow } from './shake-plans';

export const RESTING: Readonly<BackgroundPose> = { x: 0, y: 0, scale: 1, alpha: 1, active: false };

/** Of the abyss boss's shakes whose cue names no range. */
const ABYSS_RANGE = 6;

/** How the sea lies at a moment of a shake. The key decides where it swings, so that everybody sees the same. */
export function sampleBackgroundShake(row: ShakeRow, elapsed: number, key: string, range?: number): BackgroundPose {
  const { onceTime, repeat, className, alpha = 1 } = row;
  const runs = onceTime > 0 && elapsed >= 0 && elapsed < onceTime * repeat;
  if (!isShake(row) || !runs) return RESTING;
  const cycle = Math.floor(elapsed / onceTime);
  const isAbyss = className.startsWith('Abyss');
  const amplitude = isAbyss ? (Number.isFinite(range) && range) || ABYSS_RANGE : row.range / (cycle + 1) ** 2;
  const reach = swing(elapsed / onceTime - cycle) * amplitude;
  if (className === 'BackgroundScaleShake') return { x: 0, y: 0, scale: 1 - reach, alpha, active: true };
  const [right, down] = isAbyss ? [true, true] : heading(key, cycle);
  const way = reach * SOURCE_SCALE;
  return { x: right ? way : -way, y: down ? way : -way, scale: 1, alpha, active: true };
}

/** To one side, through the middle to the other, and back: 1 at a quarter of the way, -1 at three quarters. */
function swing(share: number): number {
  if (share < 0.25) return 4 * share;
  return share < 0.75 ? 2 - 4 * share : 4 * share - 4;
}

function heading(key: string, cycle: number): [right: boolean, down: boolean] {
  let hash = cycle + 1;
  for (const character of key) hash = (Math.imul(hash, 31) + character.charCodeAt(0)) >>> 0;
  return [(hash & 1) !== 0, (hash & 2) !== 0];
}
