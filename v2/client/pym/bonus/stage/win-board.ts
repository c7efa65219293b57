import { SceneNode } from '../../../../../engine/index';
import { requireValue } from '../../../../src/primitives';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonMoney } from '../../art';
import { centred, picture } from './pictures';

const WIDEST = 560;

interface Layout {
  /** The total comes out of a multiplier, and has a board of its own for it. */
  readonly multiplied?: boolean;
  /** Where the number stands; `above` of its pixels lie over it, half of them where none is given. */
  readonly y?: number;
  readonly above?: number;
}

/** The board with the total of a game of 7003, around its node's origin. */
export function winBoard(total: number, { multiplied = false, y = 77, above }: Layout = {}): SceneNode {
  const board = new SceneNode('win-board');
  board.input = 'off';
  board.add(picture(multiplied ? 'Bonus_multiple_Win_Board_02_png' : 'GP_LD_Win_Board_png'));
  board.add(picture('GP_LD_Win_Msg_cn')).y = multiplied ? -75 : 0;
  const amount = dragonMoney(total, 'Bonus_CreditWin_FNT');
  requireValue(amount.width > 0, 'OMBREL_TOTAL_FONT_MISSING');
  board.add(centred(amount, { y, widest: WIDEST, highest: 106, above }));
  return board;
}

/** A board springs up to a little more than its size, and settles. `age` in milliseconds. */
export function popUp(node: SceneNode, age: number): void {
  node.scale(age < 200 ? 0.1 + age / 200 : Math.max(1, 1.1 - (age - 200) / 2000)).alpha = Math.min(1, age / 200);
}

/** The whole game swells once more and vanishes into the middle of the screen. */
export function shrinkAway(content: SceneNode, age: number): void {
  const size = age < 200 ? 1 + age / 2000 : 1.1 - (0.85 * Math.min(200, age - 200)) / 200;
  content.scale(SOURCE_SCALE * size).at(640 * (1 - size), 360 * (1 - size));
  content.alpha = age < 200 ? 1 : Math.max(0, 1 - (age - 200) / 200);
}
