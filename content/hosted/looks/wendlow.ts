/*
 * Holds the choices that give game 38002 its colours, scenery, cannons, songs and rooms, as data
 * without any logic. It has eight weapons, while `cannons` knows sizes for six, so the last two
 * are drawn as large as the sixth. They share its rank and number of barrels too and differ from
 * it only in their colours, but still get pictures of their own, such as `pic_fort8_1`. The second
 * mood, the lantern night, also colours the loading screen.
 */
import { EMPIRE } from '../art/style';
import type { GameLook } from '../game/look';
import { COURT_SONG, WAVE_SONG } from '../game/music';

/**
 * The first two moods share these, so a change recolours the corals of the court by day and of the
 * lantern night, and with the latter those of the loading screen.
 */
const LACQUER = ['#ff4a3a', '#ffb52a', '#ffe07a', '#ff7a4a'] as const;

/** 38002: the court of the dragon king, in red lacquer and gold. */
export const WENDLOW_LOOK: GameLook = {
  sourceId: 38002,
  main: 'WDGameMain',
  style: EMPIRE,
  moods: [
    {
      seed: 'court by day',
      water: ['#5ad8e0', '#1a7ab0', '#0a2e66'],
      light: '#fff4c8',
      sand: '#f0c87a',
      corals: LACQUER,
      landmark: 'palace',
      shoals: ['小黄鱼', '霓虹鱼'],
    },
    {
      seed: 'lantern night',
      water: ['#c85a6a', '#6a1f5a', '#200a34'],
      light: '#ffd07a',
      sand: '#b87a5a',
      corals: LACQUER,
      landmark: 'palace',
      rays: 0.6,
      shoals: ['小丑鱼'],
    },
    {
      seed: 'jade garden',
      water: ['#7ae8b8', '#1f8f80', '#083a4e'],
      light: '#f0ffd0',
      sand: '#d8c890',
      corals: ['#ff5a4a', '#ffc83a', '#ff8ab0', '#fff0a0'],
      landmark: 'temple',
      shoals: ['蓝灯鱼'],
    },
    {
      seed: 'gate of the deep',
      water: ['#4a5ac8', '#241f78', '#0a0830'],
      light: '#ff9a5a',
      sand: '#6a4a5a',
      corals: ['#ff5a3a', '#ffb04a', '#d05aff'],
      landmark: 'vents',
      rays: 0.25,
    },
  ],
  weapons: [
    { look: { rank: 0, metal: '#a84a2a', trim: '#e8b45a', light: '#ffd98a' }, shot: { colour: '#ffa03a' } },
    { look: { rank: 1, metal: '#c9303a', trim: '#ffd25a', light: '#ffb0a0' }, shot: { colour: '#ff6a5a' } },
    {
      look: { rank: 2, metal: '#2f8a5a', trim: '#ffd25a', light: '#a0ffc0' },
      shot: { colour: '#5aff9a', kind: 'ball' },
    },
    {
      look: { rank: 3, metal: '#2a62c0', trim: '#ffcf5a', light: '#9fd8ff', barrels: 2 },
      shot: { colour: '#5ab8ff', kind: 'shell' },
    },
    {
      look: { rank: 4, metal: '#7a2fb8', trim: '#ffd25a', light: '#e8a8ff', barrels: 2 },
      shot: { colour: '#c86aff', kind: 'ice' },
    },
    {
      look: { rank: 5, metal: '#e8a82c', trim: '#b01c24', light: '#fff0a8', barrels: 3 },
      shot: { colour: '#ffd23a', kind: 'rocket' },
    },
    {
      look: { rank: 5, metal: '#d8e4f0', trim: '#c9303a', light: '#a8ecff', barrels: 3 },
      shot: { colour: '#9ff0ff', kind: 'rocket' },
    },
    {
      look: { rank: 5, metal: '#3a2a4a', trim: '#ffb52a', light: '#ff7a3a', barrels: 3 },
      shot: { colour: '#ff6a2a', kind: 'rocket' },
    },
  ],
  sets: [19, 20, 21],
  seaSong: COURT_SONG,
  waveSong: WAVE_SONG,
  tiers: [
    ['RoomBtn_01', '初级场', 'Fish_3', 1.9],
    ['RoomBtn_02', '中级场', 'Fish_12', 1.25],
    ['RoomBtn_03', '高级场', 'Fish_17', 0.95],
  ],
  stakes: 'Label',
  close: 'Close_BTN',
};
