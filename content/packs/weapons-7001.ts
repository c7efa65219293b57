/*
 * Builds the rigs for the cannons, their shots and hits, and a board for the free shots. Colours
 * and shapes stand in the look tables, and `fishGun` and `frostGuns` turn them into fresh lists of
 * rigs on each call. Where a weapon has levels, its place in the table, counted from one, becomes
 * the end of the rig's name.
 */
import { button, caption, CAPTIONS, glow, panel, picture, SKINS } from '../kit';
import { keys } from '../rig/motion';
import { art, type Rig } from '../rig/rig';
import type { GunLook } from '../weapons/gun-look';
import { gun, GUN_CLIPS, net, shot } from '../weapons/rigs';

/**
 * The order is the level: the first row becomes `BasicGun_L1`. The bullets' colours stand in a
 * list of their own in `fishGun`, so a fourth level needs an entry in both.
 */
const BASIC: readonly GunLook[] = [
  { metal: '#4f8fd0', trim: '#d9b25a', light: '#5fe0ff' },
  { metal: '#d98a1a', trim: '#ffe08a', light: '#ffb02a', barrels: 2, wings: 'fins' },
  { metal: '#c8283a', trim: '#ffd04a', light: '#ff6a2a', barrels: 3, wings: 'blades', width: 19 },
];

const BAZOOKA: readonly GunLook[] = [
  { metal: '#5b4bb0', trim: '#c9d6ea', light: '#b06aff', width: 27, wings: 'fins' },
  { metal: '#7a3fd0', trim: '#ffd86a', light: '#ff6af0', width: 27, barrels: 2, wings: 'blades' },
  { metal: '#a02ad0', trim: '#ffe9a0', light: '#ffe14a', width: 25, barrels: 3, wings: 'horns' },
];

export const FROST: GunLook = { metal: '#3f7fd8', trim: '#d8f2ff', light: '#7fe9ff', head: 'crystal', wings: 'fins' };
export const SUPER_FROST: GunLook = { metal: '#2850c0', trim: '#ffd860', light: '#5fd0ff', head: 'crystal', wings: 'horns' };

/** Beside a cannon: the free shots left. The words and the digits are hung in by the client. */
function countBoard(name: string, level: number): Rig {
  // Levels count from one, so level 2 takes index 1, purple. The `!` checks nothing at run time: a
  // level above 3 leaves `skin` undefined.
  const skin = [SKINS.blue, SKINS.purple, SKINS.red][level - 1]!;
  const board = art(-62, -46, 124, 92, (pen) => {
    glow(pen, 0, 0, 60, skin.top, 0.5);
    panel(pen, { x: -54, y: -38, w: 108, h: 76 }, { skin, radius: 18, rim: 5 });
  });
  // Times are shares of the clip: of 12 frames, 0.6 falls just after the seventh. The board
  // overshoots to 1.14 and ends in its plain pose, which `Board_Idle` then holds without any
  // moves.
  const arrive = keys([0, { scaleX: 0.1, scaleY: 0.1 }], [0.6, { scaleX: 1.14, scaleY: 1.14 }], [1, {}]);
  return {
    name,
    frameRate: 30,
    parts: [{ name: 'Board', art: board }, { name: 'MSG_cn', parent: 'Board', at: [0, -18] }, { name: 'FNT_cn', parent: 'Board', at: [0, 14] }],
    clips: { Board_In: { frames: 12, moves: { Board: arrive } }, Board_Idle: { frames: 30 } },
  };
}

/**
 * The caption's point, 48 and 13, is half the picture's size; change them together or the words
 * leave the middle.
 */
export const bazookaWords = () =>
  picture(96, 26, (pen) => caption(pen, '免费炮弹', 48, 13, { size: 20, ...CAPTIONS.gold }));

/**
 * Basic bullets grow with the level: 0.85, 0.95, 1.05. The three bazookas share one bullet and one
 * hit. The drill bullet's sine makes one whole turn per clip, 3 units either way, so its end meets
 * its start.
 */
export const fishGun = (): Rig[] => [
  ...BASIC.map((look, i) => gun(`BasicGun_L${i + 1}`, look, GUN_CLIPS)),
  ...(['#4fd8ff', '#ffb02a', '#ff5a3a'] as const).map((colour, i) => shot(`BasicBullet_L${i + 1}`, { colour, size: 0.85 + i * 0.1 })),
  net('Gun_Hit', { colour: '#5fd8ff', radius: 54 }),
  ...BAZOOKA.map((look, i) => gun(`BazookaGun_L${i + 1}`, look, GUN_CLIPS)),
  shot('BazookaBullet', { colour: '#d060ff', kind: 'ball', size: 1.25 }),
  net('Bazooka_Hit', { colour: '#c060ff', radius: 80, kind: 'burst' }),
  gun('MegaDrill', { metal: '#9fb2c8', trim: '#ffb52a', light: '#ff5a2a', head: 'drill', wings: 'fins' }, GUN_CLIPS),
  shot('MegaDrillBullet', { colour: '#ff7a2a', kind: 'drill', size: 1.5 }, { Feature: { frames: 20, moves: { Shot: (share) => ({ y: Math.sin(share * 2 * Math.PI) * 3 }) } } }),
  ...[1, 2, 3].map((level) => countBoard(`BazookaBoard_L${level}`, level)),
];

export const frostGuns = (): Rig[] => [
  gun('FRZ', FROST, GUN_CLIPS),
  gun('FRZ_EX', SUPER_FROST, GUN_CLIPS),
  shot('FRZ_Bullet', { colour: '#7fe9ff', kind: 'ice' }),
  shot('FRZ_EX_Bullet', { colour: '#5fa8ff', kind: 'ice', size: 1.4 }),
  net('FRZ_Hit', { colour: '#7fe9ff', radius: 70, kind: 'frost' }),
  net('FRZ_EX_Hit', { colour: '#5fa8ff', radius: 100, kind: 'frost' }),
];

void button;
