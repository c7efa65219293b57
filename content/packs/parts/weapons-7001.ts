/*
 * Describes the cannons of 7001 as colours and shapes, and turns them into rigs for guns, shots,
 * nets and boards. The looks are plain data; fishGun and frostGuns build a fresh list of rigs at
 * each call.
 */
import { caption, CAPTIONS, picture, SKINS } from '../../kit';
import type { Rig } from '../../rig/rig';
import { countBoard } from '../../weapons/board';
import type { GunLook } from '../../weapons/gun-look';
import { gun, GUN_CLIPS, net, shot } from '../../weapons/rigs';

/**
 * The place in the list gives the level in the rig's name: the first look becomes BasicGun_L1. The
 * bullets' colours stand in a list of their own in fishGun, in the same order.
 */
const BASIC: readonly GunLook[] = [
  { metal: '#4f8fd0', trim: '#d9b25a', light: '#5fe0ff' },
  { metal: '#d98a1a', trim: '#ffe08a', light: '#ffb02a', barrels: 2, wings: 'fins' },
  { metal: '#c8283a', trim: '#ffd04a', light: '#ff6a2a', barrels: 3, wings: 'blades', width: 19 },
];

/**
 * Also named by place, and matched level by level with the BazookaBoard rigs, whose skins are
 * listed separately.
 */
const BAZOOKA: readonly GunLook[] = [
  { metal: '#5b4bb0', trim: '#c9d6ea', light: '#b06aff', width: 27, wings: 'fins' },
  { metal: '#7a3fd0', trim: '#ffd86a', light: '#ff6af0', width: 27, barrels: 2, wings: 'blades' },
  { metal: '#a02ad0', trim: '#ffe9a0', light: '#ffe14a', width: 25, barrels: 3, wings: 'horns' },
];

/**
 * Used for a single gun, so its name has no level.
 */
const DRILL: GunLook = { metal: '#9fb2c8', trim: '#ffb52a', light: '#ff5a2a', head: 'drill', wings: 'fins' };

/**
 * Exported so that the same look can be used outside the rigs; frostGuns gives it to FRZ.
 */
export const FROST: GunLook = { metal: '#3f7fd8', trim: '#d8f2ff', light: '#7fe9ff', head: 'crystal', wings: 'fins' };
/**
 * Keeps the crystal head of FROST but has horns for fins, and goes to FRZ_EX.
 */
export const SUPER_FROST: GunLook = {
  metal: '#2850c0',
  trim: '#ffd860',
  light: '#5fd0ff',
  head: 'crystal',
  wings: 'horns',
};

/** Stands on the board of free shots. */
export const bazookaWords = () =>
  picture(96, 26, (pen) => caption(pen, '免费炮弹', 48, 13, { size: 20, ...CAPTIONS.gold }));

/**
 * Basic bullets grow by a tenth per level: 0.85, 0.95, 1.05. The drill's Feature clip sways up and
 * down once: y is 3 at a quarter of the way, 0 at half and -3 at three quarters.
 */
export const fishGun = (): Rig[] => [
  ...BASIC.map((look, i) => gun(`BasicGun_L${i + 1}`, look, GUN_CLIPS)),
  ...(['#4fd8ff', '#ffb02a', '#ff5a3a'] as const).map((colour, i) =>
    shot(`BasicBullet_L${i + 1}`, { colour, size: 0.85 + i * 0.1 }),
  ),
  net('Gun_Hit', { colour: '#5fd8ff', radius: 54 }),
  ...BAZOOKA.map((look, i) => gun(`BazookaGun_L${i + 1}`, look, GUN_CLIPS)),
  shot('BazookaBullet', { colour: '#d060ff', kind: 'ball', size: 1.25 }),
  net('Bazooka_Hit', { colour: '#c060ff', radius: 80, kind: 'burst' }),
  gun('MegaDrill', DRILL, GUN_CLIPS),
  shot(
    'MegaDrillBullet',
    { colour: '#ff7a2a', kind: 'drill', size: 1.5 },
    {
      Feature: { frames: 20, moves: { Shot: (share) => ({ y: Math.sin(share * 2 * Math.PI) * 3 }) } },
    },
  ),
  ...[SKINS.blue, SKINS.purple, SKINS.red].map((skin, i) =>
    countBoard(`BazookaBoard_L${i + 1}`, skin, ['MSG_cn', 'FNT_cn'], { in: 'Board_In', idle: 'Board_Idle' }),
  ),
];

/** The paid frost cannons, which 7001 and 7004 share. */
export const frostGuns = (): Rig[] => [
  gun('FRZ', FROST, GUN_CLIPS),
  gun('FRZ_EX', SUPER_FROST, GUN_CLIPS),
  shot('FRZ_Bullet', { colour: '#7fe9ff', kind: 'ice' }),
  shot('FRZ_EX_Bullet', { colour: '#5fa8ff', kind: 'ice', size: 1.4 }),
  net('FRZ_Hit', { colour: '#7fe9ff', radius: 70, kind: 'frost' }),
  net('FRZ_EX_Hit', { colour: '#5fa8ff', radius: 100, kind: 'frost' }),
];
