/*
 * Describes the tables of visual effects, one for each technique: Spine, movie clips, particles,
 * filters, DragonBones and shakes. An id counts only within its own table, so whoever names an
 * effect must also know which table it is in. EFFECT_TABLES registers them all as rows, found by
 * id.
 */
import { rows, type Row, type ClassRow } from './table';

/**
 * 0 is a real id here, as in DragonBonesFXTableEnum, so it can't stand for no effect the way it
 * does in a bullet's netEffectID.
 */
export const SpineFXTableEnum = { NormalBulletNet: 0 } as const;
export const MovieClipFXTableEnum = { Name: 1 } as const;
export const ParticleFXTableEnum = { Bubble: 1 } as const;
export const FilterFXTableEnum = { PellinGlowFilter: 4 } as const;
export const DragonBonesFXTableEnum = { DragonBoneName: 0 } as const;
export const ShakeFXTableEnum = { Camera3dHor: 1, BackgroundHor: 2, CoinBigWin: 30 } as const;

/**
 * Has no isShowByOther column, unlike the other effect tables, so code that handles them alike
 * can't count on it.
 */
export interface SpineFXTableData extends Row {
  readonly spineDataID: number;
  readonly animateName: string;
  readonly scale: number;
}

export interface MovieClipFXTableData extends ClassRow {
  readonly movieClipDataID: number;
  readonly scale: number;
  readonly isShowByOther: boolean;
  readonly isAlphaByOther: boolean;
}

export interface ParticleFXTableData extends Row {
  readonly particleDataID: number;
  readonly alpha: number;
  readonly scale: number;
  readonly lifeTime: number;
  readonly emitterDuration: number;
  readonly fadeInTime: number;
  readonly fadeOutTime: number;
  readonly isShowByOther: boolean;
  readonly isAlphaByOther: boolean;
}

export interface FilterFXTableData extends ClassRow {
  readonly filterDataID: number;
  readonly isShowByOther: boolean;
  readonly isAlphaByOther: boolean;
}

export interface DragonBonesFXTableData extends Row {
  readonly dragonBonesDataID: number;
  readonly scale: number;
  readonly isShowByOther: boolean;
  readonly isAlphaByOther: boolean;
}

export interface ShakeFXTableData extends ClassRow {
  readonly repeat: number;
  readonly range: number;
  readonly onceTime: number;
  readonly isShowByOther: boolean;
}

export const EFFECT_TABLES = {
  SpineFX: rows<SpineFXTableData>(),
  MovieClipFX: rows<MovieClipFXTableData>(),
  ParticleFX: rows<ParticleFXTableData>(),
  FilterFX: rows<FilterFXTableData>(),
  DragonBonesFX: rows<DragonBonesFXTableData>(),
  ShakeFX: rows<ShakeFXTableData>(),
};
