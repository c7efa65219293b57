/*
 * Checks in a real window how a press ends when the window loses focus.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../engine/index';
import { bubble } from '../../../engine/node/events';
import { letterStage } from '../../../engine/testing/pictures';
import { Finger } from './Finger';

test('a finger that loses the window ends its press, but hasn’t been lifted', async () => {
  const stage = await letterStage();
  const page = stage.root.add(new SceneNode('page'));
  const ends: boolean[] = [];
  const pointOf = ({ x, y }: { x: number; y: number }) => ({ x, y });
  const finger = new Finger(page, { pointOf, begin: () => true, stop: (isLifted) => void ends.push(isLifted) });
  const touch = (type: 'down' | 'up') => bubble(page, type, { x: 5, y: 5, pointerId: 1 });
  touch('down');
  window.dispatchEvent(new Event('blur'));
  touch('up');
  touch('down');
  touch('up');
  // The blur gives false. The first release then finds no press and adds nothing; true comes from
  // the second press, which was really lifted.
  expect(ends).toEqual([false, true]);
  finger.dispose();
  stage.destroy();
});
