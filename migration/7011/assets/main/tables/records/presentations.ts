/*
 * Describes the tables behind what is shown for a result: coins, medals, scores, effects,
 * billboards, bonuses and broadcasts. Most kinds come as a pair, a one-row config such as
 * CoinConfig with settings for the whole kind, and a table such as Coin with a row for each
 * variant. The enums name the variants that code asks for, and their numbers are row ids within
 * their own table only. PRESENTATION_TABLES binds names, row types and shapes together, and the
 * records index takes its types from there.
 */
import { rows, single, type Row, type NotedRow, type ArtRow, type PoolRow } from './table';

export const CoinTableEnum = { BlueSoul: 1, GoldSoul: 2, GoldSoulLV3: 3 } as const;
export const Coin3DTableEnum = {
  Volcano: 1,
  BazookaGun: 2,
  BazookaClipLV1: 3,
  BazookaClipLV2: 4,
  BazookaClipLV3: 5,
  JuBaoPenGreen: 6,
  JuBaoPenBlue: 7,
  Firecracker: 8,
  LightingCrab: 9,
} as const;
/**
 * These numbers don't match those of the bonuses with the same names: Roulette is 8 here but 1 in
 * BonusTableEnum, and Draw is 6 here but 3 there. A medal's id must therefore be chosen by name
 * and not taken over from the bonus.
 */
export const MedalTableEnum = {
  NormalLV1: 1,
  NormalLV2: 2,
  Scratch: 3,
  GodScratch: 4,
  CritScratch: 5,
  Draw: 6,
  GoldDraw: 7,
  Roulette: 8,
  GoldRoulette: 9,
} as const;
export const ScoreTableEnum = { GoldFloat: 1, FirecrackerScore: 2, LightingFloat: 3, GodFloat: 4 } as const;
export const CriticalTableEnum = { CriticalHit: 1, CrabCritical: 2, FireCritical: 3 } as const;
export const PerformanceTableEnum = { Normal: 1 } as const;
export const Performance3DTableEnum = { Firecracker: 1, Symbol104: 2 } as const;
/**
 * Numbers need not be consecutive: CoinBigWin is 30 while the others are 1 and 2, so ids can't be
 * used as positions in an array.
 */
export const EffectTableEnum = { Camera3dHor: 1, BackgroundHor: 2, CoinBigWin: 30 } as const;
export const Effect3DTableEnum = {
  BulletHit: 1,
  Symbol18Die: 2,
  BazookaBulletHit: 3,
  TigerBulletHit: 4,
  DragonBulletHit: 5,
  LightingCrab: 6,
} as const;
export const BillboardTableEnum = { ChangeScene: 1, Symbol100: 100 } as const;
export const BonusTableEnum = {
  Roulette: 1,
  GoldRoulette: 2,
  Draw: 3,
  GoldDraw: 4,
  Scratch: 5,
  GodScratch: 6,
  CritScratch: 7,
} as const;
/**
 * Differs from BonusTableEnum beyond the first two: number 3 is PointerRoulette here but Draw
 * there, and Draw is 4 here. Ids can't pass from the flat bonus to the 3D one unchanged.
 */
export const Bonus3DTableEnum = {
  Roulette: 1,
  GoldRoulette: 2,
  PointerRoulette: 3,
  Draw: 4,
  GoldDraw: 5,
  RoundDraw: 6,
} as const;
export const BroadcastTableEnum = { General: 1, BigWin: 2, UltraWin: 3, GrandWin: 4 } as const;

/**
 * Adds to the pool settings two separate switches, one for the target and one for the player.
 * CoinConfig, CriticalConfig and both performance configs use it as it is, while Coin3DConfig,
 * MedalConfig and ScoreConfig extend it, so a column added here is required in all of them.
 */
export interface ResultPoolRow extends PoolRow {
  readonly checkSyncSymbolExist: boolean;
  readonly checkSyncPlayerExist: boolean;
}

export interface Coin3DConfigTableData extends ResultPoolRow {
  readonly juBaoPenShiftZ: number;
  /**
   * Belongs to the whole kind, unlike `pointRandomOffsetRange` in Coin3DTableData, which each coin
   * sets for itself.
   */
  readonly randomPointRange: number;
}

export interface MedalConfigTableData extends ResultPoolRow {
  readonly pointCount: number;
  readonly pointName: string;
  readonly logoutExceptionIDs: readonly number[];
}

export interface ScoreConfigTableData extends ResultPoolRow {
  /**
   * The same name stands in ScoreTableData. This one is the config's single value and that one
   * belongs to a score's row, so a reader must take care which of the two it holds.
   */
  readonly pointRandomOffsetRange: number;
}

/**
 * Extends PoolRow and not ResultPoolRow because it has the check for the target but none for the
 * player. Code written for ResultPoolRow can't take this row.
 */
export interface BonusConfigTableData extends PoolRow {
  readonly checkSyncSymbolExist: boolean;
  readonly drawMultiDelay: number;
}

export interface Bonus3DConfigTableData {
  readonly id: number;
  readonly drawOutDelay: number;
}

export interface BroadcastConfigTableData {
  readonly id: number;
  readonly note?: string;
  /**
   * The length at which the queue counts as full and the rule of `multipleLowerLimit` begins to
   * apply.
   */
  readonly queueUpperLimit: number;
  /** In a full queue only what has won so many times the bet takes another's place. */
  readonly multipleLowerLimit: number;
}

export interface CoinTableData extends ArtRow {
  readonly animationName: string;
  readonly isAlphaByOther: boolean;
  readonly otherOpacity: number;
  readonly soundID: number;
  readonly collectSoundID: number;
  readonly isSoundByOther: boolean;
  readonly effectID: number;
  readonly pointRandomOffsetRange: number;
}

export interface Coin3DTableData extends ArtRow {
  readonly isAlphaByOther: boolean;
  readonly otherOpacity: number;
  readonly pointRandomOffsetRange: number;
}

/**
 * Slot names come with the id of what is put into the slot: `scoreSlotName` with `scoreLabelID`,
 * `oddsSlotName` with `oddsLabelID`, `critiMsgSlotName` with `critiMsgImageID`. Change both halves
 * together, or the art and its content no longer belong to each other.
 */
export interface MedalTableData extends ArtRow {
  /** The win is added to the seat's only when the medal is gone. */
  readonly isHold: boolean;
  readonly isBonus: boolean;
  readonly isRoll: boolean;
  readonly symbolSlotName: string;
  readonly symbolTextureName: string;
  readonly scoreSlotName: string;
  readonly scoreLabelID: number;
  readonly oddsSlotName: string;
  readonly oddsLabelID: number;
  readonly oddsFXSlotName: string;
  readonly oddsFXBitmapLabelID: number;
  readonly msgSlotName: string;
  readonly msgImageID: number;
  readonly msgClipName: string;
  readonly msgMaterialName: string;
  readonly msgFXSlotName: string;
  readonly msgFXImageID: number;
  readonly msgFXClipName: string;
  readonly msgFXMaterialName: string;
  /**
   * Typed as plain strings and not by LANGUAGES, so the compiler won't notice a misspelt language
   * code.
   */
  readonly muteLangs: readonly string[];
  /**
   * Stands beside the single `soundID`; the two are separate columns, and a change to one leaves
   * the other as it was.
   */
  readonly soundIDArray: readonly number[];
  readonly soundID: number;
  readonly rollSoundID: number;
  readonly rollStopSoundID: number;
  readonly expandSoundID: number;
  readonly isSoundByOther: boolean;
  readonly isAlphaByOther: boolean;
  readonly speakSoundGroupID: number;
  readonly speakSoundElapsedTime: number;
  readonly topOffset: number;
  readonly bottomOffset: number;
  readonly critiMsgSlotName: string;
  readonly critiMsgImageID: number;
  readonly animationIn: string;
  readonly animationLoop: string;
  readonly animationOut: string;
  /**
   * A medal has a scale for the player's own and another for those of others, where coins have
   * only an opacity for others.
   */
  readonly selfScale: number;
  readonly otherScale: number;
}

export interface ScoreTableData extends Row {
  readonly componentName: string;
  /**
   * Own scores and those of others differ by a whole label style, so both ids must be filled for
   * each score.
   */
  readonly bitmapDataIDBySelf: number;
  readonly bitmapDataIDByOther: number;
  readonly isAlphaByOther: boolean;
  readonly otherOpacity: number;
  readonly pointRandomOffsetRange: number;
}

export interface CriticalTableData extends ArtRow {
  /**
   * No `otherOpacity` goes with this flag, unlike in the coin and score rows, so the opacity can't
   * be read from the row.
   */
  readonly isAlphaByOther: boolean;
  readonly pointRandomOffsetRange: number;
  readonly soundID: number;
}

export interface PerformanceTableData extends ArtRow {
  readonly animationName: string;
  readonly isHold: boolean;
  readonly isAlphaByOther: boolean;
  readonly otherOpacity: number;
}

export interface Performance3DTableData extends ArtRow {
  readonly isAlphaByOther: boolean;
  readonly otherOpacity: number;
  readonly pointRandomOffsetRange: number;
}

/**
 * Describes an effect as three groups of parts: spines, shakes and particles. Each group has a
 * list of ids and a list of times beside it. The types don't hold the two lists to one length, so
 * whoever adds an id must see to its time as well.
 */
export interface EffectTableData extends Row {
  readonly componentName: string;
  readonly isOnlyOne: boolean;
  readonly isShowByOther: boolean;
  readonly isAlphaByOther: boolean;
  readonly spineFXIDArray: readonly number[];
  readonly spineFXElapsedTimeArray: readonly number[];
  /** Only the first is played. The effect ends with it. */
  readonly shakeFXIDArray: readonly number[];
  readonly shakeFXElapsedTimeArray: readonly number[];
  readonly particleFXIDArray: readonly number[];
  readonly particleFXElapsedTimeArray: readonly number[];
}

export interface Effect3DTableData extends ArtRow {
  readonly isAlphaByOther: boolean;
  readonly otherOpacity: number;
}

export interface BillboardTableData extends ArtRow {
  readonly soundID: number;
  readonly titleSlotName: string;
  readonly titleSpriteID: number;
  readonly xerSlotName: string;
  readonly xerSpriteID: number;
  readonly msgSpriteID: number;
  readonly mskSpriteID: number;
  readonly vagueSpriteID: number;
}

export interface BonusTableData extends Row {
  readonly componentName: string;
  readonly isHideFish: boolean;
}

export interface Bonus3DTableData extends Row {
  readonly componentName: string;
}

export interface BroadcastTableData extends Row {
  readonly componentName: string;
  readonly resID: number;
  readonly x: number;
  readonly y: number;
  readonly animationIn: string;
  readonly symbolSlotName: string;
  /**
   * A pattern from which an icon's name is made, not a finished name.
   */
  readonly symbolIconNameFormat: string;
  readonly lifeTime: number;
  readonly nameSlotName: string;
  readonly nameLabelID: number;
  readonly scoreSlotName: string;
  readonly scoreLabelID: number;
  readonly oddsSlotName: string;
  readonly oddsLabelID: number;
  readonly soundID: number;
  readonly textI18nID: number;
  readonly richTextID: number;
}

/**
 * The target is given by `symbolID`; the row's own `id` is a separate number, so finding the entry
 * for a target means searching by that column.
 */
export interface BonusAssetSymbolIDTableData {
  readonly id: number;
  readonly symbolID: number;
  /** The bonus bundle without which the target can't be shown: 1 or 2. */
  readonly order: number;
}

export interface BattleEffectTableData extends NotedRow {
  /**
   * Tells how `resID` is to be read, by the numbers of BaseResourceTypeEnum: with 1 it is the id
   * of a spine, with 2 that of a prefab. Changing one without the other points to a different kind
   * of thing.
   */
  readonly resType: number;
  readonly resID: number;
  readonly posPrefabName: string;
}

export const PRESENTATION_TABLES = {
  CoinConfig: single<ResultPoolRow>(),
  CriticalConfig: single<ResultPoolRow>(),
  PerformanceConfig: single<ResultPoolRow>(),
  Performance3DConfig: single<ResultPoolRow>(),
  Coin3DConfig: single<Coin3DConfigTableData>(),
  MedalConfig: single<MedalConfigTableData>(),
  ScoreConfig: single<ScoreConfigTableData>(),
  EffectConfig: single<PoolRow>(),
  Effect3DConfig: single<PoolRow>(),
  BillboardConfig: single<PoolRow>(),
  BonusConfig: single<BonusConfigTableData>(),
  Bonus3DConfig: single<Bonus3DConfigTableData>(),
  BroadcastConfig: single<BroadcastConfigTableData>(),
  Coin: rows<CoinTableData>(),
  Coin3D: rows<Coin3DTableData>(),
  Medal: rows<MedalTableData>(),
  Score: rows<ScoreTableData>(),
  Critical: rows<CriticalTableData>(),
  Performance: rows<PerformanceTableData>(),
  Performance3D: rows<Performance3DTableData>(),
  Effect: rows<EffectTableData>(),
  Effect3D: rows<Effect3DTableData>(),
  Billboard: rows<BillboardTableData>(),
  Bonus: rows<BonusTableData>(),
  Bonus3D: rows<Bonus3DTableData>(),
  Broadcast: rows<BroadcastTableData>(),
  BonusAssetSymbolID: rows<BonusAssetSymbolIDTableData>(),
  BattleEffect: rows<BattleEffectTableData>(),
};
