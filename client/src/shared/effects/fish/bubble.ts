/*
 * Builds the two-second clip of a fish bubble: a turning glow, a pulsing glass and a slot under
 * the pendant node. The tracks end where they start, a full turn counting as none, so the clip
 * repeats smoothly. Without fish pictures the slot stays empty; an empty list is not the same and
 * throws in inTurn.
 */
import { effectNode, keysAt } from '../../build/motion';
import type { RecoveredEffectClip } from '../../records/motion';
import type { RecoveredSpriteFrame } from '../../records/sprite';
import { inTurn } from './swim';

const SAMPLE = 24;
const DURATION = 48 / SAMPLE;
const keys = keysAt(SAMPLE);
const TURN = keys({ 0: 0, 48: 360 });
const PULSE = keys({ 0: 1, 24: 1.08, 48: 1 });
const GLOW = keys({ 0: 90, 12: 200, 24: 90, 36: 200, 48: 90 });

/** A bubble of light, with pictures of a fish in it or with a slot for a fish of its own. */
export function bubbleClip(
  countType: number,
  shield: RecoveredSpriteFrame,
  tint: string,
  fish?: readonly RecoveredSpriteFrame[],
): RecoveredEffectClip {
  // Type 7 becomes 007, as the prefab names are written.
  const number = String(countType).padStart(3, '0');
  const glass = { initialFrame: shield.uuid, color: tint };
  return {
    name: `${number}_move`,
    duration: DURATION,
    speed: 1,
    sample: SAMPLE,
    sourcePrefab: `resources/game/prefab_fishing/fish_${number}.prefab`,
    nodes: [
      effectNode(`fish_${number}`, -1),
      effectNode('glow', 0, { ...glass, scaleX: 0.9, scaleY: 0.9, props: { rotation: TURN, opacity: GLOW } }),
      effectNode('pendant', 0),
      effectNode('slot', 2, fish && inTurn(fish, DURATION)),
      effectNode('glass', 0, { ...glass, props: { scaleX: PULSE, scaleY: PULSE } }),
    ],
  };
}
