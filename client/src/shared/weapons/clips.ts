/*
 * Builds the weapon dialog's clips, each a single track that moves one property, and takes over
 * the hall's halo.
 */
import { namedClip, type NamedClip } from '../build/nodes';
import { CLIPS as HALL_CLIPS } from '../hall/clips';
import type { OriginalNodeTrack } from '../records/look';

/**
 * Spreads the values evenly, so it needs at least two: four over 0.3 seconds fall at 0, 0.1, 0.2
 * and 0.3.
 */
const clip = (name: string, duration: number, wrap: number, property: string, values: readonly number[]): NamedClip => {
  const keys = values.map((value, index) => ({ frame: (duration * index) / (values.length - 1), value }));
  const track: OriginalNodeTrack = { target: '', property, keys };
  return namedClip(`weapons/${name}`, { speed: 1, duration, wrap, tracks: [track] });
};

export const CLIPS = {
  halo: HALL_CLIPS.halo,
  panelIn: clip('panel-in', 0.25, 1, 'opacity', [0, 255]),
  chosen: clip('chosen', 1.2, 2, 'opacity', [255, 150, 255]),
  fishSwim: clip('fish-swim', 2, 2, 'rotation', [-4, 4, -4]),
  priceShake: clip('price-shake', 0.3, 1, 'rotation', [0, 5, -5, 0]),
};
