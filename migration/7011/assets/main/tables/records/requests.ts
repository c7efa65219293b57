/*
 * Describes the tables that tie targets and bullet types to requests and result codes. Bullet
 * types are spread over columns and not rows: the number at the end of a column's name is the
 * bullet type, so type 11 is read from `bulletType11` or, in the tables made with `map`, from
 * `key11`. A new bullet type therefore needs a new column in each of these row types.
 */
import { map, rows, type NotedRow, type ClassRow, type NotedClassRow } from './table';

/** The classes that build a shot's request. */
export const CSFireTypeTableEnum = { Normal: 1, OddsRange: 2, Feature: 3 } as const;
/** The classes that build a hit's request. */
export const CSHitTypeTableEnum = { TI_01: 1, TI_02: 2, TI_03: 3, TI_04: 4, TI_05: 5, TI_06: 6, TI_07: 7 } as const;

export interface CSHitTypeTableData extends ClassRow {
  readonly name: string;
}

/**
 * One code for each bullet type, shared by MasterTotalWin and SlaveTotalWin;
 * SymbolAndBulletTypeTableData has lists in the same columns instead.
 */
export interface ResultRow extends NotedRow {
  readonly bulletType0: string;
  readonly bulletType5: string;
  readonly bulletType11: string;
  readonly bulletType12: string;
  readonly bulletType6: string;
}

export interface SymbolAndBulletTypeTableData extends NotedRow {
  readonly bulletType0: readonly string[];
  readonly bulletType5: readonly string[];
  readonly bulletType11: readonly string[];
  readonly bulletType12: readonly string[];
  readonly bulletType6: readonly string[];
}

export interface SymbolBulletTiMappingTableData extends NotedRow {
  readonly key0: readonly string[];
  readonly key5: readonly string[];
  readonly key6: readonly string[];
  readonly key11: readonly string[];
  readonly key12: readonly string[];
}

/**
 * Has no `key6`, unlike SymbolBulletTiMappingTableData, so bullet type 6 finds no column here.
 */
export interface SCSyncAttackModeMapTableData extends NotedRow {
  readonly key0: number;
  readonly key5: number;
  readonly key11: number;
  readonly key12: number;
}

export interface AnimationParameterTableData {
  readonly id: number;
  readonly name: string;
  readonly mainCo: number;
  readonly maskIndex: number;
  readonly maskAngle: number;
  readonly fxOutEdgeRing: number;
  readonly maskProgress: number;
  readonly maskFlip: number;
}

export const REQUEST_TABLES = {
  CSFireType: rows<ClassRow>(),
  CSHitType: rows<CSHitTypeTableData>(),
  HitHandle: rows<NotedClassRow>(),
  MasterTotalWin: rows<ResultRow>(),
  SlaveTotalWin: rows<ResultRow>(),
  SymbolAndBulletType: rows<SymbolAndBulletTypeTableData>(),
  SymbolBulletTiMapping: map<SymbolBulletTiMappingTableData>(),
  SCSyncAttackModeMap: map<SCSyncAttackModeMapTableData>(),
  AnimationParameter: rows<AnimationParameterTableData>(),
};
