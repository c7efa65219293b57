/*
 * Rubs a card of 100 by 60 through made-up touches on the node around it, first as an ordinary
 * card and, after reset(), as one that stops at its threshold. Cells of 20 give 15 in all, so the
 * threshold of 70 percent needs 11.
 */
import { expect, test } from 'vitest';
import { Graphics, Mask, Node, UITransform } from '../../../../hosted/engine';
import { ScratchComponent } from './ScratchComponent';

test('a card is open once enough of it is rubbed, and tells so once', () => {
  const around = new Node();
  const node = new Node();
  around.addChild(node);
  node.addComponent(UITransform).setContentSize(100, 60);
  node.addComponent(Mask);
  node.addComponent(Graphics);
  const card = node.addComponent(ScratchComponent);
  card.onLoad();
  expect([card.gridColumns, card.gridRows]).toEqual([5, 3]);
  let done = 0;
  const shares: number[] = [];
  card.setCompleteCallback(() => done++);
  card.setPercentageUpdateCallback((share) => shares.push(share));
  const touch = (type: string, x = 0, y = 0) => around.emit(type, { point: { x, y }, stop() {} });

  // No finger is down yet, so the move is ignored.
  touch('touch-move', 0, 0);
  expect(shares).toEqual([]);
  touch('touch-start', -200, 0);
  // From outside into the card, and out of it: only what lies within is rubbed.
  touch('touch-move', -200, 0);
  touch('touch-move', -45, 20);
  touch('touch-move', 45, 20);
  // The stroke along the top has opened two rows, 10 of 15 cells or 66.7 percent.
  expect(done).toBe(0);
  touch('touch-move', 45, 0);
  touch('touch-move', -45, 0);
  touch('touch-move', -45, -20);
  touch('touch-move', 45, -20);
  touch('touch-end');
  expect([done, shares.at(-1)]).toEqual([1, 100]);
  card.reset();
  expect([card.scratchedCells, card.hasTriggeredComplete]).toEqual([0, false]);

  // An open card lets go of the finger that has opened it.
  let ends = 0;
  card.stopOnThreshold = true;
  card.setTouchEndCallback(() => ends++);
  touch('touch-start');
  // The stroke down to the second row completes the card, which ends the touch itself and stops
  // listening; the later moves and the touch-end reach nobody.
  for (const y of [20, 0, -20]) for (const x of [-45, 45]) touch('touch-move', x, y);
  touch('touch-end');
  expect([done, ends, card.isScratching]).toEqual([2, 1, false]);
});
