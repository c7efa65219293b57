/*
 * Describes the tables for bullets: how they look and fly, what they cost, and which behaviour
 * belongs to each phase from init to die. Bullets are numbered in two ways, by look in
 * BulletTableEnum and by price in BulletTypeTableEnum, and the two must not be mixed, as 11 occurs
 * in both. A BulletStrategy row holds an id for each phase, which leads to a row in the strategy
 * table of that phase. BULLET_TABLES gives each table its row type and says whether it is read by
 * id or has one row that needs none.
 */
import {
  rows,
  single,
  type Row,
  type NotedRow,
  type ClassRow,
  type ArtRow,
  type FieldRow,
  type PoolRow,
} from './table';

/** Kinds of bullets by what they look like and how they fly. Each cannon has its own. */
export const BulletTableEnum = {
  NormalBullet: 11,
  AimBullet: 21,
  BazookaBullet: 31,
  AimBazookaBullet: 41,
  TigerBullet: 51,
  AimTigerBullet: 61,
  DragonBullet: 71,
  AimDragonBullet: 81,
  BGBullet: 99,
} as const;
/** Kinds of bullets by their price, as requests name them. */
export const BulletTypeTableEnum = {
  NormalBullet: 0,
  Bazooka: 5,
  JackpotBullet: 6,
  Bullet_08: 8,
  OddsRange: 9,
  Bullet_10: 10,
  Bullet_11: 11,
  Bullet_12: 12,
  Bullet_13: 13,
} as const;
/**
 * Compare states by name: Null is -1 and so passes a plain truth test, while None is 0 and
 * doesn't. FrzMove and PreDie have higher numbers than Die, so a test such as state >= Die takes
 * them in too.
 */
export const BulletStateTableEnum = {
  Null: -1,
  None: 0,
  Init: 1,
  Idle: 2,
  Move: 3,
  Hit: 4,
  Die: 5,
  FrzMove: 6,
  PreDie: 7,
} as const;
/**
 * Made from the enum's values, so it is the union of the numbers -1 to 7, and a new state joins it
 * by itself.
 */
export type BulletState = (typeof BulletStateTableEnum)[keyof typeof BulletStateTableEnum];
/**
 * A strategy's number counts only within its phase: 3 is Arc3D for moving but Dragon3D for dying,
 * and 2 is Normal3D for hitting but Drill for the phase PreDie.
 */
export const BulletInitStrategyTypeTableEnum = { Normal: 1, Normal3D: 2, BG: 99 } as const;
export const BulletIdleStrategyTypeTableEnum = { Normal: 1, Normal3D: 2, BG: 99 } as const;
export const BulletMoveStrategyTypeTableEnum = { Normal: 1, Normal3D: 2, Arc3D: 3, BG: 99 } as const;
export const BulletHitStrategyTypeTableEnum = { Normal: 1, Normal3D: 2, BG: 99 } as const;
export const BulletDieStrategyTypeTableEnum = { Normal: 1, Normal3D: 2, Dragon3D: 3, Tiger3D: 4, BG: 99 } as const;
/**
 * This phase and PreDie have no BG entry, unlike the five above, so 99 isn't among their ids.
 */
export const BulletFrzMoveStrategyTypeTableEnum = { Normal: 1, Drill: 2 } as const;
export const BulletPreDieStrategyTypeTableEnum = { Normal: 1, Drill: 2 } as const;
export const BulletCountTableEnum = { Bazooka: 1 } as const;
export const BulletTipTableEnum = { GENERAL: 1, FREE_BULLET: 2 } as const;
export const DrillConfigTableEnum = { Normal: 1 } as const;

export interface BulletTableData extends Row {
  readonly componentName: string;
  readonly fortID: number;
  readonly bulletType: number;
  readonly groupLayer: number;
  readonly scale: number;
  readonly otherScale: number;
  readonly timeScale: number;
  readonly otherTimeScale: number;
  readonly speed: number;
  /** It ends when the server has answered. */
  readonly isSyncRecycle: boolean;
  readonly rotationSpeed: number;
  /** Seconds from the shot until it is seen. */
  readonly delayTime: number;
  readonly moveSoundID: number;
  readonly hitWallSoundID: number;
  readonly hitSoundID: number;
  readonly dieSoundID: number;
  readonly isAlphaByOther: boolean;
  readonly isSoundByOther: boolean;
  readonly collisionRectangleHeight: number;
  readonly collisionRectangleWidth: number;
  readonly moveLabelName: string;
  readonly dieMoveLabelName: string;
  /** `Effect3D`; 0 for no net. */
  readonly netEffectID: number;
  readonly isRandomRotationByNet: boolean;
  readonly randomRotationRangeByNet: number;
  readonly isRandomPointByNet: boolean;
  readonly randomPointRangeByNet: number;
  readonly isRotationByBullet: boolean;
  /**
   * A list, where the net and the bullet's end have one effect id each.
   */
  readonly hitEffectIDArray: readonly number[];
  /**
   * Unlike the net, this effect and the die effect have no column for the range of their rotation,
   * only for that of their point.
   */
  readonly isRandomRotationByHitEffect: boolean;
  readonly isRandomPointByHitEffect: boolean;
  readonly randomPointRangeByHitEffect: number;
  readonly dieEffectID: number;
  readonly isRandomRotationByDieEffect: boolean;
  readonly isRandomPointByDieEffect: boolean;
  readonly randomPointRangeByDieEffect: number;
  readonly bulletResType: number;
  readonly bulletResID: number;
  readonly missTipID: number;
}

/**
 * What a shot costs and how its number and winnings are handled, kept apart from the bullet's
 * look. With a betRatio of 5, a shot at a bet of 2 costs 10.
 */
export interface BulletTypeTableData extends Row {
  readonly name: string;
  /** A shot costs so many bets. */
  readonly betRatio: number;
  readonly isExtraBet: boolean;
  readonly defaultCount: number;
  /** Its number is free again once the server has answered. */
  readonly isRecycleSN: boolean;
  readonly isRange: boolean;
  readonly isBundle: boolean;
  readonly isFree: boolean;
  /** What its bullets win is added up and shown at the end. */
  readonly isAccWin: boolean;
  readonly csFireType: number;
  readonly csHitType: number;
  readonly hitHandleType: number;
  readonly frzPct: number;
  readonly frzTime: number;
}

/**
 * The columns cover the states from Init to PreDie; Null and None have no strategy. Each holds an
 * id for the table of its own phase: a moveStrategyType of 3 means Arc3D and is looked up in
 * BulletMoveStrategyType.
 */
export interface BulletStrategyTableData extends Row {
  readonly initStrategyType: number;
  readonly idleStrategyType: number;
  readonly moveStrategyType: number;
  readonly hitStrategyType: number;
  readonly dieStrategyType: number;
  readonly frzMoveStrategyType: number;
  readonly preDieStrategyType: number;
}

export interface BulletComponentTableData extends Row {
  readonly componentNameArray: readonly string[];
}

/**
 * Read as a single row: the getter takes no id and returns the first row, so rows added behind it
 * are not seen through it.
 */
export interface BulletConfigTableData extends PoolRow {
  readonly shiftX: number;
  readonly shiftMinZ: number;
  readonly shiftMaxZ: number;
  readonly s102ShiftMinZ: number;
  readonly s102ShiftMaxZ: number;
}

export interface BulletCountTableData extends ArtRow {
  readonly isAlphaByOther: boolean;
  readonly otherOpacity: number;
  readonly changeElapsedTime: number;
  readonly retriggerElapsedTime: number;
  readonly normalChangeElapsedTime: number;
  readonly viewHandle: string;
}

export interface BulletCountSetTableData extends NotedRow {
  readonly bulletCountID: number;
}

export interface BulletTipTableData extends Row {
  readonly componentName: string;
  readonly richTextID: number;
  readonly i18nLabelID: number;
}

/**
 * Also a single row, so its id isn't used to find it, while BulletRangeHitSymbol is looked up by
 * id.
 */
export interface BulletRangeHitConfigTableData {
  readonly id: number;
  readonly radius: number;
  readonly hitCount: number;
  readonly maxRangeHitOrder: number;
}

export interface BulletRangeHitSymbolTableData extends NotedRow {
  readonly canRangeHit: boolean;
  readonly rangeHitOrder: number;
}

export interface BulletSCFireConfigTableData {
  readonly id: number;
  readonly scFireBullet: number;
}

export interface BulletSCFireTableData {
  readonly id: number;
  readonly className: string;
}

export interface DrillConfigTableData extends Row {
  readonly coinSoundID: number;
  readonly isCoinSoundShowByOther: boolean;
  readonly coinShowElapsedTime: number;
  readonly coinGainElapsedTime: number;
  readonly scoreID: number;
  readonly scoreElapsedTime: number;
  readonly medalsID: number;
  readonly medalsElapsedTime: number;
}

/**
 * Turning a single table into rows changes its getter: it then needs an id, and logs an error and
 * returns null when nothing is found, which the single getter doesn't do. The seven strategy
 * tables share ClassRow and add no columns of their own.
 */
export const BULLET_TABLES = {
  Bullet: rows<BulletTableData>(),
  BulletType: rows<BulletTypeTableData>(),
  BulletStrategy: rows<BulletStrategyTableData>(),
  BulletInitStrategyType: rows<ClassRow>(),
  BulletIdleStrategyType: rows<ClassRow>(),
  BulletMoveStrategyType: rows<ClassRow>(),
  BulletHitStrategyType: rows<ClassRow>(),
  BulletDieStrategyType: rows<ClassRow>(),
  BulletFrzMoveStrategyType: rows<ClassRow>(),
  BulletPreDieStrategyType: rows<ClassRow>(),
  BulletState: rows<Row>(),
  BulletComponent: rows<BulletComponentTableData>(),
  BulletConfig: single<BulletConfigTableData>(),
  BulletBoundary: rows<FieldRow>(),
  BulletCount: rows<BulletCountTableData>(),
  BulletCountSet: rows<BulletCountSetTableData>(),
  BulletTip: rows<BulletTipTableData>(),
  BulletRangeHitConfig: single<BulletRangeHitConfigTableData>(),
  BulletRangeHitSymbol: rows<BulletRangeHitSymbolTableData>(),
  BulletSCFireConfig: single<BulletSCFireConfigTableData>(),
  BulletSCFire: rows<BulletSCFireTableData>(),
  DrillConfig: rows<DrillConfigTableData>(),
};
