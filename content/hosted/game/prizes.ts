/*
 * Builds the rows for coins that fly to the seats, for the amounts over caught fish and for the
 * show after a great catch. Pictures and fonts are made under fixed paths, and clips and prefabs
 * refer to them by those same paths. A clip finds what it moves by node name, so the keys under
 * its curves must match the names in the prefab that plays it. The great catch's clip takes its
 * main times from shared constants, which keeps its parts in step.
 */
import { curve } from '../../../v2/src/packages/write';
import { headline, medal, ribbon, sunburst } from '../art/big-win';
import { COIN_FRAMES, turningCoin } from '../art/coins';
import { goldAmounts, silverAmounts } from '../art/digits';
import { font } from '../bundle/fonts';
import { grown } from '../bundle/curves';
import { clip, movie, pictures, prefab, series, type Row } from '../bundle/rows';
import { animation, label, motions, node, sprite } from '../bundle/tree';

const COINS = 'texture/coin';
const GOLD = `${COINS}/ani_coin1`;
const SILVER = `${COINS}/ani_silver`;

/** Coins lie down after their hops, but go on turning as long as they fly. */
const FLIGHT = 1.2;
/**
 * Keys are seconds and values are heights: hops of 92, 34 and 9, with the coin down from 0.62
 * until the flight ends at 1.2.
 */
const HOPS = curve('position.y', { 0: 0, 0.14: 92, 0.3: 0, 0.4: 34, 0.5: 0, 0.56: 9, 0.62: 0 }, 'smooth');
/**
 * Three rounds of the same pictures. At 30 a second a flight of 1.2 seconds needs 36, so
 * COIN_FRAMES must be at least 12 or the coin stops turning early.
 */
const turns = (stem: string) => [
  ...series(stem, COIN_FRAMES),
  ...series(stem, COIN_FRAMES),
  ...series(stem, COIN_FRAMES),
];

/**
 * Gold and silver share one motion, and only the stem of their pictures differs. Film and hops
 * both address sprite_1, so the prefab that plays the clip needs a node of that name.
 */
const coinClip = (path: string, stem: string): Row =>
  clip(path, {
    duration: FLIGHT,
    films: { sprite_1: { pictures: turns(stem), rate: 30 } },
    curves: { sprite_1: [HOPS] },
  });

/** An amount over a caught fish. */
const number = (name: string, letters: string): Row =>
  prefab(
    `prefab/coin/${name}`,
    node(name, motions('animation/coin/gold_num'), [
      node('Node', [node('Label', label('+0', { font: letters, size: 76 }))]),
    ]),
  );

/**
 * The whole celebration in seconds. It must stay above 2, because OUT follows from it and has to
 * come after the title's key at 1.6.
 */
const BIG = 3.1;
/**
 * The moment when rays and medal have sprung to full size. The medal's next key is at 0.5, so this
 * must stay earlier.
 */
const IN = 0.35;
/**
 * Start of the common fade, 2.7 with the present length. All five nodes hold full opacity until
 * here and reach zero at BIG.
 */
const OUT = BIG - 0.4;

/** What flies to the seats, and what celebrates great catches. */
export const prizes = (): Row[] => [
  ...movie(GOLD, COIN_FRAMES, turningCoin(30, '#ffbe2b')),
  ...movie(SILVER, COIN_FRAMES, turningCoin(30, '#c4d4e4')),
  coinClip('animation/coin/normalWinGoldCoin', GOLD),
  coinClip('animation/coin/normalWinSilverCoin', SILVER),

  ...font('font/gold', goldAmounts(76)),
  ...font('font/silver', silverAmounts(76)),
  number('Gold_Num', 'font/gold'),
  number('Silver_Num', 'font/silver'),
  clip('animation/coin/gold_num', {
    duration: 1.4,
    curves: {
      Node: [
        ...grown({ 0: 0.3, 0.12: 1.25, 0.24: 1, 1.4: 1 }),
        curve('position.y', { 0: 0, 0.24: 40, 1.4: 96 }, 'smooth'),
        curve('opacity', { 0: 255, 1: 255, 1.4: 0 }),
      ],
    },
  }),

  ...pictures('texture/coin/big', {
    rays: [310, 310, sunburst('#fff0a8', '#ffb02a')],
    medal: [400, 400, medal('#ffbe2b', '#b8202c')],
    ribbon: [640, 150, ribbon('#c4202c')],
    title: [560, 150, headline('恭喜大奖')],
  }),
  prefab(
    'prefab/coin/BigCoin',
    // The sea around it stays in sight.
    node('BigCoin', { scale: 0.78 }, animation('animation/bonus/Roulete/bigcoin'), [
      node('rays', { scale: 2 }, sprite('texture/coin/big/rays', { glow: true })),
      node('medal', sprite('texture/coin/big/medal')),
      node('title', { at: [0, 178] }, sprite('texture/coin/big/title')),
      node('ribbon', { at: [0, -72] }, sprite('texture/coin/big/ribbon')),
      node('Label', { at: [0, -60] }, label('+0', { font: 'font/gold', size: 72 })),
      // Other players' prizes are written in these.
      node('PeerLabel', { active: false }, label('', { font: 'font/silver', size: 72 })),
    ]),
  ),
  clip('animation/bonus/Roulete/bigcoin', {
    duration: BIG,
    curves: {
      rays: [
        ...grown({ 0: 0.4, [IN]: 2.2, [OUT]: 2.4, [BIG]: 0.8 }),
        curve('angle', { 0: 0, [BIG]: -120 }),
        curve('opacity', { 0: 0, 0.2: 255, [OUT]: 255, [BIG]: 0 }),
      ],
      medal: [
        ...grown({ 0: 0.1, [IN]: 1.16, 0.5: 0.96, 0.62: 1, [OUT]: 1.04, [BIG]: 0.2 }),
        curve('angle', { 0: -90, [IN]: 6, 0.62: 0 }, 'smooth'),
        curve('opacity', { 0: 255, [OUT]: 255, [BIG]: 0 }),
      ],
      title: [
        ...grown({ 0: 0, 0.3: 0, 0.55: 1.25, 0.7: 1, 1.6: 1.06, [OUT]: 1 }),
        curve('opacity', { 0: 0, 0.3: 0, 0.4: 255, [OUT]: 255, [BIG]: 0 }),
      ],
      ribbon: [
        curve('scale.x', { 0: 0, 0.4: 0, 0.66: 1.1, 0.78: 1 }, 'smooth'),
        curve('opacity', { 0: 0, 0.4: 0, 0.46: 255, [OUT]: 255, [BIG]: 0 }),
      ],
      Label: [
        ...grown({ 0: 0.6, 0.6: 0.6, 0.78: 1.2, 0.9: 1 }),
        curve('opacity', { 0: 0, 0.6: 0, 0.68: 255, [OUT]: 255, [BIG]: 0 }),
      ],
    },
  }),
];
