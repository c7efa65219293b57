/*
 * Holds two sets of fish colours, each giving every field of `FishColours`, the optional fin edge
 * included.
 */
import type { FishColours } from './fish-look';

/** Colours that several large fish share. */
export const STEEL: FishColours = {
  back: '#2d4f72',
  flank: '#6f9dc0',
  belly: '#ffffff',
  fin: '#4e7ba0',
  finEdge: '#7fa9c9',
  line: '#0d1f33',
};

export const GOLD: FishColours = {
  back: '#c26a00',
  flank: '#ffc22e',
  belly: '#fff7c2',
  fin: '#f59b0c',
  finEdge: '#ffee9a',
  line: '#5a2500',
};
