/*
 * Builds the rows of one art batch for what players see around their cannons: a shot counter, a
 * fading tip, a player's name with bet and cash, and the round base in the sea floor. Plates are
 * drawn under a path first, and the prefab's image nodes then refer to that same path. The tip
 * also has a clip, which reaches its picture by the node name "Text". Path, size and node name
 * must therefore agree between the rows that share them.
 */
import { curve } from '../../../../v2/src/packages/write';
import { MIRROR7011_SPRITES } from '../../../../v2/src/mirror7011/art';
import { plate } from '../../../hosted/art/boards';
import { clip, prefab, skin, type Row, type Size } from '../../../hosted/bundle/rows';
import { motions, node } from '../../../hosted/bundle/tree';
import { surface } from '../../../hosted/models/surfaces';
import { coat, STRIPS } from '../../build/coat';
import { model } from '../../build/model';
import { turned } from '../../build/solids';
import { linear } from '../../../kit';
import { STYLE } from '../../look';
import { PLAIN } from '../../models/fish';
import { amount, drawn, faded, image, line, sized } from '../../ui/parts';
import type { ClientArt } from './client-art';

/**
 * Exported because the bullet tables number this prefab by the same path.
 */
export const BULLET_COUNT = 'battle/2d/prefab/BulletCount';
/**
 * The clip lies under this path and the prefab plays it from there. The tip climbs 16 in the first
 * 0.2 seconds and 28 more until 1.6, and fades from 1.2 on.
 */
const BULLET_TIP = 'battle/2d/prefab/BulletTip';
const COUNT_PLATE = 'battle/2d/shots/count';
/**
 * Used for the drawing, the node and the image alike. The count's box of 96 by 36 is smaller, so
 * digits stay inside the rim.
 */
const PLATE: Size = [110, 42];
const TIP_PLATE = 'battle/2d/shots/tip';
const TIP: Size = [300, 36];

const PLAYER_INFO = 'battle/2d/prefab/PlayerInfo';
const CASH: Size = [220, 36];
const BET: Size = [112, 30];
const { creditCoin, betBoard } = MIRROR7011_SPRITES;

/**
 * The skin's coat, its surface and the model all build on this path, so it must change in one
 * place.
 */
const BASE = 'battle/3d/prefab/Gun/FortBase';

/** A round plate in the sea floor, wider than the cannon on it. */
const base: readonly Row[] = [
  skin(`${BASE}/skin`, coat({ main: '#3a3f78', trim: '#e8b850', glass: '#5ff4e4' })),
  surface(`${BASE}/skin`, PLAIN, 'solid'),
  model({
    path: BASE,
    skin: `${BASE}/skin`,
    bones: { Plate: {} },
    // Three rings turned around the upright axis, from the outer rim to the middle. Neighbours
    // overlap by one unit, 80 to 81 and 70 to 71, and share 28 sides, so no gap opens between
    // them.
    limbs: () => [
      {
        piece: turned({
          profile: [
            [-8, 86],
            [-3, 86],
            [-1, 80],
          ],
          axis: 'up',
          patch: STRIPS.trim,
          sides: 28,
        }),
      },
      {
        piece: turned({
          profile: [
            [-1.5, 81],
            [-1, 70],
          ],
          axis: 'up',
          patch: STRIPS.glass,
          sides: 28,
        }),
      },
      {
        piece: turned({
          profile: [
            [-1, 71],
            [0, 0.1],
          ],
          axis: 'up',
          patch: STRIPS.main,
          sides: 28,
        }),
      },
    ],
  }),
];

/** What cannons tell their players. */
export const shots: ClientArt = {
  batch2: [
    drawn(COUNT_PLATE, PLATE, plate(STYLE)),
    prefab(
      BULLET_COUNT,
      node('BulletCount', { size: PLATE }, [
        image('Board', COUNT_PLATE, PLATE, {}, [
          node('Count', { size: [96, 36] }, amount({ font: 'Symbol_200_Bullet_Board_FNT', size: 34 })),
        ]),
      ]),
    ),
    // Dark in the middle, so that its letters are read over any fish.
    drawn(TIP_PLATE, TIP, (pen, { w, h }) => {
      // The ends have the same colour as the middle with no opacity, so only the opacity changes.
      // On 300 units the full strength lasts from 60 to 240.
      pen.fillStyle = linear(pen, 0, 0, w, 0, ['#0b053000', [0.2, '#0b0530b0'], [0.8, '#0b0530b0'], '#0b053000']);
      pen.fillRect(0, 0, w, h);
    }),
    ...base,
    prefab(
      PLAYER_INFO,
      node('PlayerInfo', { size: [300, 100] }, [
        node('Name', { at: [0, 58], size: [200, 28] }, line('', 20)),
        image('BetBoard', betBoard.path, BET, { at: [0, 30] }, [
          node('Bet', { size: [100, 28] }, amount({ font: 'Battle_UI_BetBoard01_FNT', size: 21 })),
        ]),
        image('CashBoard', creditCoin.path, CASH, { at: [0, -6] }, [
          node('Cash', { at: [12, 0], size: [170, 30] }, amount({ font: 'Battle_UI_BetBoard01_FNT', size: 22 })),
        ]),
      ]),
    ),
    clip(`${BULLET_TIP}/BulletTip`, {
      duration: 1.6,
      curves: {
        Text: [
          curve('position.y', { 0: 0, 0.2: 16, 1.6: 44 }, 'smooth'),
          ...sized({ 0: 0.5, 0.2: 1 }),
          ...faded({ 0: 0, 0.15: 255, 1.2: 255, 1.6: 0 }),
        ],
      },
    }),
    prefab(
      BULLET_TIP,
      node('BulletTip', { size: TIP }, motions(`${BULLET_TIP}/BulletTip`), [
        image('Text', TIP_PLATE, TIP, { opacity: 255 }),
      ]),
    ),
  ],
};
