/*
 * Builds the rigs of the 7004 cannons, and the table rows by which the ordinary ones are found.
 * Rows and rigs meet only through names such as Normal_Gun_1, which both sides make from the place
 * in NORMAL, so the two must change together.
 */
import { SKINS } from '../../kit';
import { ICE } from '../../interface/theme';
import type { Rig } from '../../rig/rig';
import { countBoard } from '../../weapons/board';
import type { GunLook } from '../../weapons/gun-look';
import { gun, net, PLAIN_CLIPS, shot } from '../../weapons/rigs';
import type { Tables } from '../pack';
import { armatureRow } from '../tables';

/**
 * Guns get rows 301 to 303 and shots 101 to 103, though all three shot rows name the one
 * Normal_Bullet.
 */
const NORMAL: readonly GunLook[] = [
  { metal: '#7a9ad8', trim: '#e0f4ff', light: '#8ff0ff' },
  { metal: '#5a6ad8', trim: '#c8e0ff', light: '#6ab0ff', barrels: 2, wings: 'fins' },
  { metal: '#7a4ad0', trim: '#ffe9a0', light: '#d08aff', barrels: 3, wings: 'blades', width: 19 },
];

/**
 * The same number serves in three tables: Effect 110 leads to DragonBonesFX 110, then to
 * DragonBones 110, which is Normal_Hit_1. A fourth look in NORMAL needs a fourth number here.
 */
const NETS = [110, 111, 112] as const;
/**
 * Gives both the Effect and the DragonBonesFX rows of a net the same flags.
 */
const seen = { isShowByOther: true, isAlphaByOther: true };

/** The numbers by which the client asks for the ordinary cannons, their shots and their nets. */
export const GUN_TABLES: Tables = {
  DragonBones: NORMAL.flatMap((_, i) => [
    armatureRow(301 + i, '炮台', 'Battle_FishGun', `Normal_Gun_${i + 1}`),
    armatureRow(101 + i, '炮弹', 'Battle_FishGun', 'Normal_Bullet'),
    armatureRow(NETS[i]!, '渔网', 'Battle_FishGun', `Normal_Hit_${i + 1}`),
  ]),
  Effect: NETS.map((id) => ({ id, dragonBonesFXIDArray: [id], ...seen })),
  DragonBonesFX: NETS.map((id) => ({ id, dragonBonesDataID: id, scale: 1, ...seen })),
};

/**
 * Names the clips of both free boards, so they answer to the same four.
 */
const BOARD = { in: 'In', idle: 'Idle', out: 'Out', again: 'Board_Retrigger' };

/**
 * Each net takes its colour from its gun's light, and the radius goes 50, 55, 60. The three
 * ordinary guns share one shot.
 */
export const battleGuns = (): Rig[] => [
  ...NORMAL.flatMap((look, i) => [
    gun(`Normal_Gun_${i + 1}`, look, PLAIN_CLIPS),
    net(`Normal_Hit_${i + 1}`, { colour: look.light, radius: 50 + i * 5 }),
  ]),
  shot('Normal_Bullet', { colour: '#7fe9ff' }),
  // Its table row shows it at a quarter of its size.
  gun(
    'Free_Gun_1',
    { metal: '#a02ad0', trim: '#ffe9a0', light: '#ffe14a', width: 25, barrels: 3, wings: 'horns' },
    PLAIN_CLIPS,
    4,
  ),
  gun(
    'Free_Gun_2',
    { metal: '#2a9ad0', trim: '#ffd86a', light: '#5affe0', width: 27, barrels: 2, wings: 'horns' },
    PLAIN_CLIPS,
  ),
  shot('Free_Bullet', { colour: '#ff8af0', kind: 'ball', size: 1.2 }),
  net('Free_Hit_1', { colour: '#ff8af0', radius: 80, kind: 'burst' }),
  net('Free_Hit_2', { colour: '#5affe0', radius: 90, kind: 'burst' }),
  countBoard('Free_Board_1', SKINS.purple, ['Num'], BOARD),
  countBoard('Free_Board_2', ICE.panel, ['Num'], BOARD),
];
