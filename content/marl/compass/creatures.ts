/*
 * Builds the asset rows for special fish and for the effects around a catch: skeletons, prefabs,
 * clips, digits and particle files. Four functions describe rigs as parts with motions over a
 * share of the clip from 0 to 1, and the list at the end hands them on uncalled. Rows find each
 * other by key, so a prefab and the skeleton or picture it shows must use the same string.
 */
import {
  CRITICAL_5009,
  PROFIT_LOGO_5009,
  WALLET_CLIP_5009,
  WALLET_SPRAY_5009,
} from '../../../v2/src/mirror-marl/art/coins';
import {
  AWARD_CLIP_5009,
  BOMB_BLAST_5009,
  FISH_SKELETONS_5009,
  FROZEN_ART,
  KING_DEATH_5009,
  KING_PARTICLES_5009,
  KING_RING_5009,
  KING_WORD_5009,
} from '../../../v2/src/mirror-marl/art/fish';
import { CATCH_ALL_5009 } from '../../../v2/src/mirror-marl/art/weapons';
import { creature } from '../../creatures/catalogue';
import type { Creature } from '../../creatures/creature';
import { wheel } from '../../creatures/treasures';
import { aura, flareRing } from '../../hosted/art/auras';
import { headline } from '../../hosted/art/big-win';
import { blast } from '../../hosted/art/blast';
import { bomb, inBubble } from '../../hosted/art/bubble-fish';
import { goldAmounts, silverAmounts } from '../../hosted/art/digits';
import { caption, CAPTIONS } from '../../kit';
import { keys } from '../../rig/motion';
import { art, type Rig } from '../../rig/rig';
import { clip } from '../build/clips';
import { digits, particleFile, pictures, series, skeleton, type Row, inSheet } from '../build/rows';
import { node, prefab, skeletonPlayer, sprayOf, sprite } from '../build/tree';
import { numerals } from '../game/prizes';
import { SPARK } from '../game/sea';
import { centred, round, smallSkeleton } from './wheels';

const own = inSheet('kings');

/**
 * The caller chooses the clip's name, because the player in the prefab starts the animation by
 * that name.
 */
const swims = ({ parts, swim }: Creature, clipName: string): Rig => ({
  name: 'fish',
  frameRate: 24,
  parts,
  clips: { [clipName]: { frames: 40, moves: swim } },
});

/** By kind: a bomb in its bubble, the clam with the pearl, and the wheel. */
const FIGURES: Readonly<Record<number, () => Creature>> = {
  46: () => inBubble('#ff7a3a', 300, bomb),
  1001: () => creature('龙珠蚌', 260),
  1002: () => wheel(290),
};

const BLAST = 9;

const explosion = (): Rig => ({
  name: 'explosion',
  frameRate: 24,
  parts: [
    {
      name: 'blast',
      art: Object.fromEntries(
        Array.from({ length: BLAST }, (_, i) => [
          `blast${i}`,
          art(-320, -320, 640, 640, centred(blast('#ff7a3a')(i / BLAST), 640, 640), 0.6),
        ]),
      ),
    },
  ],
  clips: {
    animation: {
      frames: 60,
      moves: {
        // The nine pictures fill the first half and the part then shows none, while the scale runs
        // on from 1 to 2. At share 0.25 it shows blast4 at scale 1.25. Just below 0.5 the index is
        // 8, the last one, so it never passes the end of the pictures.
        blast: (share) => ({
          show: share < 0.5 ? `blast${Math.floor(share * 2 * BLAST)}` : '',
          scaleX: 1 + share,
          scaleY: 1 + share,
        }),
      },
    },
  },
});

/** Snow falls over the frozen sea. */
const snow = (): Rig => {
  const flake = round(90, (pen) => {
    pen.lineWidth = 6;
    pen.strokeStyle = '#f4fdff';
    for (let i = 0; i < 6; i++) {
      // The turns add up: each pass goes 60 degrees further and draws one arm, so six passes close
      // the circle.
      pen.rotate(Math.PI / 3);
      pen.beginPath();
      pen.moveTo(0, 0);
      pen.lineTo(0, -38);
      pen.moveTo(-11, -30);
      pen.lineTo(0, -19);
      pen.lineTo(11, -30);
      pen.stroke();
    }
  });
  // Spreads the flakes across -750 to 749 without chance, so each build gives the same snow. Flake
  // 1 starts at 367 - 750 = -383, and flake 5 at 1835 % 1500 - 750 = -415.
  const flakes = Array.from({ length: 16 }, (_, i) => ({
    name: `flake${i}`,
    at: [((i * 367) % 1500) - 750, -480] as const,
    art: flake,
  }));
  return {
    name: 'snow',
    frameRate: 15,
    parts: flakes,
    clips: {
      idle: {
        frames: 60,
        moves: Object.fromEntries(
          flakes.map(({ name }, i) => [
            name,
            (share: number) => {
              // Each flake starts at a different sixteenth of the fall, as 7 and 16 share no
              // factor: flake 1 begins at 7/16, flake 2 at 14/16. At share 1 the remainder is the
              // same as at share 0, so the loop closes.
              const way = (share + ((i * 7) % 16) / 16) % 1;
              // Fades in over the first sixth of the fall and out over the last. The flake is
              // clear at both ends, which hides its jump from the bottom back to the top.
              const alpha = Math.min(1, way * 6, (1 - way) * 6);
              return { x: 30 * Math.sin(way * 9 + i), y: way * 960, turn: way * 200, alpha };
            },
          ]),
        ),
      },
    },
  };
};

/** A catch that pays several times over throws up its amount. */
const critical = (): Rig => {
  // The times are shares of the clip's 40 frames: the peak at 0.14 comes after 5.6 frames, and the
  // fade starts at 0.85, after 34. Light, word and number all take this one motion and so stay
  // together.
  const pop = keys(
    [0, { scaleX: 0.2, scaleY: 0.2, alpha: 0 }],
    [0.14, { scaleX: 1.5, scaleY: 1.5 }],
    [0.24, {}],
    [0.85, {}],
    [1, { alpha: 0 }],
  );
  return {
    name: 'critical',
    frameRate: 24,
    parts: [
      { name: 'light', add: true, art: round(380, centred(flareRing('#ff9a3a'), 380, 380)) },
      { name: 'word', at: [0, -70], art: art(-130, -42, 260, 84, centred(headline('暴击', '#ff3a2a'), 260, 84)) },
      { name: 'number', bare: true },
    ],
    clips: { animation: { frames: 40, moves: { light: pop, word: pop, number: pop } } },
  };
};

/**
 * The lightning pictures and SPARK are named here without rows of their own, so a plan with these
 * rows must bring them too, or writePackage stops with MARL_ART_MISSING. The award clip loops
 * without a jump, as it turns from 0 to 360 and its scale returns to 1. Both particle limits cover
 * what is sprayed: 170 a second for 0.5 seconds makes 85 of 90, and 150 for 0.4 makes 60 of 60.
 */
export const kings = (): Row[] => [
  ...Object.entries(FISH_SKELETONS_5009).flatMap(([type, { prefab: id, animation }]): Row[] => {
    // Ties the skeleton to the player in its prefab. Each type in FISH_SKELETONS_5009 needs an
    // entry in FIGURES; without one the call throws, and only when the figure is built, not when
    // the rows are listed.
    const key = `kings/fish${type}`;
    return [
      smallSkeleton(key, () => swims(FIGURES[Number(type)]!(), animation)),
      prefab(id, node(`fish${type}`, skeletonPlayer(key, animation))),
    ];
  }),
  skeleton('kings/explosion', explosion),
  prefab(BOMB_BLAST_5009, node('explosion', skeletonPlayer('kings/explosion', 'animation'))),
  own('kings/award', [400, 300, aura('#ffe27a', '#ff9a3a')]),
  clip(AWARD_CLIP_5009, {
    seconds: 3,
    pictures: ['kings/award'],
    moves: { rotation: { 0: 0, 3: 360 }, scale: { 0: 1, 1.5: 1.08, 3: 1 } },
  }),
  own(KING_RING_5009, [242, 246, flareRing('#ffd24a')]),
  own(KING_WORD_5009, [
    217,
    61,
    (pen, { w, h }) => caption(pen, '一网打尽', w / 2, h / 2, { size: 44, ...CAPTIONS.gold, maxWidth: w - 6 }),
  ]),
  prefab(KING_DEATH_5009[1], node('FishDeadKing', sprayOf(KING_PARTICLES_5009))),
  particleFile(KING_PARTICLES_5009, SPARK, {
    emitterType: 0,
    maxParticles: 90,
    duration: 0.5,
    emissionRate: 170,
    particleLifespan: 1.1,
    particleLifespanVariance: 0.4,
    angle: 90,
    angleVariance: 180,
    speed: 360,
    speedVariance: 160,
    gravityx: 0,
    gravityy: -160,
    startParticleSize: 46,
    startParticleSizeVariance: 20,
    finishParticleSize: 6,
    startColorRed: 1,
    startColorGreen: 0.85,
    startColorBlue: 0.4,
    finishColorRed: 1,
    finishColorGreen: 0.4,
    finishColorBlue: 0.1,
    finishColorAlpha: 0,
    blendFuncSource: 770,
    blendFuncDestination: 1,
  }),

  // The king's beams and flashes are those of the lightning chain.
  clip(CATCH_ALL_5009.beam.clip, { seconds: 1, pictures: series('weapons/link', 8) }),
  prefab(CATCH_ALL_5009.beam.prefab, node('beam', sprite('weapons/link_1'))),
  clip(CATCH_ALL_5009.flash.clip, { seconds: 0.8, pictures: series('weapons/strike', 8) }),
  prefab(CATCH_ALL_5009.flash.prefab, node('flash', [node(CATCH_ALL_5009.flash.node, sprite('weapons/strike_1'))])),

  skeleton(CRITICAL_5009.skeleton, critical),
  ...digits(CRITICAL_5009.gold, numerals(goldAmounts(56))),
  ...digits(CRITICAL_5009.silver, numerals(silverAmounts(56))),
  own(PROFIT_LOGO_5009, [
    88,
    88,
    (pen, { w, h }) =>
      caption(pen, '加成', w / 2, h / 2, { size: 38, ...CAPTIONS.white, outline: '#c4202c', maxWidth: w - 6 }),
  ]),

  ...pictures('kings', { purse: [200, 200, flareRing('#ffe98a')] }),
  clip(WALLET_CLIP_5009, {
    seconds: 0.8,
    once: true,
    pictures: ['kings/purse'],
    moves: { scale: { 0: 0.3, 0.2: 1.1, 0.8: 0.8 }, rotation: { 0: 0, 0.8: 60 }, opacity: { 0: 0, 0.1: 255, 0.8: 0 } },
  }),
  particleFile(WALLET_SPRAY_5009, SPARK, {
    emitterType: 0,
    maxParticles: 60,
    duration: 0.4,
    emissionRate: 150,
    particleLifespan: 0.6,
    particleLifespanVariance: 0.25,
    angle: 90,
    angleVariance: 50,
    speed: 260,
    speedVariance: 110,
    gravityx: 0,
    gravityy: -420,
    startParticleSize: 26,
    startParticleSizeVariance: 12,
    finishParticleSize: 4,
    startColorGreen: 0.85,
    startColorBlue: 0.4,
    finishColorAlpha: 0,
    blendFuncSource: 770,
    blendFuncDestination: 1,
  }),
  skeleton(FROZEN_ART[5009]!.skeleton!, snow),
];
