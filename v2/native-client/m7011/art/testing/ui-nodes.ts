/*
 * Builds interface art and timelines from bare arguments, without reading a package.
 */
import type { M7011Timeline } from '../../../../src/packages/model';
import { nodeAt, type M7011UiArt } from '../boards/ui-art';

/** A board of plain nodes, by their paths. */
export const boardOf = (...paths: readonly string[]): M7011UiArt => ({
  nodes: ['', ...paths].map((path) => nodeAt({ path, width: 40, height: 20 })),
  sprites: new Map(),
  skeletons: new Map(),
});

/**
 * With no tracks and no events, only its length can have an effect.
 */
export const still = (seconds: number): M7011Timeline => ({ duration: seconds, speed: 1, tracks: [], events: [] });
