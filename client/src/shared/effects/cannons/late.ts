/*
 * Builds the moving bodies of the later cannons from the stills in LATE_BODIES rather than from
 * lists written by hand. nodesFromStill flattens a still, parents before children, and names the
 * nodes after their pictures; the moves below find their nodes by those names. A change to a still
 * can therefore rename a node and leave its track without a target. Stand and attack share one
 * node list per cannon, and nested clips run with durations of their own.
 */
import { LATE_BODIES } from '../../cannons/late';
import type { RecoveredEffectNode } from '../../records/motion';
import { BREATH, cannonBody, keys, part, RECOIL, scaled, type CannonBody } from './clips';
import { nodesFromStill } from './from-stills';
import { CANNON_PARTS, FLAMES } from './pictures';

/**
 * Extra nodes go to the end, so the parent positions inside the still remain valid, and a parent
 * of 0 hangs them from the still's root. An id without a still, or a picture not in CANNON_PARTS,
 * throws while this module loads.
 */
const nodesOf = (id: number, ...more: readonly RecoveredEffectNode[]) => [
  ...nodesFromStill(LATE_BODIES[id]!, CANNON_PARTS),
  ...more,
];

/**
 * Ends on the value it starts with, so a repeat shows no jump.
 */
const pulse = (low: number, high: number) => ({ opacity: keys({ 0: low, 48: high, 96: low }) });
const FLASH = { opacity: keys({ 0: 0, 1: 255, 4: 200, 6: 0 }) };
/** What has just been shot grows again. */
const REGROW = scaled({ 0: 0, 2: 0.3, 6: 1 });

const warship = nodesOf(7);
const WARSHIP = cannonBody(7, '07zhanjian', {
  stand: { nodes: warship, top: BREATH, moves: { guangxiao: pulse(60, 220) } },
  attack: { nodes: warship, top: RECOIL, moves: { guangxiao: FLASH } },
});

const bubbles = nodesOf(8);
/**
 * The ball swells twice, at frames 24 and 72, during a single tilt from -4 to 4 and back. The two
 * paopaotang03 nodes show the same picture and turn in opposite directions.
 */
const BUBBLES = cannonBody(8, '08paopaotang', {
  stand: {
    nodes: bubbles,
    top: BREATH,
    moves: {
      zidanppt: { ...scaled({ 0: 1, 24: 1.12, 48: 1, 72: 1.12, 96: 1 }), rotation: keys({ 0: -4, 48: 4, 96: -4 }) },
      paopaotang03: { rotation: keys({ 0: 0, 48: -6, 96: 0 }) },
      paopaotang03_2: { rotation: keys({ 0: 0, 48: 6, 96: 0 }) },
    },
  },
  attack: { nodes: bubbles, top: RECOIL, moves: { zidanppt: REGROW } },
});

const gatling = nodesOf(9);
const HEAT = { heatBar: 'jtl_02' };
const shaking = keys({ 0: 0, 3: 3, 6: 0, 9: -3, 12: 0, 15: 3, 18: 0, 21: -3, 24: 0 });
/**
 * group_2 is the second layer without a picture that nodesFromStill meets in this still. Another
 * such layer placed before it would take over the name and the blinking.
 */
const GATLING = cannonBody(9, '09jiatelin', {
  stand: { nodes: gatling, top: BREATH, ...HEAT },
  attack: { nodes: gatling, top: RECOIL, ...HEAT },
  overheat: {
    nodes: gatling,
    top: { x: shaking },
    moves: { group_2: { opacity: keys({ 0: 255, 12: 90, 24: 255 }) } },
    ...HEAT,
  },
});

const emperor = nodesOf(11);
const EMPEROR = cannonBody(11, '11diwang', {
  stand: { nodes: emperor, top: BREATH },
  attack: { nodes: emperor, top: RECOIL },
});

/**
 * The node is called flame because BURNING looks it up under that name. Its first picture comes
 * from FLAMES, whose pictures are not in CANNON_PARTS.
 */
const flame = part('flame', 0, '12body', { initialFrame: FLAMES[0]!.uuid, y: -96, alpha: 0.85 });
const blade = part('12zidan', 0, '12zidan', { y: -172, scaleX: 0.6, scaleY: 0.6 });
const ninja = nodesOf(12, flame, blade);
const BURNING = { duration: 1, pictures: { flame: FLAMES } };
/**
 * One full turn in 72 frames over 1.5 seconds, which is 48 frames per second.
 */
const SPINNING = { duration: 1.5, moves: { '12zidan': { rotation: keys({ 0: 0, 72: 360 }) } } };
/**
 * The attack hides the blade from frame 0 and leaves out SPINNING, while the flames go on burning.
 */
const NINJA = cannonBody(12, '12renzhiyan', {
  stand: { nodes: ninja, top: BREATH, nested: [BURNING, SPINNING] },
  attack: { nodes: ninja, top: RECOIL, moves: { '12zidan': { active: keys({ 0: 0 }) } }, nested: [BURNING] },
});

const spark = part('13body_01', 0, '13body_01', { y: -52 });
const thunder = nodesOf(13, spark);
/**
 * The spark flares at frame 6, again at frame 12, and is dark from 18 on. The last key at 48 only
 * keeps the pause until the second is over.
 */
const THUNDER = cannonBody(13, '13leiting', {
  stand: {
    nodes: thunder,
    top: BREATH,
    nested: [
      { duration: 1, moves: { '13body_01': { opacity: keys({ 0: 0, 6: 255, 9: 60, 12: 230, 18: 0, 48: 0 }) } } },
    ],
  },
  attack: { nodes: thunder, top: RECOIL, moves: { '13body_01': FLASH } },
});

const stealth = nodesOf(15);
const STEALTH = cannonBody(15, '15yinyi', {
  stand: { nodes: stealth, top: BREATH },
  attack: { nodes: stealth, top: RECOIL },
});

export const LATE_CANNONS: Readonly<Record<number, CannonBody>> = {
  7: WARSHIP,
  8: BUBBLES,
  9: GATLING,
  11: EMPEROR,
  12: NINJA,
  13: THUNDER,
  15: STEALTH,
};
