import { rows, single, type Row, type NotedRow, type ClassRow } from './table';

export const RoomTableEnum = { Newbie: 0, Expert: 1, Royal: 2 } as const;
export const PlayerTableEnum = { PlayerSeatID0: 0, PlayerSeatID1: 1, PlayerSeatID2: 2, PlayerSeatID3: 3 } as const;

export interface ConfigTableData {
  readonly id: number;
  readonly playerCountInRoom: number;
  /** Into so many levels bets are divided. Each may have its own cannon. */
  readonly betLevelDivide: number;
  readonly keepAliveDelay: number;
  readonly bulletSpeedByFrame: number;
  /** Of targets that go from point to point. */
  readonly symbolSpeedByFrame: number;
  readonly enableReverse: boolean;
  /** Signs that may stand before amounts. */
  readonly dollarSignArray: readonly string[];
  readonly enableSpecificRoomTypeProtocol: boolean;
  readonly enableShowAutoPlayProtocol: boolean;
  readonly enableSingleModeProtocol: boolean;
  readonly fcPrevious: number;
  /** The boss shows that he is hurt at every so many-th hit, and at most so often while he comes and while he stays. */
  readonly symbol100HitTimeMax: number;
  readonly symbol100PlayHitAnimationTimeStep1Max: number;
  readonly symbol100PlayHitAnimationTimeStep2Max: number;
}

export interface CurrencyAndShowTypeTableData {
  readonly id: number;
  readonly currency: string;
  readonly showType: number;
}

export interface RoomTableData extends Row {
  readonly broadcastBetFilter: number;
  readonly broadcastMultipleFilter: number;
  readonly isVisible: boolean;
  readonly dragonBonesID: number;
  readonly areaWidth: number;
  readonly areaHeight: number;
  readonly nameI18nID: number;
  readonly titleImageID: number;
  readonly titleSlotName: string;
  readonly comingSoonImageID: number;
  readonly comingSoonSlotName: string;
  readonly contentI18nID: number;
  readonly contentLabelID: number;
  readonly contentSlotName: string;
  readonly betSlotName: string;
  readonly betBitmapLabelID: number;
}

export interface RoomInfoConfigTableData extends NotedRow {
  readonly bgTexture: string;
  readonly betRangeLabelResID: number;
  readonly disableFilterColor: string;
}

export interface BattleTableData extends Row {
  readonly roomTypeImageID: number;
  /** The step of the room's bets at which a player begins. */
  readonly defaultBetCentIndex: number;
}

export interface SeatConfigTableData {
  readonly id: number;
  readonly betRangeType: number;
}

export interface PlayerTableData extends ClassRow {
  readonly offset: number;
  readonly isAlphaByOther: boolean;
}

export interface CashInfoConfigTableData extends NotedRow {
  readonly betIsAlphaByOther: boolean;
  readonly cashIsAlphaByOther: boolean;
}

export interface WebConfigTableData {
  readonly id: number;
  readonly contentSizeType: number;
}

export interface WebResetContentSizeStrategyTableData {
  readonly id: number;
  readonly resetContentSizeClassName: string;
}

export const ROOM_TABLES = {
  Config: single<ConfigTableData>(),
  CurrencyAndShowType: rows<CurrencyAndShowTypeTableData>(),
  Room: rows<RoomTableData>(),
  RoomInfoConfig: single<RoomInfoConfigTableData>(),
  Battle: rows<BattleTableData>(),
  SeatConfig: single<SeatConfigTableData>(),
  Player: rows<PlayerTableData>(),
  CashInfoConfig: single<CashInfoConfigTableData>(),
  WebConfig: single<WebConfigTableData>(),
  WebResetContentSizeStrategy: rows<WebResetContentSizeStrategyTableData>(),
};
