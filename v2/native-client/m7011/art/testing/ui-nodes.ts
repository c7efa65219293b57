import type { M7011Timeline } from '../../../../src/packages/model';
import type { M7011UiArt, M7011UiNode } from '../boards/ui-art';

const PLAIN: Omit<M7011UiNode, 'path' | 'parent'> = {
  x: 0,
  y: 0,
  sx: 1,
  sy: 1,
  rotation: 0,
  width: 40,
  height: 20,
  ax: 0.5,
  ay: 0.5,
  isWhole: false,
  visible: true,
  alpha: 1,
  labelSize: 0,
  labelSpacing: 0,
  labelHeight: 0,
  additive: false,
  spriteTint: '#ffffff',
  spriteAlpha: 1,
};

/** A board of plain nodes, by their paths. */
export const boardOf = (...paths: readonly string[]): M7011UiArt => ({
  nodes: ['', ...paths].map((path) => ({ ...PLAIN, path, parent: path.split('/').slice(0, -1).join('/') })),
  sprites: new Map(),
  skeletons: new Map(),
});

export const still = (seconds: number): M7011Timeline => ({ duration: seconds, speed: 1, tracks: [], events: [] });
