import { SKINS } from '../kit';
import type { MarlLook } from './look';
import { AMBER_SONG, COMPASS_SONGS, NEON_SONG, WHALE_SONG } from './songs';

/** 5005, "琥珀潮汐": an evening sea like molten amber, with bronze and honey-coloured glass. */
export const AMBER: MarlLook = {
  sourceId: 5005,
  title: '琥珀潮汐',
  style: {
    panel: { top: '#f0a43a', bottom: '#7a3208', frame: '#ffe6a8' },
    deep: { top: '#6a3414', bottom: '#2a0f06', frame: '#e0a452' },
    on: SKINS.green,
    light: '#ffd98a',
  },
  mood: {
    seed: 'amber tide',
    water: ['#ffd67a', '#d8792a', '#6a2a1c'],
    light: '#fff4c4',
    sand: '#e8b468',
    corals: ['#ff6a4a', '#ffc23a', '#d8506a', '#ff9a5a'],
    landmark: 'temple',
    shoals: ['小黄鱼', '蝴蝶鱼'],
  },
  weeds: ['#8a4a12', '#e8a03a'],
  lights: [undefined, '#fff0b0', '#ffd24a', '#ff8a2a'],
  cannons: [{ rank: 3, metal: '#b8651a', trim: '#ffd98a', light: '#ffb03a', barrels: 2 }],
  shot: { colour: '#ffc04a', kind: 'ball' },
  net: '#ffd07a',
  songs: [AMBER_SONG],
  tiers: [
    ['新手场', '蝴蝶鱼'],
    ['进阶场', '狮子鱼'],
    ['高手场', '黄金鲨'],
  ],
};

/** 5001, "月下鲸歌": a still night under the moon, in silver and deep blue. */
export const WHALE: MarlLook = {
  sourceId: 5001,
  title: '月下鲸歌',
  style: {
    panel: { top: '#5a78d8', bottom: '#16225e', frame: '#dce8ff' },
    deep: { top: '#1f2f72', bottom: '#080f30', frame: '#a8bcf0' },
    on: SKINS.gold,
    light: '#c8dcff',
  },
  mood: {
    seed: 'moon and whales',
    water: ['#7f9cf0', '#2c4698', '#0a1240'],
    light: '#e0ecff',
    sand: '#93a4d8',
    corals: ['#7f9dff', '#5cc8e8', '#b88cff', '#e8a0e8'],
    landmark: 'palace',
    rays: 0.9,
    shoals: ['霓虹鱼', '神仙鱼'],
  },
  weeds: ['#16306a', '#5f8fe0'],
  lights: [undefined, '#b8d4ff', '#f0e8b0', '#ffc85a'],
  cannons: [{ rank: 4, metal: '#6f86c8', trim: '#eef4ff', light: '#8fd8ff', barrels: 2 }],
  shot: { colour: '#9fd0ff', kind: 'ice' },
  net: '#b8dcff',
  songs: [WHALE_SONG],
  tiers: [
    ['新手场', '海龟'],
    ['进阶场', '虎鲸'],
    ['高手场', '独角鲸'],
  ],
};

/** 5004, "霓虹鱼汛": a dark sea full of glowing colours. */
export const NEON: MarlLook = {
  sourceId: 5004,
  title: '霓虹鱼汛',
  style: {
    panel: { top: '#d838c8', bottom: '#3a0c72', frame: '#7af4ff' },
    deep: { top: '#3a1470', bottom: '#0e0430', frame: '#d070ff' },
    on: SKINS.green,
    light: '#7af4ff',
  },
  mood: {
    seed: 'neon shoals',
    water: ['#4a3ae0', '#2a1488', '#0c0438'],
    light: '#8af0ff',
    sand: '#6a5ac8',
    corals: ['#ff3ad0', '#3affd8', '#8a5aff', '#ffe04a'],
    landmark: 'wreck',
    rays: 0.8,
    shoals: ['霓虹鱼', '霓虹鱼', '蓝灯鱼'],
  },
  weeds: ['#3a148a', '#3affc8'],
  lights: ['#3ae0ff', '#5affb0', '#ff5ae0', '#ffe04a'],
  cannons: [
    { rank: 1, metal: '#4a5ad8', trim: '#7af4ff', light: '#3affe0' },
    { rank: 3, metal: '#9a3ae0', trim: '#7af4ff', light: '#ff6ae8', barrels: 2 },
    { rank: 5, metal: '#e83a9a', trim: '#ffe86a', light: '#7affff', barrels: 3 },
  ],
  shot: { colour: '#5afff0', kind: 'bolt' },
  net: '#ff7af0',
  songs: [NEON_SONG],
  tiers: [
    ['新手场', '霓虹鱼'],
    ['进阶场', '灯笼鱼'],
    ['高手场', '魔鬼鱼'],
  ],
};

/** 5009, "沉船罗盘": wrecks, brass and verdigris in green depths. */
export const COMPASS: MarlLook = {
  sourceId: 5009,
  title: '沉船罗盘',
  style: {
    panel: { top: '#3aa08a', bottom: '#0c3e48', frame: '#e8c06a' },
    deep: { top: '#14505a', bottom: '#04181f', frame: '#c89a4a' },
    on: SKINS.gold,
    light: '#a8ffe0',
  },
  mood: {
    seed: 'compass and wreck',
    water: ['#6ad0b8', '#1a7a7c', '#062c3c'],
    light: '#d8fff0',
    sand: '#b8a878',
    corals: ['#e87a4a', '#5ad0a8', '#d8b04a', '#a86ad0'],
    landmark: 'wreck',
    shoals: ['银鳕鱼', '小黄鱼'],
  },
  weeds: ['#0c4a3a', '#4ab07a'],
  lights: [undefined, '#c8ffe8', '#ffe08a', '#ff9a3a'],
  cannons: [{ rank: 5, metal: '#8a6a3a', trim: '#ffd98a', light: '#7affd0', barrels: 3 }],
  shot: { colour: '#8affc8', kind: 'shell' },
  net: '#a0ffd8',
  songs: COMPASS_SONGS,
  tiers: [
    ['新手场', '海马'],
    ['进阶场', '章鱼'],
    ['高手场', '大白鲨'],
    ['狂野场', '黄金鲸'],
  ],
};
