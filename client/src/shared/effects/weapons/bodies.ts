/*
 * Turns three still cannon pictures into a standing and an attacking clip each. The still supplies
 * the nodes, and shared tracks supply the motion.
 */
import { EARLY_BODIES } from '../../cannons/early';
import { LATE_BODIES } from '../../cannons/late';
import type { CannonImageNode } from '../../records/catalogue';
import type { RecoveredEffectClip, RecoveredTracks } from '../../records/motion';
import { BREATH, RECOIL, SAMPLE } from '../cannons/clips';
import { nodesFromStill } from '../cannons/from-stills';
import { BODY_PARTS } from './motion-pictures';

const STILLS: readonly (readonly [id: number, still: CannonImageNode])[] = [
  [3, EARLY_BODIES[3]!],
  [10, LATE_BODIES[10]!],
  [14, LATE_BODIES[14]!],
];

/**
 * Speed 0.5 doubles the real time: a length of 2 lasts 4 seconds, and 0.125 lasts a quarter of a
 * second.
 */
const clip = (name: string, still: CannonImageNode, duration: number, props: RecoveredTracks): RecoveredEffectClip => {
  // The tracks go on the first node alone, so the still must yield at least one.
  const [top, ...nodes] = nodesFromStill(still, BODY_PARTS);
  return { name, duration, speed: 0.5, sample: SAMPLE, nodes: [{ ...top!, props }, ...nodes] };
};

/** The cannons that the body library lacks breathe and kick like the others. */
export const BODY_CLIPS: readonly RecoveredEffectClip[] = STILLS.flatMap(([id, still]) => [
  clip(`stand${id}`, still, 2, BREATH),
  clip(`attack${id}`, still, 0.125, RECOIL),
]);
