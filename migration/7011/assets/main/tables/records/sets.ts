/*
 * Types the set tables, whose rows hold strings beside their id and note, and ties them to their
 * names. All are asked for a row by id, and several tables share one row type.
 */
import { rows, type NotedRow } from './table';

export interface MechanismSetRow extends NotedRow {
  readonly MN_056: string;
  readonly MN_058: string;
}

/**
 * Adds to the two columns of `MechanismSetRow`, so a row of this type also fits wherever that one
 * is wanted.
 */
export interface ResultSetRow extends MechanismSetRow {
  readonly MN_059: string;
  readonly SF_51: string;
  readonly SF_52: string;
}

/**
 * Lacks the `MN_056` of `ResultSetRow` and so can't extend it. A `ResultSetRow` fits here, but not
 * the other way round.
 */
export interface CriticalSetTableData extends NotedRow {
  readonly MN_058: string;
  readonly MN_059: string;
  readonly SF_51: string;
  readonly SF_52: string;
}

export interface ContSetRow extends NotedRow {
  readonly MN_050: string;
}

export interface BoardSetRow extends NotedRow {
  readonly SF_44: string;
}

export interface PlainSetRow extends NotedRow {
  readonly json: string;
}

export interface WinEffectSetTableData extends NotedRow {
  readonly SF_30: string;
  readonly SF_40: string;
}

export const SET_TABLES = {
  CoinSet: rows<MechanismSetRow>(),
  Coin3DSet: rows<ResultSetRow>(),
  MedalSet: rows<ResultSetRow>(),
  ScoreSet: rows<ResultSetRow>(),
  Performance3DSet: rows<ResultSetRow>(),
  CriticalSet: rows<CriticalSetTableData>(),
  Coin3DContSet: rows<ContSetRow>(),
  Performance3DContSet: rows<ContSetRow>(),
  PerformanceSet: rows<BoardSetRow>(),
  BonusSet: rows<BoardSetRow>(),
  BillboardSet: rows<PlainSetRow>(),
  BroadcastSet: rows<PlainSetRow>(),
  WinEffectSet: rows<WinEffectSetTableData>(),
};
