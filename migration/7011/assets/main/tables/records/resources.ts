/*
 * Describes the tables of texts, fonts, images, spines, prefabs, clips, particles and filters that
 * other tables name by id. Those ids lead on from row to row: a movie clip or particle row gives a
 * `filterDataID`, and that filter row gives a `filterTypeID`. The enums hold only ids that code
 * needs by name, so a table may have rows that no enum lists. RESOURCE_TABLES passes row types and
 * names to the records index, and LANGUAGES decides which columns a text has.
 */
import { rows, type Row, type NotedRow, type ClassRow } from './table';

/** What a row's `resType` says of its `resID`. */
export const BaseResourceTypeEnum = { SPINE: 1, PREFAB: 2, MOVIE_CLIP: 3, DRAGON_BONES: 4 } as const;
/** Texts that code asks for. The help's have numbers below a thousand. */
export const I18nTableEnum = {
  Expert_AI_Group: 10001,
  Jackpot_UI_Bet: 10002,
  Bowls_Choose: 10003,
  Jackpot_NoWinners: 10004,
  Bullet_Returned: 10011,
  Bullet_Missed: 10012,
  Room_Newbie: 10021,
  Room_Expert: 10022,
  Room_Royal: 10023,
  Broadcast_Win: 10031,
  Broadcast_Grand: 10032,
  Loading_Tip_Lock: 10041,
  Loading_Tip_Cannon: 10042,
  Loading_Tip_Bowl: 10043,
  Loading_Tip_Ombrel: 10044,
  AIMenu_Title: 10051,
  AIMenu_Targets: 10052,
  AIMenu_Shots: 10053,
  AIMenu_Odds: 10054,
  AIMenu_Credit: 10055,
  AIMenu_Start: 10056,
  AIMenu_Cancel: 10057,
  AIMenu_Expert: 10058,
  AIMenu_Simple: 10059,
  AIMenu_All: 10060,
  AIMenu_Group_0: 10061,
  AIMenu_Group_1: 10062,
  AIMenu_Group_2: 10063,
  AIMenu_Group_3: 10064,
  AIMenu_Target_100: 10065,
  AIMenu_Target_101: 10066,
  AIMenu_Target_102: 10067,
  AIMenu_Target_103: 10068,
  AIMenu_Target_104: 10069,
  AIMenu_Target_200: 10070,
  Room_Closed: 10101,
  Room_Players: 10102,
  Scratch_Reveal: 10103,
  Patcher_Wait: 10111,
  Orientation_Turn: 10112,
  Leaving: 10113,
  Help_Wait: 10114,
  Guide_You: 10121,
  Guide_Menu: 10122,
  Guide_Aim: 10123,
  Guide_Auto: 10124,
  Guide_Bet: 10125,
  Guide_Cannons: 10126,
  Guide_Continue: 10127,
  Wallet: 10131,
  Wallet_Waiting: 10132,
  Campaign_Open: 10133,
} as const;
export const SpineTableEnum = { SwitchRoom: 101, DrawMedal: 102, BigDrawMedal: 103 } as const;
/** What prize boards are made of. */
export const PrefabTableEnum = {
  LobbyMask: 801,
  LobbyArrow: 802,
  ScratchCard01: 901,
  ScratchCard02: 902,
  ScratchCard03: 903,
  ScratchCard01Other: 911,
  ScratchCard02Other: 912,
  ScratchCard03Other: 913,
  DrawBlack: 1001,
  DrawCoinRain: 1002,
  DrawHit: 1003,
  DrawWinBoard: 1004,
  DrawWinBoardOther: 1005,
  DuelBlack: 1101,
  DuelCoinRain: 1102,
  GoldDrawBlack: 1201,
  GoldDrawCoinRain: 1202,
  GoldDrawOpen: 1203,
  GoldDrawWinBoard: 1204,
  GoldDrawWinBoardOther: 1205,
  GoldRouletteBlack: 1301,
  GoldRouletteCoinRain: 1302,
  GoldRouletteFly: 1303,
  GoldRouletteOpen: 1304,
  GoldRouletteWinBoard: 1305,
  RouletteBlack: 1401,
  RouletteCoinRain: 1402,
  RouletteFly: 1403,
  RouletteWinBoard: 1404,
  RouletteWinBoardOther: 1405,
} as const;
/**
 * Rows of Msg are ClassRow, so this number picks a class and not a text; texts have their own
 * numbers in I18nTableEnum.
 */
export const MsgTableEnum = { Bomber: 1 } as const;
export const RichTextTableEnum = {
  GENERAL: 1,
  ElfTip: 2,
  BROADCAST: 20201,
  BulletTipNormal: 22001,
  BulletTipFree: 22002,
} as const;
/**
 * Levels lie side by side, as MedalOddsLV1 to MedalOddsLV3 do at 13011 to 13013. The prize rolls
 * alternate instead: PrizeRollLV1 is 16004 and its FX 16005, then PrizeRollLV2 is 16006 and its FX
 * 16007. Adding 1 to a roll's number gives its FX and not the next level.
 */
export const BitmapLabelDataTableEnum = {
  RoomSelectorBet: 1101,
  BattleScoreSelf: 1201,
  BattleScoreOther: 1202,
  FortScoreSelf: 1203,
  PerformanceSymbol102Item: 2102,
  PerformanceSymbol102ItemLV3: 2103,
  BroadcastCreditFNT: 3001,
  BroadcastXerFNT: 3002,
  BroadcastPlayerName: 3003,
  ExtraAttackButtonBet: 3101,
  LOBBY_ACHIEVEMENT: 10109,
  MedalScore: 13001,
  BigWinMedalScore: 13002,
  BonusMedalScore: 13003,
  BigWinBonusMedalScore: 13004,
  MedalOddsLV1: 13011,
  MedalOddsLV2: 13012,
  MedalOddsLV3: 13013,
  PrizeXerLV1: 16001,
  PrizeXerLV2: 16002,
  PrizeXerLV3: 16003,
  PrizeRollLV1: 16004,
  PrizeRollLV1FX: 16005,
  PrizeRollLV2: 16006,
  PrizeRollL2FX: 16007,
  XerLV1: 24001,
  XerLV2: 24002,
  XerLV3: 24003,
} as const;
export const ImageDataTableEnum = { LoadingBG: 1001, LoadingLogo: 1002, LobbyBG: 2001 } as const;
export const MovieClipDataTableEnum = { AutoSign: 1 } as const;
export const ParticleDataTableEnum = { Bubble: 1 } as const;
/**
 * Kinds of filter, for `filterTypeID`. They are not ids of FilterData: PellinGlowFilter is 5 here,
 * while the ready-made GlowFilter in FilterDataTableEnum is 4.
 */
export const FilterTypeTableEnum = {
  PellinBlurFilter: 1,
  PellinColorMatrixFilter: 2,
  PellinCustomFilter: 3,
  PellinDropShadowFilter: 4,
  PellinGlowFilter: 5,
} as const;
/**
 * Numbers 5 to 8 and 17 are not named here, so a loop from the first to the last would meet ids
 * without a name.
 */
export const FilterDataTableEnum = {
  WhiteColorFilter: 1,
  GrayColorFilter: 2,
  RedColorFilter: 3,
  GlowFilter: 4,
  BlackColorFilter: 9,
  BroadcastGrayBlueColorFilter: 10,
  BroadcastYellowColorFilter: 11,
  BroadcastGrayColorFilter: 12,
  SmokeGreenColorFilter: 13,
  MegaDrillBulletColorFilter: 14,
  FrzBlueColorFilter: 15,
  FrzGrayColorFilter: 16,
  DragonRedColorFilter: 18,
} as const;

/**
 * The source of the text columns: 'en' becomes `language_en`, and 'en_fun' becomes
 * `language_en_fun`. Adding a code makes its column required in every text row. Without `as const`
 * the entries would be plain strings and the compiler could no longer tell a real column from a
 * misspelt one.
 */
export const LANGUAGES = [
  'en',
  'cn',
  'th',
  'vn',
  'kor',
  'pt',
  'spa',
  'en_fun',
  'lao',
  'ben',
  'jpn',
  'rus',
  'ara',
  'id',
  'tur',
] as const;
/** A text in every language: "null" where there is none. */
export type I18nTableData = Row & {
  /**
   * Each column is a string even where a text is absent, so `?? fallback` doesn't help: the word
   * "null" passes as a text. Compare with "null" before falling back to another language.
   */
  readonly [Language in (typeof LANGUAGES)[number] as `language_${Language}`]: string;
};

export interface RichTextTableData extends Row {
  readonly plistName: string;
  readonly offsetX: number;
  readonly offsetY: number;
  readonly fontSize: number;
  readonly maxWidth: number;
  readonly lineHeight: number;
  readonly horizontalAlign: 'LEFT' | 'CENTER' | 'RIGHT';
  readonly verticalTextAlign: 'TOP' | 'CENTER' | 'BOTTOM';
  /**
   * A real null is allowed here, unlike in I18nTableData, where absence is the word "null".
   */
  readonly fontColor: string | null;
}

export interface BitmapLabelDataTableData extends Row {
  /** "default" for the system's own letters. */
  readonly fntName: string;
  readonly spacing: number;
  readonly offsetX: number;
  readonly offsetY: number;
  readonly fontSize: number;
  readonly lineHeight: number;
  /**
   * Alignment is a number here, while RichTextTableData uses words such as 'LEFT' and 'TOP', so
   * values can't be copied between the two tables.
   */
  readonly vertical: number;
  readonly horizontal: number;
  readonly overFlow: string;
  /** 0, as in all sizes here: as it comes. */
  readonly width: number;
  /** So the column is called. */
  readonly heigh: number;
  readonly enableWrapText: boolean;
  readonly colors: readonly string[];
}

export interface SpriteTableData extends Row {
  readonly pngName: string;
  readonly offsetX: number;
  readonly offsetY: number;
  /**
   * Only sprites set their anchor by row; ImageDataTableData has offsets alone.
   */
  readonly anchorX: number;
  readonly anchorY: number;
}

export interface ImageDataTableData extends Row {
  readonly textureName: string;
  readonly offsetX: number;
  readonly offsetY: number;
}

export interface SpineTableData extends Row {
  readonly spineName: string;
  readonly skinName: string;
  readonly offsetX: number;
  readonly offsetY: number;
  /**
   * Speed of the animation, apart from `scale`, which is its size.
   */
  readonly timeScale: number;
  readonly scale: number;
}

export interface PrefabTableData extends Row {
  readonly prefabName: string;
  readonly offsetX: number;
  readonly offsetY: number;
  readonly offsetZ: number;
  readonly scale: number;
}

/**
 * Names what to load ahead by two ids, one for a movie clip and one for dragon bones, so a single
 * row can cover both kinds.
 */
export interface PreloadTableData extends NotedRow {
  readonly movieClipDataID: number;
  readonly dragonBonesDataID: number;
}

export interface MovieClipDataTableData extends Row {
  readonly jsonName: string;
  readonly clipName: string;
  readonly offsetX: number;
  readonly offsetY: number;
  readonly blendType: string;
  readonly frameRate: number;
  /**
   * Id of a FilterData row, not of a FilterType; the kind of filter is found one step further on,
   * through that row's `filterTypeID`.
   */
  readonly filterDataID: number;
  /**
   * Width and height scale apart here, whereas spines, prefabs and particles have one `scale` for
   * both.
   */
  readonly scaleX: number;
  readonly scaleY: number;
}

export interface ParticleDataTableData extends Row {
  readonly jsonName: string;
  readonly scale: number;
  readonly filterDataID: number;
}

/**
 * One row type serves all kinds of filter, so the columns for shaders, for the colour matrix and
 * for timing stand side by side, and every row has to fill all of them whichever its kind.
 */
export interface FilterDataTableData extends ClassRow {
  readonly filterTypeID: number;
  readonly vertexName: string;
  readonly fragmentName: string;
  readonly configName: string;
  readonly colorMatrix: readonly number[];
  readonly isUpdate: boolean;
  readonly startTime: number;
  readonly updateTime: number;
  readonly endTime: number;
}

export const RESOURCE_TABLES = {
  I18n: rows<I18nTableData>(),
  Msg: rows<ClassRow>(),
  RichText: rows<RichTextTableData>(),
  BitmapLabelData: rows<BitmapLabelDataTableData>(),
  Sprite: rows<SpriteTableData>(),
  ImageData: rows<ImageDataTableData>(),
  Spine: rows<SpineTableData>(),
  Prefab: rows<PrefabTableData>(),
  Preload: rows<PreloadTableData>(),
  MovieClipData: rows<MovieClipDataTableData>(),
  ParticleData: rows<ParticleDataTableData>(),
  FilterType: rows<Row>(),
  FilterData: rows<FilterDataTableData>(),
};
