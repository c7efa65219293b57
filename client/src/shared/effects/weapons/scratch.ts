import { effectNode, keysAt } from '../../build/motion';
import type { RecoveredEffectClip, WeaponMotionBinding } from '../../records/motion';
import { SCRATCH } from './motion-pictures';

const SAMPLE = 30;
const keys = keysAt(SAMPLE);

/** Both are as long as their pictures, and reach upwards from their origin. */
const UPWARDS = { anchorX: 0.5, anchorY: 1 };

export const SCRATCH_BINDING: WeaponMotionBinding = {
  bulletLength: SCRATCH.beam.height,
  netLength: SCRATCH.cut.height,
};

const FLICKER = keys({ 0: 1, 2: 0.7, 4: 1.1, 6: 0.8, 9: 1 });

export const SCRATCH_CLIPS: readonly RecoveredEffectClip[] = [
  {
    name: 'scratch10',
    duration: 12 / SAMPLE,
    speed: 1,
    sample: SAMPLE,
    nodes: [effectNode('beam', -1, { ...UPWARDS, initialFrame: SCRATCH.beam.uuid, props: { scaleX: FLICKER } })],
  },
  {
    name: 'nativeBullet10',
    // Longer than the sweep: the cut stays while it fades.
    duration: 18 / SAMPLE,
    speed: 1,
    sample: SAMPLE,
    nodes: [
      effectNode('cut', -1, {
        ...UPWARDS,
        initialFrame: SCRATCH.cut.uuid,
        props: { scaleX: keys({ 0: 0.3, 3: 1.2, 9: 1 }), opacity: keys({ 0: 120, 3: 255 }) },
      }),
    ],
  },
];
