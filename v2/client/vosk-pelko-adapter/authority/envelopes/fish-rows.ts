/*
 * Checks fish rows that arrive as unknown values and turns them into the shape the game takes. A
 * row goes through sceneFish first, because planPoses and sourceFish then read its vosk part
 * without checking that it is there. planPoses sorts rows into the plan, while sourceFish builds
 * the game's record from one row and the room's swumMs.
 */
import { requireValue } from '../../../../src/primitives';
import { PELKO_BOMB, PELKO_BOSS } from '../../../../src/vosk/pelko-art/fish';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import { validatePelkoBombPose } from '../../syncs/poses/bomb-pose';
import { validatePelkoBossPose } from '../../syncs/poses/boss-pose';
import type { PelkoRoom } from '../PelkoRoom';
import { fieldsOf, identity, integer } from '../values';
import type { Plan } from './plan';

export function sceneFish(value: unknown): VoskSceneFish {
  const { id, generation, vosk } = fieldsOf(value);
  identity(id);
  integer(generation);
  requireValue(vosk, 'PELKO_FISH_META');
  // The row comes back as it arrived, neither copied nor checked further.
  return value as VoskSceneFish;
}

/** Fish that move by a clock bring their poses with every word of them. */
export function planPoses(plan: Plan, rows: readonly VoskSceneFish[]): void {
  for (const fish of rows) {
    const { fishType, bossPose, bombPose } = fish.vosk;
    if (fishType === PELKO_BOSS) {
      validatePelkoBossPose(bossPose);
      plan.bosses.push(fish);
    }
    if (fishType === PELKO_BOMB) {
      validatePelkoBombPose(bombPose);
      plan.bombs.push(fish);
    }
  }
}

/** A fish as the game's own server would send it. */
export const sourceFish = ({ swumMs }: PelkoRoom, { id, vosk }: VoskSceneFish, createTime = 0) => ({
  id,
  type: vosk.fishType,
  pathID: vosk.pathId,
  time: vosk.elapsedMs + swumMs,
  freeze: 0,
  createTime,
  isReverse: vosk.reverse,
});
