/*
 * Brings the fish on the screen to the growth stage the authority tells, from 1 to 3 and never
 * downwards. It animates the growth if it has a multiple and the script can do so, and otherwise
 * resets the fish at the new stage.
 */
import { isInteger, requireValue } from '../../../../src/primitives';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { VoskFishBlock } from '../../../../src/vosk/records';
import type { FishScript } from '../../hosted/game';

/** Lets a growing fish grow to the stage that the authority tells. Returns whether it did. */
export function syncTolmoGrowthStage(script: FishScript | undefined, fish: VoskFishBlock): boolean {
  const { level: next, displayMultiple: multiple } = fish;
  if (!script || next === undefined) return false;
  const current = script.level ?? script.option?.level ?? 1;
  requireValue(isInteger(next, 1, 3) && isInteger(current, 1, 3), 'VOSK_GROWTH_STAGE');
  requireValue(next >= current, 'VOSK_GROWTH_REGRESSION');
  if (next === current) return false;
  requireValue(multiple === undefined || isFiniteNumber(multiple, Number.MIN_VALUE), 'VOSK_GROWTH_MULTIPLE');
  // A finalRate of 0 or none gives way to the multiple.
  if (multiple !== undefined && script.setLevelUp) {
    script.setLevelUp(next, script.finalRate || multiple, multiple);
  } else {
    requireValue(script.resetFish, 'VOSK_GROWTH_RENDERER');
    // The level is set first so that resetFish already finds the new stage.
    script.level = next;
    script.resetFish();
    script.playSwim?.();
  }
  // The next call compares with this level, so telling the same stage twice returns false.
  script.level = next;
  return true;
}
