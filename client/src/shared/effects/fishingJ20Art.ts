/*
 * Defines the two clips of cannon 15's rocket, one for the large rocket that bursts and one for
 * the small rockets. Both begin with the nodes from jet, which must stay first in the list because
 * the flame names its parent as position 0. In the approach the rocket shrinks and fades by frame
 * 9 while the flash, growing since frame 4, covers the change and is gone at frame 12.
 */
import { effectNode, keysAt } from '../build/motion';
import { picture, spriteMap } from '../build/sprites';
import type { RecoveredEffectClip, RecoveredMotionLibrary, RecoveredTracks } from '../records/motion';

const FOLDER = 'fishing/original-effects-v2/resources/game/images/wp15';

const part = (name: string, size: readonly [width: number, height: number]) =>
  picture({ set: 'j20', name, url: `${FOLDER}/${name}.png`, size, origin: 'exact-original-j20' });

const ROCKET = part('15feidan', [60, 130]);
const SMALL_ROCKET = part('15zidan', [26, 70]);
const JET = part('15huoyan', [40, 90]);
const FLASH = part('15fenlie', [180, 180]);

const SAMPLE = 30;
const keys = keysAt(SAMPLE);
/**
 * The flame gets thinner as it gets longer and is back at its start after 6 frames. That is the
 * whole of j20Split, and in j20Approach the tail has faded out by then.
 */
const FLICKER = { scaleX: keys({ 0: 1, 3: 0.8, 6: 1 }), scaleY: keys({ 0: 1, 3: 1.25, 6: 1 }) };
const scaled = (values: Parameters<typeof keys>[0]) => ({ scaleX: keys(values), scaleY: keys(values) });

const clip = (name: string, frames: number, nodes: RecoveredEffectClip['nodes']): RecoveredEffectClip => {
  // Turns frames into seconds: 12 frames at 30 per second last 0.4. Keys of the nodes should not
  // lie beyond this count.
  return { name, duration: frames / SAMPLE, speed: 1, sample: SAMPLE, nodes };
};

/** Hangs from the rocket's foot. */
const jet = (y: number, scale: number, props: RecoveredTracks = {}) => [
  effectNode('tail', -1, { y, scaleX: scale, scaleY: scale, props }),
  effectNode('jet', 0, { initialFrame: JET.uuid, anchorX: 0.5, anchorY: 0.1, props: FLICKER }),
];

/** Cannon 15: a rocket that splits where it arrives, and the small ones that come out of it. */
export const FISHING_J20_ART: RecoveredMotionLibrary = {
  sprites: spriteMap([ROCKET, SMALL_ROCKET, JET, FLASH]),
  effects: {
    j20Approach: clip('j20Approach', 12, [
      ...jet(52, 1, { opacity: keys({ 0: 255, 6: 0 }) }),
      effectNode('rocket', -1, {
        initialFrame: ROCKET.uuid,
        props: { ...scaled({ 0: 1, 6: 1.25, 9: 0.2 }), opacity: keys({ 0: 255, 6: 255, 9: 0 }) },
      }),
      effectNode('split', -1, {
        initialFrame: FLASH.uuid,
        alpha: 0,
        props: { ...scaled({ 4: 0.2, 8: 1, 12: 1.2 }), opacity: keys({ 0: 0, 4: 0, 6: 255, 12: 0 }) },
      }),
    ]),
    j20Split: clip('j20Split', 6, [...jet(28, 0.5), effectNode('rocket', -1, { initialFrame: SMALL_ROCKET.uuid })]),
  },
};
