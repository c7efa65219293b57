/*
 * Draws the pictures of a treasure chest, describes the clips that move it and builds the node
 * tree they move. Clips find their nodes by path, such as `OPEN/COIN_0`, so a name in the tree and
 * its key in a clip have to change together. While idle the closed chest shakes briefly near the
 * end of each loop; as it opens, the closed and the open chest swap places just after 0.3 and fade
 * back into each other towards the end. The root and `BAR_SHOW` start inactive, and no clip here
 * switches them on.
 */
import { inset, panel } from '../../kit';
import type { GameLook } from './look';
import { curve } from '../../../v2/src/packages/write';
import { sunburst } from '../art/big-win';
import { chestClosed, chestOpen, looseCoin } from '../art/treasure';
import { grown } from '../bundle/curves';
import { clip, frame, pictures, type Row } from '../bundle/rows';
import { animation, node, sprite, type Branch } from '../bundle/tree';

const CHEST = 'animation/treasure';
/**
 * Both the curves and the nodes count up to this, so that each `COIN_` node has its curves.
 */
const COINS = 6;
/**
 * The length of the opening and the time of its last keys; it has to stay above 1.8, the latest
 * key before them.
 */
const OPENS = 2;

/** The lucky treasure. */
export const treasureArt = ({ style }: GameLook): Row[] => [
  frame(
    'texture/treasure/board',
    [90, 44, (pen, box) => panel(pen, inset(box, 1), { skin: style.deep, radius: 20, rim: 4, clear: 0.25 })],
    [22, 21, 22, 21],
  ),
  ...pictures('texture/treasure', {
    chest: [126, 109, chestClosed],
    open: [150, 130, chestOpen],
    coin: [40, 40, looseCoin],
    rays: [330, 330, sunburst('#fff0a8', '#ffb02a')],
    shine: [230, 70, sunburst('#fffbe0', '#ffd24a')],
  }),
  clip(`${CHEST}/treasureIdle`, {
    duration: 3,
    loop: true,
    curves: { CHEST: [curve('angle', { 0: 0, 2.3: 0, 2.42: 6, 2.56: -6, 2.7: 4, 2.84: 0, 3: 0 }, 'smooth')] },
  }),
  clip(`${CHEST}/treasureAni`, {
    duration: OPENS,
    curves: {
      CHEST: [curve('opacity', { 0: 255, 0.3: 255, 0.31: 0, 1.8: 0, [OPENS]: 255 }), ...grown({ 0: 1, 0.28: 1.2 })],
      OPEN: [curve('opacity', { 0: 0, 0.3: 0, 0.31: 255, 1.7: 255, [OPENS]: 0 })],
      'OPEN/RAYS': [curve('angle', { 0: 0, [OPENS]: -150 }), ...grown({ 0: 0.2, 0.3: 0.2, 0.7: 1.1, [OPENS]: 1 })],
      'OPEN/CHEST_OPEN': grown({ 0: 1, 0.3: 0.8, 0.5: 1.25, 0.7: 1 }),
      BAR_SHOW: [curve('opacity', { 0: 0, 0.1: 255, 0.5: 0 })],
      ...Object.fromEntries(
        Array.from({ length: COINS }, (_, i) => {
          // Coins spread evenly around the middle and start one after another: coin 0 flies to x
          // -115 from 0.32, coin 5 to 115 from 0.57. The last is gone at 1.57, before `OPEN`
          // begins to fade at 1.7. Outer coins rise less, to 104 instead of about 141 for the two
          // in the middle.
          const [x, late] = [(i - (COINS - 1) / 2) * 46, 0.32 + i * 0.05];
          return [
            `OPEN/COIN_${i}`,
            [
              curve('position.x', { 0: 0, [late]: 0, [late + 1]: x }),
              curve(
                'position.y',
                { 0: 0, [late]: 10, [late + 0.42]: 150 - Math.abs(x) * 0.4, [late + 1]: -40 },
                'smooth',
              ),
              curve('opacity', { 0: 0, [late]: 0, [late + 0.05]: 255, [late + 0.85]: 255, [late + 1]: 0 }),
            ],
          ];
        }),
      ),
    },
  }),
];

type Spot = readonly [x: number, y: number];

interface Places {
  /** The board on which the game draws the bar. */
  readonly board: Spot;
  readonly size: Spot;
  /**
   * The open chest is placed 6 higher than this.
   */
  readonly chest: Spot;
  /** The clip of its opening. */
  readonly opens: string;
}

/**
 * `opens` is a name within the folder `CHEST`; another one needs a clip of that path in the
 * bundle.
 */
const PLACES: Places = { board: [52, -24], size: [206, 44], chest: [-88, 4], opens: 'treasureAni' };

/** The chest with its board. */
export const treasure = (name: string, { board, size, chest, opens }: Places = PLACES): Branch =>
  node(name, { active: false }, animation(`${CHEST}/treasureIdle`, `${CHEST}/${opens}`), [
    node('BAR', [node('BAR_BG', { at: board, size }, sprite('texture/treasure/board', { fill: 'sliced' }))]),
    node('BAR_SHOW', { at: board, active: false, opacity: 0 }, sprite('texture/treasure/shine', { glow: true })),
    node('CHEST', { at: chest }, sprite('texture/treasure/chest')),
    node('OPEN', { at: [chest[0], chest[1] + 6], opacity: 0 }, [
      node('RAYS', sprite('texture/treasure/rays', { glow: true })),
      node('CHEST_OPEN', sprite('texture/treasure/open')),
      ...Array.from({ length: COINS }, (_, i) => node(`COIN_${i}`, { opacity: 0 }, sprite('texture/treasure/coin'))),
    ]),
  ]);
