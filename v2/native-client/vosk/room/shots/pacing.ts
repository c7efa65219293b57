import type { VoskSourceId } from '../../../../src/vosk/products';
import { isRangeLevel } from '../../../../src/vosk/weapons';
import type { ShotSpeed } from '../../hud';

const QUILL_MS: Readonly<Record<ShotSpeed, number>> = { 1: 500, 2: 250, 4: 105 };
const BRANN_MS = 125;
const WEND_MS = { bullet: 105, range: 1000 };
const LEAST_MS = 180;

/** Milliseconds between the player's own shots: as the game has it, but no faster than the room's weapon lets him. */
export function shotInterval(
  sourceId: VoskSourceId,
  { level, intervalMs }: { readonly level: number; readonly intervalMs?: number },
  speed: ShotSpeed,
): number {
  return Math.max(gameInterval(sourceId, level, speed), intervalMs || LEAST_MS);
}

function gameInterval(sourceId: VoskSourceId, level: number, speed: ShotSpeed): number {
  if (sourceId === 14003) return QUILL_MS[speed];
  if (sourceId === 38001) return BRANN_MS;
  return isRangeLevel(sourceId, level) ? WEND_MS.range : WEND_MS.bullet;
}
