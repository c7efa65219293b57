/*
 * Holds the looks of the scenes as plain data, in three lists. Each entry has a seed, the colours
 * of water, light, sand and corals, and the name of a landmark; a few also set `rays`. The
 * landmark names match the keys of `LANDMARKS`. No seed occurs twice, even across the lists, and
 * the three water colours run from light to dark.
 */
import type { SceneLook } from './scene';

/**
 * Palettes shared by several scenes, so a change here recolours the corals of each scene that
 * names it. They differ in length.
 */
const REEF = ['#ff5a6e', '#ff9a2a', '#ffd24a', '#d05aff', '#ff6ac0'] as const;
const COLD = ['#5ad8ff', '#8f7aff', '#e0f4ff', '#4a8fff'] as const;
const LUCKY = ['#ff4a3a', '#ffb52a', '#ffe07a', '#ff7a4a'] as const;

/** The rooms' backgrounds, in the order in which tides change them. */
export const SCENES_7001: readonly SceneLook[] = [
  {
    seed: 'reef',
    water: ['#2fc0f0', '#0c78c8', '#053a86'],
    light: '#d8fbff',
    sand: '#e8cf92',
    corals: REEF,
    landmark: 'temple',
  },
  {
    seed: 'wreck',
    water: ['#1fa0b8', '#0a6a86', '#043a58'],
    light: '#c8ffe8',
    sand: '#c8b98a',
    corals: REEF,
    landmark: 'wreck',
  },
  {
    seed: 'palace',
    water: ['#4a8af0', '#2a4ac0', '#141c70'],
    light: '#ffe6a0',
    sand: '#b8a8d8',
    corals: ['#ff5ab0', '#ffb52a', '#7af0ff'],
    landmark: 'palace',
  },
  {
    seed: 'vents',
    water: ['#3a2a78', '#241556', '#0c0630'],
    light: '#ff8a3a',
    sand: '#6a4a5a',
    corals: ['#ff5a3a', '#a04aff', '#ff9a4a'],
    landmark: 'vents',
    rays: 0.2,
  },
  {
    seed: 'sunset',
    water: ['#ff9a6a', '#b04a8a', '#381a5e'],
    light: '#ffe0a0',
    sand: '#d89a7a',
    corals: REEF,
    landmark: 'temple',
  },
];

/**
 * All three share one palette, and two of them the palace, so those differ by seed, water, light,
 * sand and rays.
 */
export const SCENES_7003: readonly SceneLook[] = [
  {
    seed: 'fortune',
    water: ['#3ac8e0', '#1278b8', '#08366e'],
    light: '#fff0b0',
    sand: '#f0c87a',
    corals: LUCKY,
    landmark: 'palace',
  },
  {
    seed: 'immortals',
    water: ['#5ad8b0', '#1a8a8a', '#083e58'],
    light: '#e8ffd0',
    sand: '#d8c890',
    corals: LUCKY,
    landmark: 'temple',
  },
  {
    seed: 'lanterns',
    water: ['#b04a6a', '#6a1f5a', '#240a38'],
    light: '#ffc85a',
    sand: '#b0705a',
    corals: LUCKY,
    landmark: 'palace',
    rays: 0.6,
  },
];

/**
 * The first three show the same ice in different tones. `rays` may exceed 1, as in `aurora`.
 */
export const SCENES_7004: readonly SceneLook[] = [
  {
    seed: 'floe',
    water: ['#a8f0ff', '#3a9ae0', '#0c3a86'],
    light: '#ffffff',
    sand: '#d8eaf8',
    corals: COLD,
    landmark: 'ice',
  },
  {
    seed: 'grotto',
    water: ['#5a8af8', '#2a4ab8', '#0e1860'],
    light: '#a8f4ff',
    sand: '#a8c0e8',
    corals: COLD,
    landmark: 'ice',
  },
  {
    seed: 'aurora',
    water: ['#3ad8b0', '#2a5aa8', '#141450'],
    light: '#b0ffd8',
    sand: '#90a8d0',
    corals: COLD,
    landmark: 'ice',
    rays: 1.2,
  },
  {
    seed: 'abyss',
    water: ['#2a3a8a', '#161e5a', '#060a2a'],
    light: '#7a9aff',
    sand: '#4a5a8a',
    corals: COLD,
    landmark: 'vents',
    rays: 0.3,
  },
  {
    seed: 'throne',
    water: ['#c08af8', '#5a3ab8', '#1a1058'],
    light: '#ffe0ff',
    sand: '#b8a8e8',
    corals: COLD,
    landmark: 'palace',
  },
];
