/*
 * Checks the lookup by species across the merged catalogues: which row wins, how picture paths are
 * numbered, and what an unknown key gives.
 */
import { expect, test } from 'vitest';
import { fishDefinition } from './fishing';

const picture = (path: string) => `fishing/original/resources/game/${path}.png`;

test.each([
  { species: 'haima_boss', found: { name: '海马Boss', rewardMax: 250 } },
  { species: 'jinqiangyu', found: { name: '金枪鱼' } },
  { species: 'baozhay', found: { frames: [picture('atlas/zhadan')] } },
  {
    species: 'dianman',
    found: {
      frames: [1, 3, 5, 7, 9]
        .map((n) => picture(`images/fish6/yinlongyumove_0${n}`))
        .concat(picture('images/fish6/yinlongyumove_11')),
    },
  },
])('$species comes from the first catalogue that has it', ({ species, found }) => {
  // Only the listed fields are compared, but `frames` must agree in full, in length and order.
  expect(fishDefinition({ species })).toMatchObject(found);
});

test('a species of another family has no row', () => {
  expect(fishDefinition({ species: 'dragon7001_0' })).toBeUndefined();
});
