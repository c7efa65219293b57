/*
 * Lays the three sector buttons out as the view does and compares them, point by point, with
 * `rouletteChoiceAt`.
 */
import { expect, test } from 'vitest';
import { ActionButton } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import { rouletteChoiceAt } from '../../../../src/pym/bonus/roulette-wheel';
import { limitToSector, rouletteSectorBounds } from './sector-touch';

test('every point of the upper rim belongs to one button', () => {
  const wheel = new SceneNode();
  const buttons = [0, 1, 2].map((choice) => {
    const { x, y, width, height } = rouletteSectorBounds(choice);
    const button = new ActionButton(wheel, `${choice}`, x, y, width, () => {}, false, height);
    limitToSector(button, choice, wheel, () => {});
    return button.node;
  });
  const wrong: unknown[] = [];
  for (let x = 230; x <= 730; x += 7) {
    for (let y = 240; y <= 440; y += 7) {
      const takers = buttons.flatMap((node, choice) => {
        // The hit area takes points relative to the button's corner and knows nothing of the box,
        // so the box is tested first.
        const inBox = x >= node.x && y >= node.y && x <= node.x + node.width && y <= node.y + node.height;
        return inBox && (node.hitArea as (x: number, y: number) => boolean)(x - node.x, y - node.y) ? [choice] : [];
      });
      const choice = rouletteChoiceAt(x, y);
      // Joining the takers catches gaps and overlaps alike: two buttons at one point give '0,1',
      // which equals no single choice.
      if (takers.join() !== (choice === undefined ? '' : `${choice}`)) wrong.push({ x, y, choice, takers });
    }
  }
  expect(wrong).toEqual([]);
});
