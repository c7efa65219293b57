/*
 * Makes what a caught fish pays out and how it goes: turning and piled coins, the digits of the
 * amounts, flashes, bursts and a spray of coins. `prizes` returns them as rows for one game, whose
 * `sourceId` picks the pile's picture and the fish that get a burst. The bursts use the `SPARK`
 * and `BUBBLE` textures, which the sea's rows supply, so they need those rows beside them.
 */
import {
  COIN_SPRAY,
  GOLD_DIGITS,
  SILVER_DIGITS,
  STACK_DIGITS,
  STACKED_COINS,
} from '../../../v2/src/mirror-marl/art/coins';
import { deathPrefabs } from '../../../v2/src/mirror-marl/art/fish';
import { coin } from '../../creatures/gold';
import { blast } from '../../hosted/art/blast';
import { COIN_FRAMES, turningCoin } from '../../hosted/art/coins';
import { goldAmounts, silverAmounts } from '../../hosted/art/digits';
import type { LetterStyle } from '../../hosted/bundle/fonts';
import type { Colour } from '../../kit';
import { named } from '../build/clips';
import { digits, moments, movie, particleFile, series, texture, type Row, inSheet } from '../build/rows';
import { node, prefab, spray, type Spray } from '../build/tree';
import type { MarlLook } from '../look';
import { BUBBLE, SPARK } from './sea';

const PLAIN = '0123456789.';
/**
 * Works on a copy, so the style passed in keeps its own characters. By default the set is the ten
 * digits and a point, which the laser's amounts use as well.
 */
export const numerals = (style: LetterStyle, characters = PLAIN): LetterStyle => ({ ...style, characters });

const COIN = 30;
/** A coin of a pile is 44 units wide. */
const coinMoves = { scale: { 0: 44 / (COIN * 2) } };

const BLAST = 10;

/** What flies out of a fish: more of it, the more it pays. */
const burstOf = (colour: Colour, strength: number): Spray[] => [
  {
    image: SPARK,
    seconds: 0.3,
    rate: 70 + strength * 40,
    life: [0.9, 0.35],
    size: [34, 16],
    endSize: 4,
    speed: [240 + strength * 40, 120],
    pull: [0, -140],
    from: colour,
    bright: true,
  },
  {
    image: BUBBLE,
    seconds: 0.5,
    rate: 30 + strength * 10,
    life: [1.2, 0.4],
    size: [20, 10],
    speed: [120, 60],
    angle: [90, 80],
    room: [40, 24],
    pull: [0, 90],
  },
];

export function prizes({ sourceId, style, lights }: MarlLook): Row[] {
  const stacked = STACKED_COINS[sourceId];
  return [
    ...movie('prizes/gold', COIN_FRAMES, turningCoin(COIN, '#ffbe2b')),
    ...movie('prizes/silver', COIN_FRAMES, turningCoin(COIN, '#c4d4e4')),
    ...(
      [
        ['coinAnimationJb', 'gold'],
        ['coinAnimationYb', 'silver'],
      ] as const
    ).map(([clip, metal]) => {
      // The turn is played three times in 1.2 seconds, so one takes 0.4.
      const turn = series(`prizes/${metal}`, COIN_FRAMES);
      return named(clip, { seconds: 1.2, pictures: [...turn, ...turn, ...turn], moves: coinMoves });
    }),
    ...digits(GOLD_DIGITS, numerals(goldAmounts(56))),
    ...digits(SILVER_DIGITS, numerals(silverAmounts(56))),
    ...digits(STACK_DIGITS, numerals(goldAmounts(34))),
    inSheet('prizes')(stacked, [56, 33, flatCoin]),

    // A flash in the game's own light as a fish is caught, in four sizes.
    ...lights.flatMap((light = style.light, rank): Row[] => {
      // Only even ranks draw a flash, in their own light. Rank 1 borrows the pictures of rank 0,
      // and rank 3 those of rank 2. The scale tells them apart: 0.55, 0.83, 1.11 and 1.39.
      const stem = `hits/flash${rank}`;
      return [
        ...(rank % 2 ? [] : moments(stem, BLAST, [230, 230], blast(light), 'hits')),
        named(`fishHit${rank + 1}`, {
          seconds: 0.55,
          once: true,
          pictures: series(`hits/flash${rank - (rank % 2)}`, BLAST),
          moves: { scale: { 0: 0.55 + rank * 0.28 } },
        }),
      ];
    }),
    ...deathPrefabs(sourceId)
      .filter(([[type]]) => sourceId !== 5009 || type! < 37)
      .map(([[type], key]) => {
        // Types up to 25 count on from 17, and later ones get 6. Type 21 has a strength of 4, a
        // spark rate of 70 + 4 * 40 = 230 and `lights[2]`; type 22 has 5 and takes `lights[3]`.
        const strength = type! <= 25 ? type! - 17 : 6;
        // The first spray, the sparks, sits on the prefab's root; the bubbles go on a child node,
        // `more0`.
        const [first, ...more] = burstOf(lights[strength > 4 ? 3 : 2], strength);
        return prefab(
          key,
          node(
            `FishDead${type}`,
            spray(first!),
            more.map((each, i) => node(`more${i}`, spray(each))),
          ),
        );
      }),
    texture(COIN_SPRAY.picture, [48, 48, (pen) => coin(pen, 24, 24, 21)], COIN_SPRAY.picture),
    particleFile(
      COIN_SPRAY.numbers,
      COIN_SPRAY.picture,
      {
        emitterType: 0,
        maxParticles: 22,
        duration: 0.3,
        emissionRate: 75,
        particleLifespan: 0.7,
        particleLifespanVariance: 0.2,
        angle: 90,
        angleVariance: 70,
        speed: 210,
        speedVariance: 80,
        gravityx: 0,
        gravityy: -520,
        startParticleSize: 26,
        startParticleSizeVariance: 8,
        finishParticleSize: 12,
        rotationEnd: 360,
        rotationEndVariance: 180,
        finishColorAlpha: 0.2,
        blendFuncSource: 770,
        blendFuncDestination: 771,
      },
      COIN_SPRAY.numbers,
    ),
  ];
}

/** A coin that lies on a pile. */
const flatCoin = (pen: Parameters<typeof coin>[0]): void => {
  pen.translate(28, 16);
  pen.scale(1, 0.52);
  // The lower coin is painted first, so that the upper one covers it. After the flattening they
  // lie 7 * 0.52, or about 3.6, apart.
  for (const y of [7, 0]) coin(pen, 0, y, 26);
};
