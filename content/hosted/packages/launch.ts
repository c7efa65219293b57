import type { BundlePlan } from '../bundle/bundle';
import { scene } from '../bundle/rows';
import { node, part } from '../bundle/tree';

/** Opens first; the page around the game takes over from its scene. */
export const launch: BundlePlan = {
  name: 'main',
  folder: 'assets/main',
  rows: [scene('scene/Launch', node('Canvas', { at: [960, 540], size: [1920, 1080] }, part('AppEntry')))],
};
