/*
 * Joins the body, net and scratch clips into one library and tells each cannon which of them to
 * use. The bindings are plain clip names, so renaming a clip means changing its binding too.
 * Several cannons share a net, some at a smaller scale.
 */
import { spriteMap } from '../build/sprites';
import type { WeaponMotionLibrary } from '../records/motion';
import { BODY_CLIPS } from './weapons/bodies';
import { BODY_PARTS, BURSTS, MUZZLES, NETS, SCRATCH } from './weapons/motion-pictures';
import { NET_CLIPS } from './weapons/nets';
import { SCRATCH_BINDING, SCRATCH_CLIPS } from './weapons/scratch';

const clips = [...BODY_CLIPS, ...NET_CLIPS, ...SCRATCH_CLIPS];

/**
 * Only fits ids that have body clips, here 3, 10 and 14: `body(3)` gives `stand3` and `attack3`.
 */
const body = (id: number) => ({ stand: `stand${id}`, attack: `attack${id}` });

/** Nets, the bodies that the cannon body library lacks, and the strokes of cannon 10. */
export const FISHING_WEAPON_MOTION: WeaponMotionLibrary = {
  sprites: spriteMap(...Object.values(MUZZLES), ...Object.values(BURSTS), Object.values(NETS), SCRATCH, BODY_PARTS),
  effects: Object.fromEntries(clips.map((clip) => [clip.name, clip])),
  weapons: {
    1: { net: 'net1' },
    2: { net: 'net2' },
    3: { ...body(3), net: 'net4' },
    4: { net: 'net4' },
    5: { net: 'net5' },
    6: { net: 'net6', netScale: 0.7 },
    7: { net: 'net7' },
    8: { net: 'net8' },
    9: { net: 'net1', netScale: 0.8 },
    10: { ...body(10), ...SCRATCH_BINDING },
    11: { net: 'net1' },
    12: { net: 'net2' },
    13: { net: 'net7' },
    14: { ...body(14), net: 'net5' },
    15: { net: 'net6', netScale: 0.6 },
  },
};
