/*
 * Builds the rows of the bonus1 batch for two small prefabs: a multiplier that strikes above a
 * burst of rays, and a hand that sweeps to and fro. Rigs and pictures are drawn by code, clips
 * move nodes by name, and each prefab asks for both by path. A path or node name must therefore
 * read the same where it is made and where it is used.
 */
import { curve } from '../../../../v2/src/packages/write';
import { trace } from '../../../creatures/curve';
import { volume } from '../../../creatures/volume';
import { sunburst } from '../../../hosted/art/big-win';
import { clip, prefab, skeleton, type Size } from '../../../hosted/bundle/rows';
import { motions, node } from '../../../hosted/bundle/tree';
import { glow } from '../../../kit';
import { keys, spin } from '../../../rig/motion';
import { art, type Rig } from '../../../rig/rig';
import { drawn, faded, image, sized } from '../../ui/parts';
import { factors, figure, FACTOR } from './boards';
import type { ClientArt } from './client-art';

/* What boards of others show while their prizes grow, and the hand that shows how a card is opened. */

const FOLDER = '2d/prefab';
/**
 * The rig keeps time with the multiplier above it: at 30 frames a second Players_Bonus_In lasts 12
 * / 30 = 0.4 seconds, like APPEARS, and Players_Bonus_Hit 36 / 30 = 1.2, like STRIKES. Change them
 * in pairs.
 */
const HIT_MAP = '2d/spine/boards/Players_Hit_Map';

/** Strikes the board once for each multiplier. */
const hitMap = (): Rig => ({
  name: 'players-hit-map',
  frameRate: 30,
  parts: [
    {
      name: 'Rays',
      add: true,
      art: art(-260, -260, 520, 520, (pen) => {
        // The art's box starts at -260, the one given to sunburst at 0. The shift lays one over
        // the other, so the rays spread from the origin.
        pen.translate(-260, -260);
        sunburst('#fff0b0', '#ff7a2a')(pen, { x: 0, y: 0, w: 520, h: 520 });
      }),
    },
    {
      name: 'Flash',
      add: true,
      art: art(-200, -200, 400, 400, (pen) => glow(pen, 0, 0, 200, '#fff6d0', 1)),
    },
  ],
  clips: {
    Players_Bonus_In: {
      frames: 12,
      moves: {
        Rays: keys([0, { scaleX: 0.1, scaleY: 0.1, alpha: 0 }], [1, {}]),
        Flash: keys([0, { alpha: 0 }], [1, { alpha: 0 }]),
      },
    },
    Players_Bonus_Hit: {
      frames: 36,
      moves: {
        Rays: spin(0.25),
        Flash: keys(
          [0, { scaleX: 0.2, scaleY: 0.2, alpha: 0 }],
          [0.15, { scaleX: 1.6, scaleY: 1.6 }],
          [0.6, { scaleX: 2, scaleY: 2, alpha: 0 }],
          [1, { alpha: 0 }],
        ),
      },
    },
    Players_Bonus_Out: {
      frames: 10,
      moves: {
        Rays: keys([0, {}], [1, { scaleX: 1.6, scaleY: 1.6, alpha: 0 }]),
        Flash: keys([0, { alpha: 0 }], [1, { alpha: 0 }]),
      },
    },
  },
});

const GROWTH = `${FOLDER}/PlayersHit`;
/**
 * Both clips belong to the outer Bonus_Hit_FNT. The steady scale of 1.8 sits on the inner one,
 * where STRIKES can't overwrite it: its peak of 1.5 shows as 1.5 × 1.8 = 2.7.
 */
const [APPEARS, STRIKES] = [`${GROWTH}/Players_Pocket_Hit_In`, `${GROWTH}/Players_Wheel_Hit`];

const HAND: Size = [120, 140];
const HINT = `${FOLDER}/ScratchCardHand`;
/**
 * RUBS ends on the keys it began with, so the loop has no jump. The hand is faded out by 1.9
 * seconds, which hides most of its way back from 190 to -190.
 */
const [RUBS, LEAVES] = [`${HINT}/ScratchCard_Hand_Loop`, `${HINT}/ScratchCard_Hand_Out`];

export const replays: ClientArt = {
  bonus1: [
    skeleton(HIT_MAP, hitMap, true),
    clip(APPEARS, { duration: 0.4, curves: { '': faded({ 0: 0, 0.4: 255 }) } }),
    clip(STRIKES, { duration: 1.2, curves: { '': sized({ 0: 0.2, 0.18: 1.5, 0.34: 1, 1.2: 1 }) } }),
    prefab(
      GROWTH,
      node('PlayersHit', { size: [1564, 640] }, [
        node('Hit_Map', figure(HIT_MAP)),
        node('Bonus_Hit_FNT', { opacity: 0 }, motions(APPEARS, STRIKES), [
          node(
            'Bonus_Hit_FNT',
            { scale: 1.8 },
            factors((factor) => `Hit_X${factor}`, FACTOR),
          ),
        ]),
      ]),
    ),
    drawn('ui/scratch/hand', HAND, (pen) => {
      volume(
        pen,
        trace(
          '30,6 42,10 50,50 58,42 68,43 73,52 82,47 91,53 93,62 101,62 106,74 101,106 86,132 50,132 34,108 10,80 12,69 22,67 34,78 22,18',
        ),
        '#fff4e0',
        { gloss: 0.8, lineWidth: 4 },
      );
    }),
    clip(RUBS, {
      duration: 2.4,
      loop: true,
      curves: {
        Hand: [
          curve('position.x', { 0: -190, 0.4: -90, 0.8: 0, 1.2: 90, 1.6: 190, 2.4: -190 }, 'smooth'),
          curve('position.y', { 0: 20, 0.4: 90, 0.8: -20, 1.2: 90, 1.6: 0, 2.4: 20 }, 'smooth'),
          ...faded({ 0: 0, 0.2: 255, 1.6: 255, 1.9: 0, 2.4: 0 }),
        ],
      },
    }),
    clip(LEAVES, { duration: 0.3, curves: { Hand: faded({ 0: 255, 0.3: 0 }) } }),
    prefab(
      HINT,
      node('ScratchCardHand', motions(RUBS, LEAVES), [image('Hand', 'ui/scratch/hand', HAND, { opacity: 0 })]),
    ),
  ],
};
