/*
 * Holds the choices that give game 38001 its colours, scenery, cannons, songs and rooms, as data
 * without any logic. Order carries meaning in two lists. `cannons` numbers its pictures by a
 * weapon's place, so the first one here becomes `pic_fort1_1` and `pic_bullet_1`, and the loading
 * screen takes the second mood, here the kelp wood. A shot of kind `ice` gets a net of frost and
 * every other shot a web, also those that name no kind, so only the fifth cannon throws frost.
 */
import { CORAL } from '../art/style';
import type { GameLook } from '../game/look';
import { CORAL_SONG, WAVE_SONG } from '../game/music';

/**
 * Only the rose garden grows these; the other moods carry corals of their own, so a change here
 * leaves them and the loading screen as they are.
 */
const BLOOM = ['#ff4a8a', '#ff8ac0', '#ffb05a', '#ffe07a', '#b06aff'] as const;

/** 38001: gardens of coral, in rose and gold. */
export const BRANNOCK_LOOK: GameLook = {
  sourceId: 38001,
  main: 'BNGameMain',
  style: CORAL,
  moods: [
    {
      seed: 'rose garden',
      water: ['#7ae8f0', '#3a8fd0', '#3a3a8e'],
      light: '#fff0f8',
      sand: '#f4cfc0',
      corals: BLOOM,
      shoals: ['粉雀鲷', '蝴蝶鱼'],
    },
    {
      seed: 'kelp wood',
      water: ['#b8f08a', '#2a9a7a', '#0a3a4a'],
      light: '#fbffd0',
      sand: '#c8c88a',
      corals: ['#ffd24a', '#ff8a3a', '#8ae85a', '#ff5a7a'],
      shoals: ['小黄鱼'],
    },
    {
      seed: 'amber ruins',
      water: ['#ffd27a', '#c8703a', '#4a1e3e'],
      light: '#fff2c0',
      sand: '#e8b070',
      corals: ['#ff6a4a', '#ffc03a', '#ff8ab0', '#c85aff'],
      landmark: 'temple',
      shoals: ['红鲷鱼'],
    },
    {
      seed: 'violet deep',
      water: ['#d08af8', '#5a3ab8', '#1a1058'],
      light: '#ffe0ff',
      sand: '#b8a8e8',
      corals: ['#5af0ff', '#ff6ae0', '#a08aff', '#ffd0f0'],
      landmark: 'palace',
      rays: 0.8,
      shoals: ['神仙鱼', '霓虹鱼'],
    },
  ],
  weapons: [
    { look: { rank: 0, metal: '#c86a5a', trim: '#ffd0a0', light: '#ffe0c0' }, shot: { colour: '#ff9a7a' } },
    { look: { rank: 1, metal: '#e0608a', trim: '#fff0c0', light: '#ffc0e0' }, shot: { colour: '#ff7ab8' } },
    {
      look: { rank: 2, metal: '#e8953a', trim: '#fff2d0', light: '#fff0a0' },
      shot: { colour: '#ffc03a', kind: 'ball' },
    },
    {
      look: { rank: 3, metal: '#2aa0a8', trim: '#ffd8a0', light: '#a0fff0', barrels: 2 },
      shot: { colour: '#3ae8d8', kind: 'shell' },
    },
    {
      look: { rank: 4, metal: '#4a5ad8', trim: '#ffd8f0', light: '#c0d0ff', barrels: 2 },
      shot: { colour: '#8aa8ff', kind: 'ice' },
    },
    {
      look: { rank: 5, metal: '#f8e0e8', trim: '#e0407a', light: '#ffb0d8', barrels: 3 },
      shot: { colour: '#ff5a9a', kind: 'rocket' },
    },
  ],
  seaSong: CORAL_SONG,
  waveSong: WAVE_SONG,
  tiers: [
    ['RoomBtn_0', '初级场', 'Fish_3', 1.9],
    ['RoomBtn_1', '中级场', 'Fish_14', 1.25],
    ['RoomBtn_2', '高级场', 'Fish_22', 0.95],
    ['RoomBtn_3', '大师场', 'Fish_26', 0.52],
    ['RoomBtn_4', '至尊场', 'Fish_25', 0.8],
  ],
  stakes: '',
  close: 'CloseBtn',
  // Names of colours stay true.
  // prettier-ignore
  hues: {
    1: 320, 2: 90, 3: 270, 4: 320, 5: 320, 6: 270, 7: 320, 8: 180, 9: 320, 10: 140, 11: 270, 12: 270,
    14: 220, 15: 220, 17: 140, 18: 270, 19: 90, 20: 90, 21: 40, 22: 140,
  },
};
