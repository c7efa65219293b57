/*
 * Describes the tables of the battle's backgrounds, the loading picture, holidays and the jackpot.
 * Backgrounds form a chain, as each BattleBG row gives the id of the one that follows, while
 * BattleBGConfig holds the settings common to them all. SCENERY_TABLES hands names, shapes and row
 * types to the records index, and config entries are `single`, so they are read without an id.
 */
import { rows, single, type Row, type NotedRow, type ArtRow } from './table';

export const BattleBGTransitionStrategyTableEnum = { RightToLeft: 1, DownToUp: 2 } as const;
export const HolidayTableEnum = { Newyear: 1, WordCup: 2 } as const;

export interface BattleBGTableData extends NotedRow {
  readonly textureName: string;
  readonly soundID: number;
  /** The sea that follows. */
  readonly nextID: number;
  readonly prefabName: string;
  readonly inAni: string;
  readonly outAni: string;
}

export interface BattleBGConfigTableData extends NotedRow {
  readonly bgEffectID: number;
  readonly randomEffectTimer: number;
  /**
   * Lower end of a range whose upper end is `randomMax`; keep it no greater than that.
   */
  readonly randomMin: number;
  readonly randomMax: number;
  readonly waveMoveStrategy: number;
}

export interface BattleBGTransitionStrategyTableData extends ArtRow {
  readonly animationName: string;
  readonly playTimes: number;
}

export interface AnimateBackgroundConfigTableData {
  readonly id: number;
  readonly note?: string;
  readonly moveSpeed: number;
  readonly transitionSpeed: number;
  readonly baseWidth: number;
  readonly baseHeight: number;
}

export interface TransitionBGConfigTableData {
  readonly id: number;
  readonly backgroundImageId: number;
  readonly logoImageId: number;
  readonly isShowRandomMsg: boolean;
}

export interface HolidayTableData extends Row {
  readonly name: string;
  /** Where it is kept, and where not. */
  readonly userDomainArray: readonly string[];
  readonly excludeUserDomainArray: readonly string[];
  readonly teamID: number;
  /**
   * Times are strings and must be parsed before they are compared with a clock. The pair without a
   * suffix stands beside pairs ending in `_rb`, `_vn` and `_tb`, so moving a holiday means looking
   * at all four.
   */
  readonly startTime: string;
  readonly endTime: string;
  readonly startTime_rb: string;
  readonly endTime_rb: string;
  readonly startTime_vn: string;
  readonly endTime_vn: string;
  readonly startTime_tb: string;
  readonly endTime_tb: string;
}

export interface ExtraDataConfigTableData {
  readonly id: number;
  readonly note?: string;
  readonly className: string;
}

export interface JackpotConfigTableData {
  readonly id: number;
  readonly initSubValue: number;
  readonly defaultScoreTime: number;
  readonly scoreGap: number;
  readonly timeGap: number;
}

/**
 * Three prizes, each in two sets of columns, `_Default` and `_RB`. The set is part of the column's
 * name, so code picks it by name and not by row.
 */
export interface JackpotTableData extends NotedRow {
  readonly mini_Default: number;
  readonly major_Default: number;
  readonly grand_Default: number;
  readonly mini_RB: number;
  readonly major_RB: number;
  readonly grand_RB: number;
}

export interface JuBaoPenConfigTableData {
  readonly id: number;
  /**
   * No `resType` stands beside these two ids, so the row itself doesn't tell what kind of resource
   * they name.
   */
  readonly resID_0: number;
  readonly resID_1: number;
}

export const SCENERY_TABLES = {
  BattleBG: rows<BattleBGTableData>(),
  BattleBGConfig: single<BattleBGConfigTableData>(),
  BattleBGTransitionStrategy: rows<BattleBGTransitionStrategyTableData>(),
  AnimateBackgroundConfig: single<AnimateBackgroundConfigTableData>(),
  TransitionBGConfig: single<TransitionBGConfigTableData>(),
  Holiday: rows<HolidayTableData>(),
  ExtraDataConfig: single<ExtraDataConfigTableData>(),
  JackpotConfig: single<JackpotConfigTableData>(),
  Jackpot: rows<JackpotTableData>(),
  JuBaoPenConfig: single<JuBaoPenConfigTableData>(),
};
