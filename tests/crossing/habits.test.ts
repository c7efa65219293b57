/*
 * Runs keepsFire for eight rooms without a browser page, against an authority with other habits.
 */
import { test, vi } from 'vitest';
import { keepsFire, type Play } from './keeps-fire';
import { screen } from './screen';
import { useVirtualPage } from './virtual-page';

// Vitest hoists this above the imports, so the engine's modules get the fake screen; the other
// exports of the stage stay real.
vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

// The games of a row are won one after another at the same table, in the order listed.
test.each<Play>([
  {
    sourceId: 38001,
    games: [
      ['freespin', 27],
      ['laser', 28],
    ],
  },
  { sourceId: 38002, games: [['redenvelope', 18]] },
  { sourceId: 38003, games: [['lightning', 22]] },
  { sourceId: 5004, games: [['freeze', 26]] },
  {
    sourceId: 5009,
    games: [
      ['free-shots', 106],
      ['beam', 51],
    ],
  },
  { sourceId: 21008, games: [['gauss', 203]] },
  {
    sourceId: 7011,
    games: [
      ['gold', 101],
      ['free-shots', 200],
    ],
  },
  {
    sourceId: 7003,
    games: [
      ['weapon', 200],
      ['draw', 103],
    ],
  },
])('who plays $sourceId keeps his fire and his money when the authority has other habits', keepsFire);
