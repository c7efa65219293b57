import type { BundlePlan } from '../bundle/bundle';
import { scene } from '../bundle/rows';
import { node, part } from '../bundle/tree';

/** Opens first, and begins with that script. */
export const launchOf = (script: string): BundlePlan => ({
  name: 'main',
  folder: 'assets/main',
  rows: [scene('scene/Launch', node('Canvas', { at: [960, 540], size: [1920, 1080] }, part(script)))],
});

/** The page around the game takes over from this scene. */
export const launch = launchOf('AppEntry');
