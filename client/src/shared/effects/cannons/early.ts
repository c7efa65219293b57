/*
 * Builds the moving bodies of cannons 1, 2, 4, 5 and 6 from flat lists of nodes and tables of key
 * frames. A node names its parent by position in the same list, with -1 for none, so inserting or
 * moving a part shifts the parents of what follows. The tracks under moves are keyed by node name,
 * not by picture, because one picture can serve two nodes. Each body pairs a stand clip with an
 * attack clip, and the finished bodies leave through the table at the end, keyed by cannon id.
 */
import { effectNode } from '../../build/motion';
import type { RecoveredEffectNode } from '../../records/motion';
import {
  BREATH,
  cannonBody,
  keys,
  mirrored,
  part,
  RECOIL,
  scaled,
  SOFT_RECOIL,
  STANDS,
  type CannonBody,
} from './clips';

const container = effectNode('', -1);

const plain = [part('', -1, '01putongpao01', { ...STANDS, trimmed: true })];
/**
 * The attack has its own top tracks instead of RECOIL. The body is off by 30 in y at frame 1, back
 * at frame 2, passes slightly beyond to -3 and settles at 0 on frame 6, with scaleX ending on 1 as
 * well.
 */
const PLAIN = cannonBody(1, '01putongpao', {
  stand: { nodes: plain, top: BREATH },
  attack: {
    nodes: plain,
    duration: 0.13,
    top: {
      x: keys({ 0: 0 }),
      y: keys({ 0: 0, 1: 30, 2: 0, 3: -3, 4: -2, 6: 0 }),
      scaleX: keys({ 0: 1, 1: 0.9, 3: 1.1, 4: 1.07, 6: 1 }),
      scaleY: keys({ 0: 1, 1: 0.9 }),
    },
  },
});

/**
 * With anchorX 0 a fin is fixed at its inner edge. The same picture turned over by scaleX -1 at x
 * -12 therefore reaches outward to the left, just as the one at x 12 reaches to the right, and
 * both rotate about that edge.
 */
const FIN = { y: -66, anchorX: 0 };
/** The glow lies on the core while the cannon rests, and on the body while it fires. */
const demon = (...glow: [parent: number, x: number, y: number]) => [
  part('', -1, '02emopao01', STANDS),
  part('02emopao02', 0, '02emopao02', { ...FIN, x: -12, scaleX: -1 }),
  part('02emopao002', 0, '02emopao02', { ...FIN, x: 12 }),
  part('02emopao03', 0, '02emopao03', { x: 0.3, y: -83.8 }),
  part('02emopao04', glow[0], '02emopao04', { x: glow[1], y: glow[2], trimmed: true }),
];
/**
 * At rest the glow hangs from node 3, the core, and takes part in its swelling to 1.05. In the
 * attack it hangs from node 0, so the core's jump to 1.15 does not enlarge it. Its height stays
 * the same under either parent: -83.8 + 6.6 = -77.2. The fins get rotations of opposite sign, so
 * that they open and close as mirror images.
 */
const DEMON = cannonBody(2, '02emopao', {
  stand: {
    nodes: demon(3, 1.2, 6.6),
    top: BREATH,
    moves: {
      '02emopao02': { rotation: keys({ 0: 0, 48: 10, 96: 0 }) },
      '02emopao002': { rotation: keys({ 0: 0, 48: -10, 96: 0 }) },
      '02emopao03': scaled({ 0: 1, 48: 1.05, 96: 1 }),
      '02emopao04': { opacity: keys({ 0: 0, 48: 255, 96: 0 }) },
    },
  },
  attack: {
    nodes: demon(0, 1.3, -77.2),
    top: RECOIL,
    moves: {
      '02emopao02': { rotation: keys({ 0: 0, 3: 0, 4: 25, 5: 24, 6: 0 }) },
      '02emopao002': { rotation: keys({ 0: 0, 3: 0, 4: -25, 5: -24, 6: 0 }) },
      '02emopao03': scaled({ 2: 1, 3: 1.15, 5: 1.15, 6: 1 }),
      '02emopao04': { opacity: keys({ 0: 0, 3: 1, 4: 255, 5: 254, 6: 0 }) },
    },
  },
});

/** Only the body shows: the others are the parts that it was put together from. */
const machine = (body: string) => [
  container,
  part(body, 0, '04jixiepao01', { y: -110 }),
  part('04jixiepao02', 0, '04jixiepao02', { y: -16, active: false }),
  part('04jixiepao06', 0, '04jixiepao06', { y: -85, anchorY: 1, active: false }),
  part('04jixiepao07', 3, '04jixiepao07', { y: -24.5 }),
  part('04jixiepao08', 4, '04jixiepao08', { y: -43.7 }),
  part('04jixiepao04', 0, '04jixiepao04', { y: -55, active: false }),
  part('04jixiepao03', 0, '04jixiepao03', { y: -42.8, active: false }),
  part('04jixiepao05', 0, '04jixiepao05', { y: -55, active: false }),
];
/**
 * The three lights share one opacity track and so stay in step. Node 08 is not switched off
 * itself, but hangs from 07, which hangs from the inactive 06.
 */
const machineLights = (opacity: RecoveredEffectNode['props']['opacity']) => ({
  '04jixiepao02': { opacity },
  '04jixiepao08': { opacity },
  '04jixiepao03': { opacity },
});
/**
 * The body node has a different name in the two clips, which is why machine takes it as an
 * argument. Node 06 has anchorY 1, so its scaleY track stretches it from the upper edge, which
 * stays in place.
 */
const MACHINE = cannonBody(4, '04jixiepao', {
  stand: { nodes: machine('New Sprite'), top: BREATH, moves: machineLights(keys({ 0: 0, 48: 255, 96: 0 })) },
  attack: {
    nodes: machine('New Node'),
    top: RECOIL,
    moves: {
      '04jixiepao06': { scaleY: keys({ 0: 1, 1: 0.7, 2: 1, 3: 1.15, 5: 1 }) },
      ...machineLights(keys({ 2: 0, 3: 255, 5: 254, 6: 0 })),
    },
  },
});

const water = [
  part('', -1, '05hongpao01', { ...STANDS, trimmed: true }),
  part('05hongpao03', 0, '05hongpao03', { x: 1.5, y: -102.3, trimmed: true }),
  part('05hongpao02', 0, '05hongpao02', { x: 1, y: -59, trimmed: true }),
  part('05hongpao04', 0, '05hongpao04', { x: 1.9, y: -98.9, trimmed: true }),
];
/**
 * At rest 05hongpao03 fades out completely while 05hongpao04 never drops below 100. In the attack
 * the keys 1 and 2 hold 05hongpao03 near zero, so that it lights up between frames 2 and 3 instead
 * of rising gradually from frame 0.
 */
const WATER = cannonBody(5, '05hongpao', {
  stand: {
    nodes: water,
    file: 'atand',
    top: BREATH,
    moves: {
      '05hongpao03': { opacity: keys({ 0: 0, 48: 200, 96: 0 }) },
      '05hongpao04': { opacity: keys({ 0: 100, 48: 200, 96: 100 }) },
    },
  },
  attack: {
    nodes: water,
    top: RECOIL,
    moves: { '05hongpao03': { opacity: keys({ 0: 0, 1: 1, 2: 2, 3: 255, 5: 254, 6: 0 }) } },
  },
});

/**
 * The anchor is the upper inner corner of a left leg. A negative scaleX flips the picture about
 * that corner, which makes the right leg.
 */
const CORNER = { anchorX: 1, anchorY: 1 };
/**
 * No x is given, so both hind legs start from the middle line and reach 102 * 1.1 = 112.2 to their
 * own side.
 */
const HIND = { ...CORNER, y: 22, drawWidth: 102, drawHeight: 72 };
/** One half of the toad's body and its mirror image. */
const toad = [
  container,
  part('jinchan_qiantui_01', 0, 'jinchan_qiantui', { ...CORNER, x: -60, y: -60 }),
  part('jinchan_qiantui_02', 0, 'jinchan_qiantui', { ...CORNER, x: 60, y: -60, scaleX: -1 }),
  part('jinchna_houtui_01', 0, 'jinchan_houtui', { ...HIND, scaleX: 1.1 }),
  part('jinchna_houtui_02', 0, 'jinchan_houtui', { ...HIND, scaleX: -1.1 }),
  part('jinchan_body', 0, 'jinchan', { anchorX: 1, anchorY: 0.9 }),
  part('jinchan_body2', 5, 'jinchan', { anchorX: 1, anchorY: 0.9, scaleX: -1 }),
  part('jinchan_zi', 0, 'jinchan_zi', { y: -31.8 }),
  part('jinchan_yanjing_01', 0, 'jinchan_yanjing', { x: -46, y: -94, scaleX: 0.7, scaleY: 0.7 }),
  part('jinchan_yanjing_02', 0, 'jinchan_yanjing', { x: 46, y: -94, scaleX: -0.7, scaleY: 0.7 }),
];

/**
 * Kept as plain frame values because the left eye passes them through keys and the right eye
 * through mirrored. They begin and end at 0.7, the size of the eyes at rest, so the attack joins
 * the stand clip without a jump.
 */
const EYE = { 1: 0.7, 2: 1.2, 4: 0.7 };
/**
 * Height has no mirrored side, so both eyes can share this finished track.
 */
const EYE_UP = keys({ 1: 0.7, 2: 1.1, 4: 0.7 });
/**
 * Starts and ends at 1.1, the resting width of the hind legs in HIND. If one changes, the other
 * has to follow.
 */
const HIND_LEG = { 0: 1.1, 1: 1.1, 3: 0.9, 4: 1.1, 5: 1.15, 6: 1.1 };
const HIND_UP = keys({ 0: 1, 1: 1, 3: 0.9, 4: 1, 5: 1.05, 6: 1 });
/**
 * The left front leg takes these for both axes through scaled. The right one cannot, since only
 * its scaleX is mirrored; a mirrored scaleY would turn it upside down.
 */
const FRONT_LEG = { 0: 1, 1: 0.8, 3: 1.5, 5: 1 };
const TOAD = cannonBody(6, '06jinchan', {
  stand: { nodes: toad, top: BREATH },
  attack: {
    nodes: toad,
    file: 'attack',
    top: SOFT_RECOIL,
    moves: {
      jinchan_yanjing_01: { scaleX: keys(EYE), scaleY: EYE_UP },
      jinchan_yanjing_02: { scaleX: mirrored(EYE), scaleY: EYE_UP },
      jinchna_houtui_01: { scaleX: keys(HIND_LEG), scaleY: HIND_UP, rotation: keys({ 1: 0, 3: -5, 4: 0 }) },
      jinchna_houtui_02: { scaleX: mirrored(HIND_LEG), scaleY: HIND_UP, rotation: keys({ 1: 0, 3: 5, 4: 0 }) },
      jinchan_qiantui_01: scaled(FRONT_LEG),
      jinchan_qiantui_02: { scaleX: mirrored(FRONT_LEG), scaleY: keys(FRONT_LEG) },
    },
  },
});

export const EARLY_CANNONS: Readonly<Record<number, CannonBody>> = {
  1: PLAIN,
  2: DEMON,
  4: MACHINE,
  5: WATER,
  6: TOAD,
};
