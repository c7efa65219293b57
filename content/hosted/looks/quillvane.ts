/*
 * Holds the choices that give game 14003 its colours, scenery, cannons, songs and rooms, as data
 * without any logic. The loading screen takes the second mood, so whatever stands there, now the
 * green lagoon with its wreck, is also what players see first. Weapons go from weakest to
 * strongest, and their place gives the number of their pictures: the sixth, of rank 5, becomes
 * `pic_fort6_1`. `close`, `hues` and `sets`, which other looks fill in, are left out here, as the
 * type allows.
 */
import { LAGOON } from '../art/style';
import type { GameLook } from '../game/look';
import { LAGOON_SONG, WAVE_SONG } from '../game/music';

/**
 * Corals of the noon reef alone; the other three moods list their own, so a change here doesn't
 * reach the loading screen.
 */
const WARM = ['#ff5a6e', '#ff9a2a', '#ffd24a', '#d05aff', '#ff6ac0'] as const;

/** 14003: a reef through the day, in teal and gold. */
export const QUILLVANE_LOOK: GameLook = {
  sourceId: 14003,
  main: 'QuillvaneGameMain',
  style: LAGOON,
  moods: [
    {
      seed: 'noon at the reef',
      water: ['#3fd4f4', '#0f86cc', '#053f86'],
      light: '#e4fdff',
      sand: '#ecd79c',
      corals: WARM,
      shoals: ['蝴蝶鱼', '蓝倒吊'],
    },
    {
      seed: 'green lagoon',
      water: ['#6ae8cc', '#149a9c', '#06465c'],
      light: '#f0ffd8',
      sand: '#dccf9a',
      corals: ['#ff7a5a', '#ffb52a', '#f05ab0', '#8f6aff'],
      landmark: 'wreck',
      shoals: ['小黄鱼'],
    },
    {
      seed: 'evening',
      water: ['#ffb27a', '#b0568e', '#3a1e62'],
      light: '#ffe8b0',
      sand: '#d89f80',
      corals: ['#ff5a7a', '#ffa03a', '#c86aff', '#ff7ac8'],
      landmark: 'temple',
      shoals: ['神仙鱼'],
    },
    {
      seed: 'night light',
      water: ['#4a78e8', '#23409e', '#0b1548'],
      light: '#a8f0ff',
      sand: '#90a4d8',
      corals: ['#3affd8', '#7a8aff', '#ff6ae0', '#5ad0ff'],
      landmark: 'palace',
      rays: 0.7,
      shoals: ['霓虹鱼', '霓虹鱼'],
    },
  ],
  weapons: [
    { look: { rank: 0, metal: '#a06a3a', trim: '#e8b45a', light: '#ffd98a' }, shot: { colour: '#ffc84a' } },
    { look: { rank: 1, metal: '#7f95ab', trim: '#f0b43c', light: '#8fe8ff' }, shot: { colour: '#6ad8ff' } },
    {
      look: { rank: 2, metal: '#2f9a7a', trim: '#ffd25a', light: '#9fffc8' },
      shot: { colour: '#6aff9a', kind: 'ball' },
    },
    {
      look: { rank: 3, metal: '#c9303a', trim: '#ffc94a', light: '#ffb07a', barrels: 2 },
      shot: { colour: '#ff7a4a', kind: 'shell' },
    },
    {
      look: { rank: 4, metal: '#7a3fd0', trim: '#ffd25a', light: '#f0a8ff', barrels: 2 },
      shot: { colour: '#d07aff', kind: 'ice' },
    },
    {
      look: { rank: 5, metal: '#f0b02c', trim: '#3a7ae8', light: '#a8f4ff', barrels: 3 },
      shot: { colour: '#ffe04a', kind: 'rocket' },
    },
  ],
  seaSong: LAGOON_SONG,
  waveSong: WAVE_SONG,
  tiers: [
    ['Room_01', '初级场', 'Fish_3', 1.9],
    ['Room_02', '中级场', 'Fish_14', 1.25],
    ['Room_03', '高级场', 'Fish_22', 0.95],
    ['Room_04', '大师场', 'Fish_26', 0.52],
  ],
  stakes: 'AnteLabel',
};
