/*
 * Gives game 38003 its style, moods and weapons, and is checked against just these parts of
 * `GameLook` and its id. Rank and place part ways here: the fourth weapon has rank 4, yet its
 * pictures are numbered 4 and take the fourth entry of sizes, with a barrel of 100 by 124. Both
 * moods are needed, as the loading screen takes the second.
 */
import type { Style } from '../art/style';
import { SKINS } from '../../kit';
import type { GameLook } from '../game/look';

/**
 * For the coral city alone; the dragon's lair has its own corals.
 */
const GLOWING = ['#ff5ab0', '#b06aff', '#4affd8', '#ffd25a'] as const;

/**
 * `treasureArt` paints its board in the `deep` skin of a style, here the darker of the two
 * violets.
 */
const MAZE: Style = {
  panel: { top: '#8a6af5', bottom: '#2c1470', frame: '#ffe08a' },
  deep: { top: '#2a1a66', bottom: '#0b0528', frame: '#c8a24a' },
  on: SKINS.gold,
  light: '#b8a0ff',
};

/** 38003: a city that corals have built, full of lights, where a golden dragon lives. */
export const PELKO_LOOK = {
  sourceId: 38003,
  style: MAZE,
  moods: [
    {
      seed: 'coral city',
      water: ['#58c8f0', '#3a4fc0', '#1a1260'],
      light: '#e0d8ff',
      sand: '#c8a8d8',
      corals: GLOWING,
      landmark: 'temple',
      shoals: ['霓虹鱼', '小黄鱼'],
    },
    {
      seed: 'lair of the dragon',
      water: ['#f08a4a', '#8a1f4a', '#240632'],
      light: '#ffcf6a',
      sand: '#b8804a',
      corals: ['#ffb52a', '#ff5a3a', '#ffe07a', '#c85aff'],
      landmark: 'palace',
      rays: 0.6,
    },
  ],
  weapons: [
    { look: { rank: 0, metal: '#4a5fc8', trim: '#e8c86a', light: '#a0d8ff' }, shot: { colour: '#6ad0ff' } },
    { look: { rank: 1, metal: '#1f9a8a', trim: '#ffd25a', light: '#8affe0' }, shot: { colour: '#4affc8' } },
    {
      look: { rank: 2, metal: '#7a3fd0', trim: '#ffd25a', light: '#d8a8ff', barrels: 2 },
      shot: { colour: '#c87aff', kind: 'ball' },
    },
    {
      look: { rank: 4, metal: '#d0388a', trim: '#ffd98a', light: '#ffb0d8', barrels: 2 },
      shot: { colour: '#ff6ab8', kind: 'shell' },
    },
    {
      look: { rank: 5, metal: '#e8a82c', trim: '#7a1fb8', light: '#fff0a8', barrels: 3 },
      shot: { colour: '#ffd23a', kind: 'rocket' },
    },
  ],
} as const satisfies Pick<GameLook, 'style' | 'moods' | 'weapons'> & { readonly sourceId: 38003 };
