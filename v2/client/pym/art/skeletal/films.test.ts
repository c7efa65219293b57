/*
 * Two figures start out live, and after a run of ticks only the one without a nested figure has
 * changed over to film.
 */
import { expect, test } from 'vitest';
import { StagePack } from '../../specials/testing/StagePack';
import { tickDragon7001 } from '../active-pack';
import { dragonFigure } from '../figure';

test('a figure plays live until its film is there, and always where another figure hangs in it', () => {
  const clips = { swim: 500 };
  new StagePack(7003, { figures: { Rigs: { Plain: { clips }, Holder: { clips, slots: { hand: 'Plain' } } } } });
  const figures = ['Plain', 'Holder'].map((name) => dragonFigure('Rigs', name, 'swim'));
  const live = () => figures.map(({ node }) => node.children.length === 1);
  expect(live()).toEqual([true, true]);
  // A clip of 500 ms needs ceil(0.5 * 60) + 1 = 31 pictures.
  for (let frame = 0; frame < 60; frame++) tickDragon7001(0.1);
  expect(live()).toEqual([false, true]);
});
