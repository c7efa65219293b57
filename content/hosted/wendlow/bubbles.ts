/*
 * Draws two particle pictures and describes the emitters that use them. The settings build on each
 * other: rising is the base, crowd and burst spread it and replace some fields, so a change to
 * rising reaches the others wherever they don't set that field themselves. The results are
 * exported as branches, for others to hang into their trees.
 */
import { bubblePicture } from '../../scenes/lights';
import { glint } from '../../creatures/volume';
import { glow, picture } from '../../kit';
import { particles, type Particles } from '../bundle/particles';
import type { Row } from '../bundle/rows';
import { node, type Branch } from '../bundle/tree';

const BUBBLE = 'texture/particles/bubble';
const SPARK = 'texture/particles/spark';
const SHEET = 'texture/particles';

export const PARTICLE_ART: readonly Row[] = [
  { path: BUBBLE, sheet: SHEET, draw: bubblePicture },
  {
    path: SPARK,
    sheet: SHEET,
    draw: () =>
      picture(64, 64, (pen) => {
        // With the origin in the middle of the 64 square, a glow of radius 30 stays 2 short of the
        // edges.
        pen.translate(32, 32);
        glow(pen, 0, 0, 30, '#ffc83a');
        glint(pen, 0, 0, 26, '#fff6c8');
      }),
  },
];

const rising: Particles = {
  picture: BUBBLE,
  rate: 3,
  most: 40,
  life: [9, 2],
  angle: [90, 8],
  speed: [120, 40],
  size: [
    [12, 8],
    [26, 10],
  ],
  area: [900, 20],
  colours: ['#ffffffb0', '#ffffff00'],
};

const crowd: Particles = {
  ...rising,
  rate: 40,
  most: 160,
  life: [1.8, 0.6],
  speed: [620, 220],
  area: [900, 60],
  seconds: 2,
};

/**
 * Later spreads win: rising first, then the burst's own values, then look. A caller names only
 * what differs, so the second spark sets rate 30 and still keeps most at 60.
 */
const burst = (look: Partial<Particles>): Particles => ({
  ...rising,
  seconds: 0.5,
  rate: 70,
  most: 60,
  life: [1.1, 0.4],
  angle: [90, 180],
  speed: [520, 260],
  area: [0, 0],
  followWay: true,
  ...look,
});

/** Bubbles that rise behind the fish. */
export const ambient: Branch = node('BG_FX', { active: false }, [
  node('Particle_Bubble01', { at: [0, -560] }, particles(rising)),
  node('Particle_Bubble02', { at: [0, -560], scale: 1.6 }, particles({ ...rising, rate: 1 })),
]);

/**
 * The index sets the height: y is -420 for the first emitter and -220 for the second.
 */
export const WAVE_BUBBLES: readonly Branch[] = ['Particle2D_Bubble01', 'Particle2D_Bubble02'].map((name, i) =>
  node(name, { at: [0, -420 + i * 200], active: false }, particles(crowd)),
);

export const bossBubbles: Branch = node('Particle_Group', { active: false }, [
  node('Particle2D_Bubble01', particles(burst({}))),
]);

/**
 * Both colours are one warm fade: the last two digits are the opacity, from ff down to 00.
 */
const GOLD = { picture: SPARK, colours: ['#fff0a0ff', '#ff9a2a00'] as const };

/** Sparks around a great win, one burst after the other. */
export const SPARKS: readonly Branch[] = [
  node('Particle2D_Spark_1', { active: false }, particles(burst({ ...GOLD, speed: [190, 60] }))),
  node(
    'Particle2D_Spark_2',
    { active: false },
    particles(burst({ ...GOLD, seconds: 1.2, rate: 30, speed: [110, 50] })),
  ),
];
