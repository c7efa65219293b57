/*
 * Adds a board from the game's art to the HUD, hidden and without input, and hands back a function
 * that shows words on it for a moment.
 */
import { frames, Label } from '../../../../../engine/index';
import { NOTICE_5009 } from '../../../../src/mirror-marl/art/seats';
import type { MarlSea } from '../MarlSea';
import { WORLD_CENTRE } from '../sea/WorldView';

const SCALE = 2 / 3;
const LASTS_MS = 1500;
const TEXT = { size: 28, color: '#fff5c6', width: 900, height: 40, align: 'center', valign: 'middle' } as const;

/** Game 5009 tells its player things on a board of its own. */
export async function prepareNotice({ art, layers }: MarlSea): Promise<(words: string) => void> {
  const board = await art.battleSubtree(NOTICE_5009);
  layers.hud.add(board).at(WORLD_CENTRE.x, WORLD_CENTRE.y).scale(SCALE);
  board.visible = false;
  board.input = 'off';
  const label = board.add(new Label('', TEXT)).at(-TEXT.width / 2, -19);
  return (words) => {
    label.text = words;
    board.visible = true;
    // Drops the hiding still due for earlier words; without this, words told 1000 ms after others
    // would vanish after 500 ms.
    frames.clear(board);
    frames.after(board, LASTS_MS, () => (board.visible = false));
  };
}
