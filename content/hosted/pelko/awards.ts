/*
 * Builds the big coin prize: its pictures, one clip of 2.6 seconds and the prefab that plays it.
 * Clip and prefab meet by node names, so rays, coins, coinBg and particleStar must be called the
 * same on both sides. The parts pop up within the first half second, hold until about 2.3 and then
 * shrink or fade as the clip ends.
 */
import { curve } from '../../../v2/src/packages/write';
import { coin } from '../../creatures/gold';
import { glint } from '../../creatures/volume';
import { button, glow } from '../../kit';
import { sunburst } from '../art/big-win';
import { grown } from '../bundle/curves';
import { particles } from '../bundle/particles';
import { clip, frame, pictures, prefab, type Paint, type Row } from '../bundle/rows';
import { animation, node, sprite } from '../bundle/tree';
import { PELKO_LOOK } from '../looks/pelko';

const { style } = PELKO_LOOK;
/**
 * The clip is written under this path and the prefab's animation looks for it there.
 */
const CLIP = 'animation/award/bigCoin';
/**
 * Must stay above 2.35, the latest fixed key in the curves; a shorter prize needs those keys moved
 * too.
 */
const SECONDS = 2.6;
/**
 * Seconds at which particleStar is switched on and off again, so it runs for 1.75 of the 2.6.
 */
const STARS = [0.35, 2.1] as const;

/** On which an amount stands. */
const plate: Paint = (pen, box) => button(pen, box, { skin: { ...style.panel, frame: '#ffd24a' }, radius: 60, rim: 9 });

const pile: Paint = (pen, { w, h }) => {
  glow(pen, w / 2, h / 2, w / 2, '#ffcf4a', 0.9);
  // Painted from back to front: the largest coin, of radius 54, comes last and overlaps the
  // others. At a width of 260 the left edge lies at 130 - 62 - 38 = 30, well inside the picture.
  for (const [x, y, r] of [
    [-62, 26, 38],
    [62, 26, 38],
    [-30, -8, 44],
    [32, -6, 44],
    [0, 24, 54],
  ] as const)
    coin(pen, w / 2 + x, h / 2 + y, r);
  glint(pen, w * 0.4, h * 0.32, 24);
};

const star: Paint = (pen, { w, h }) => {
  glow(pen, w / 2, h / 2, w / 2, '#ffe27a', 0.7);
  glint(pen, w / 2, h / 2, w * 0.44, '#fffbe0');
};

/** A prize that flies in before the winner's cannon. The game writes the amount on it. */
export const AWARDS: readonly Row[] = [
  frame('texture/award/plate', [240, 130, plate], [80, 60, 80, 60]),
  ...pictures('texture/award', {
    rays: [520, 520, sunburst('#fff0a0', '#ffb02a')],
    coins: [260, 170, pile],
    star: [64, 64, star],
  }),
  clip(CLIP, {
    duration: SECONDS,
    curves: {
      rays: [curve('angle', { 0: 0, [SECONDS]: 200 }), ...grown({ 0: 0, 0.25: 1.15, 0.4: 1, 2.3: 1, [SECONDS]: 0 })],
      coins: grown({ 0: 0, 0.12: 0, 0.36: 1.25, 0.5: 1, 2.35: 1, [SECONDS]: 0.4 }),
      coinBg: [
        ...grown({ 0: 0.2, 0.22: 1.2, 0.36: 1, 2.3: 1, [SECONDS]: 0.7 }),
        curve('opacity', { 0: 0, 0.12: 255, 2.35: 255, [SECONDS]: 0 }),
      ],
    },
    switches: { particleStar: { 0: false, [STARS[0]]: true, [STARS[1]]: false } },
  }),
  prefab(
    'prefab/aniEffect/bigCoin',
    node('bigCoin', animation(CLIP), [
      node('rays', sprite('texture/award/rays', { glow: true })),
      node('coins', { at: [0, 96] }, sprite('texture/award/coins')),
      node('coinBg', { size: [460, 130], opacity: 255 }, sprite('texture/award/plate', { fill: 'sliced' })),
      node(
        'particleStar',
        { at: [0, 30] },
        particles({
          picture: 'texture/award/star',
          rate: 26,
          most: 40,
          life: [0.8, 0.3],
          angle: [90, 180],
          speed: [260, 60],
          size: [
            [54, 20],
            [8, 4],
          ],
          colours: ['#ffffffff', '#ffffff00'],
          glow: true,
        }),
      ),
    ]),
  ),
];
