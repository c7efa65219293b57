/*
 * Pairs the names of the fort, bet and AI menu tables with row types and a shape; the rows
 * themselves are not held here. The records index spreads FORT_TABLES into TABLES and derives its
 * name and record types from it, so a key or row type changed here changes what callers may ask
 * for. An entry made with `single` has one row and is asked for without an id, although its row
 * type still has an `id` column.
 */
import { rows, single, type NotedRow, type ArtRow } from './table';

/**
 * The last two digits tell the fort and the hundreds its variant: AIAimTigerFort, 161, is
 * AimTigerFort, 61, plus 100, and AimBazookaFromAIFort, 241, is AimBazookaFort, 41, plus 200.
 * BgFort, 99, stands outside this pattern.
 */
export const FortTableEnum = {
  NormalFort: 11,
  AimFort: 21,
  BazookaFort: 31,
  AimBazookaFort: 41,
  TigerFort: 51,
  AimTigerFort: 61,
  DragonFort: 71,
  AimDragonFort: 81,
  BgFort: 99,
  AIAimFort: 121,
  AIAimTigerFort: 161,
  AIAimDragonFort: 181,
  BazookaFromAIFort: 231,
  AimBazookaFromAIFort: 241,
} as const;

export interface FortTableData extends ArtRow {
  readonly bulletType: number;
  /** What it looks like: `Bullet`. What it costs is `bulletType`. */
  readonly bulletID: number;
  readonly canChangeBet: boolean;
  readonly isBundle: boolean;
  readonly isFireHide: boolean;
  readonly isAlphaByOther: boolean;
  readonly isSoundByOtherChange: boolean;
  readonly changeFortSoundID: number;
  readonly isSoundByOtherFire: boolean;
  readonly fireSoundID: number;
  readonly fireSoundArray: readonly number[];
  readonly surfaceGroup: number;
  readonly scale: number;
  readonly otherScale: number;
  readonly timeScale: number;
  readonly idleLabelName: string;
  readonly fireLabelName: string;
  readonly inLabelName: string;
  readonly outLabelName: string;
  readonly outFXLabelName: string;
  readonly fortViewHandle: string;
  readonly inElapsedTime: number;
  readonly fireEffectRange: number;
}

export interface BetTableData extends NotedRow {
  readonly minBetCent: number;
  readonly maxBetCent: number;
  readonly denom: number;
}

export interface BetControlConfigTableData extends NotedRow {
  readonly betAddSoundID: number;
  readonly betSubSoundID: number;
  readonly lockFilterID: number;
  readonly maxBetImageID: number;
  /** After the highest bet comes the lowest. */
  readonly isLoop: boolean;
}

export interface BetRangeStrategyTableData {
  readonly id: number;
  readonly note?: string;
  readonly className: string;
}

export interface AIMenuConfigTableData {
  readonly id: number;
}

/**
 * Both button tables share these columns. AIMenuSymbolGroupButton uses them as they are, so a
 * column added here becomes required in both.
 */
export interface AIMenuButtonRow extends NotedRow {
  readonly symbolSpriteID: number;
  readonly checkMarkSpriteID: number;
  readonly order: number;
  /** The row of the menu, from 0 on. */
  readonly group: number;
  readonly symbolIDArray: readonly number[];
}

export interface AIMenuSymbolButtonTableData extends AIMenuButtonRow {
  readonly isGroup: boolean;
}

export const FORT_TABLES = {
  Fort: rows<FortTableData>(),
  Bet: rows<BetTableData>(),
  BetControlConfig: single<BetControlConfigTableData>(),
  BetRangeStrategy: rows<BetRangeStrategyTableData>(),
  AIMenuConfig: single<AIMenuConfigTableData>(),
  AIMenuSymbolButton: rows<AIMenuSymbolButtonTableData>(),
  AIMenuSymbolGroupButton: rows<AIMenuButtonRow>(),
};
