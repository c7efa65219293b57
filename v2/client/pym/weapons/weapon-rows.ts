import type { PymMode } from '../../../src/records/pym';
import { PLAIN_DISPLAY, type PymDisplayRecord } from '../../../src/records/pym-art';
import type { LockLights } from '../../battle-base/part';

/**
 * Rows of the packs' weapon tables, which the sources here share. Presentations read labels, sounds, art, scales and
 * who sees them; speeds, hit boxes and scatter travel along unread, since the authority decides flights and hits.
 */

/** A cannon's place on the seat: its labels, and the look group whose change plays its leaving and arriving. */
export interface PymFortRow {
  id: number;
  enumName: string;
  bulletType: number;
  bulletID: number;
  canChangeBet: boolean;
  isBundle: boolean;
  isFireHide: boolean;
  isAlphaByOther: boolean;
  isSoundByOther: boolean;
  changeFortSoundID: number;
  waitSoundID: number;
  fireSoundID: number;
  surfaceGroup: number;
  fortDBID: number;
  idleLabelName: string;
  fireLabelName: string;
  inLabelName: string;
  outLabelName: string;
  outFXLabelName: string;
  lockLights: LockLights;
}

/** What a seat shows while it fires a free or a paid weapon. */
export interface PymSpecialFort {
  fort: PymFortRow;
  body: PymDisplayRecord;
  /** What the pack calls the fort in the other attack modes, where it isn't the same one. */
  modes?: Readonly<Partial<Record<PymMode, Pick<PymFortRow, 'id' | 'enumName'>>>>;
}

export interface PymBulletRow {
  id: number;
  enumName: string;
  className: string;
  fortID: number;
  bulletType: number;
  groupLayer: number;
  scale: number;
  speed: number;
  moveSoundID: number;
  hitWallSoundID: number;
  isAlphaByOther: boolean;
  isSoundByOther: boolean;
  collisionRectangleHeight: number;
  collisionRectangleWidth: number;
  hitEffectIDArray: readonly number[];
  isRandomRotationByHitEffect: boolean;
  isRandomPointByHitEffect: boolean;
  randomPointRangeByHitEffect: number;
  hitSoundID: number;
  /** "null" plays the armature's default animation. */
  moveLabelName: string;
  dieMoveLabelName: string;
  /** 0 for none. */
  netEffectID: number;
  netEffectIDArrayByRandomNet: readonly number[];
  isRandomRotationByNet: boolean;
  isRandomPointByNet: boolean;
  randomPointRangeByNet: number;
  isRotationByBullet: boolean;
  dieEffectID: number;
  isRandomRotationByDieEffect: boolean;
  isRandomPointByDieEffect: boolean;
  randomPointRangeByDieEffect: number;
  dieSoundID: number;
  bulletResType: number;
  bulletResID: number;
}

/** A net, a hit or an ending: how its armature plays, and the armature. */
export interface PymEffectFx {
  id: number;
  enumName: string;
  dragonBonesDataID: number;
  animationName?: string;
  scale: number;
  isShowByOther: boolean;
  isAlphaByOther: boolean;
}

type Labels = Pick<PymFortRow, 'idleLabelName' | 'fireLabelName' | 'inLabelName' | 'outLabelName' | 'outFXLabelName'>;

const labels = (prefix: string): Labels => ({
  idleLabelName: `${prefix}Idle`,
  fireLabelName: `${prefix}Fire`,
  inLabelName: `${prefix}In`,
  outLabelName: `${prefix}Out`,
  outFXLabelName: `${prefix}Out_FX`,
});
export const PLAIN_LABELS = labels('');
export const GUN_LABELS = labels('Gun_');

export const display = (
  id: number,
  enumName: string,
  dragonBonesName: string,
  armatureName: string,
  more: Partial<PymDisplayRecord> = {},
): PymDisplayRecord => ({
  id,
  enumName,
  enumNote: enumName,
  dragonBonesName,
  armatureName,
  ...PLAIN_DISPLAY,
  ...more,
});

export const fort = (
  row: Pick<PymFortRow, 'id' | 'enumName' | 'bulletType' | 'surfaceGroup' | 'fortDBID'> & Partial<PymFortRow>,
): PymFortRow => ({
  bulletID: row.id,
  canChangeBet: true,
  isBundle: false,
  isFireHide: false,
  isAlphaByOther: true,
  isSoundByOther: false,
  changeFortSoundID: 0,
  waitSoundID: 0,
  fireSoundID: 0,
  lockLights: 'line',
  ...PLAIN_LABELS,
  ...row,
});

/** How far an effect scatters: whether it turns and moves at random, and the range. */
export type Scatter = readonly [random: boolean, range: number];

export const bullet = (
  row: Pick<PymBulletRow, 'id' | 'enumName' | 'bulletType' | 'netEffectID' | 'bulletResID'> & Partial<PymBulletRow>,
  [hit, net, die]: readonly [hit: Scatter, net: Scatter, die: Scatter],
): PymBulletRow => ({
  className: 'BaseBulletFX',
  fortID: row.id,
  groupLayer: 1,
  scale: 1,
  speed: 17,
  moveSoundID: 0,
  hitWallSoundID: 0,
  isAlphaByOther: true,
  isSoundByOther: false,
  collisionRectangleHeight: 36,
  collisionRectangleWidth: 36,
  hitEffectIDArray: [],
  isRandomRotationByHitEffect: hit[0],
  isRandomPointByHitEffect: hit[0],
  randomPointRangeByHitEffect: hit[1],
  hitSoundID: 0,
  moveLabelName: 'null',
  dieMoveLabelName: 'null',
  netEffectIDArrayByRandomNet: [],
  isRandomRotationByNet: net[0],
  isRandomPointByNet: net[0],
  randomPointRangeByNet: net[1],
  isRotationByBullet: false,
  dieEffectID: 0,
  isRandomRotationByDieEffect: die[0],
  isRandomPointByDieEffect: die[0],
  randomPointRangeByDieEffect: die[1],
  dieSoundID: 0,
  bulletResType: 1,
  ...row,
});

export const effectFx = (id: number, enumName: string, animationName?: string): PymEffectFx => ({
  id,
  enumName,
  dragonBonesDataID: id,
  ...(animationName !== undefined && { animationName }),
  scale: 1,
  isShowByOther: true,
  isAlphaByOther: true,
});
