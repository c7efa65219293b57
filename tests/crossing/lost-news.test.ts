/*
 * Runs playsOn for five rooms without a browser page. A row gives the room, the bonus game and the
 * symbolId of the fish that brings it.
 */
import { test, vi } from 'vitest';
import { playsOn } from './lost-news';
import { screen } from './screen';
import { useVirtualPage } from './virtual-page';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

test.each([
  [38001, 'laser', 28],
  [5009, 'wheel', 21],
  [7003, 'draw', 103],
  [7011, 'gold', 101],
  [21008, 'gauss', 203],
])('in %i he plays on and wins again, though he never hears how a %s began or ended', (sourceId, show, symbolId) =>
  playsOn({ sourceId, show, symbolId }),
);
