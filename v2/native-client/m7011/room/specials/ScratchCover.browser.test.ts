/*
 * Rubs a red paper with a blue print by touch events and reads colours from the drawn stage, to
 * see that the green prize shows along the stroke and not elsewhere. Then it rubs the whole card
 * and expects one report of completion.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { bubble } from '../../../../../engine/node/events';
import { colorAt, letterStage } from '../../../../../engine/testing/pictures';
import { ScratchCover } from './ScratchCover';

const [PAPER, PRINT, PRIZE] = ['#ff0000', '#0000ff', '#00ff00'];

test('a finger bares the prize where it has rubbed, and there alone', async () => {
  const stage = await letterStage();
  // The card stands at 10 and the box starts at -5, so the cover runs from 5 to 75 on the stage.
  // Both offsets must be right for the colours to match.
  const card = stage.root.add(new SceneNode('card')).at(10, 0);
  const box = { x: -5, y: 0, width: 70, height: 60 };
  card.draw.rect(-5, 0, 70, 60, { fill: PRIZE });
  const paper = card.add(new SceneNode('paper'));
  paper.draw.rect(-5, 0, 70, 60, { fill: PAPER });
  // What is printed on the paper covers the prize too.
  paper.add(new SceneNode('print')).draw.rect(-5, 10, 70, 50, { fill: PRINT });
  let completed = 0;
  const use = { canScratch: () => true, started: () => {}, completed: () => (completed += 1) };
  const cover = new ScratchCover(paper, box, 10, 70, use);
  const touch = paper.child('touch')!;
  const rub = (type: 'down' | 'move' | 'up', x: number, y: number) => bubble(touch, type, { x, y, pointerId: 1 });
  rub('down', 20, 30);
  rub('move', 50, 30);
  rub('move', 30, 30);
  // Beside the card, in one quick stroke.
  rub('move', 30, 95);
  stage.step();
  // The first four points lie on the strokes. The last is 22 above the stroke at y 30, outside the
  // brush radius of 10, and above the print, which starts at y 10.
  const seen = [
    [20, 30],
    [35, 30],
    [50, 30],
    [30, 55],
    [7, 5],
    [72, 57],
    [35, 8],
  ].map(([x, y]) => colorAt(stage, x!, y!));
  expect(seen).toEqual([PRIZE, PRIZE, PRIZE, PRIZE, PAPER, PRINT, PAPER]);
  // Strokes from side to side, 10 apart, clear the card. Moves after completion are ignored, so
  // the callback comes once.
  for (let y = 0; y <= 60; y += 10) for (const x of [5, 74]) rub('move', x, y);
  expect([cover.isCompleted, completed]).toEqual([true, 1]);
  cover.dispose();
  stage.destroy();
});
