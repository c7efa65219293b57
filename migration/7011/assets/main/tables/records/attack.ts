/*
 * Describes the tables behind shooting: attack modes, the buttons that lead from one to another,
 * which symbols can be shot, and the lock and fire signs. The enums name ids, the interfaces give
 * the columns of a row, and ATTACK_TABLES ties each table name to its row type and shape. The
 * shape decides how TableProxy reads a table: rows by id alone, map by id and key number. No rows
 * are held here; they are filled in at run time.
 */
import { map, rows, type Row, type NotedRow, type ClassRow, type ArtRow } from './table';

/**
 * Ids of modes, with gaps between them, so they are looked up and not used as positions. The
 * groups line up: 102, 106 and 108 are 100 above the click modes 2, 6 and 8, and 203 and 204 are
 * 200 above 3 and 4.
 */
export const AttackModeTableEnum = {
  OneFireByClickSymbol: 1,
  ContFireByClickSymbol: 2,
  BazookaOneFireByClickBGAttack: 3,
  BazookaContFireByClickSymbol: 4,
  TigerOneFireByClickSymbol: 5,
  TigerContFireByClickSymbol: 6,
  DragonOneFireByClickSymbol: 7,
  DragonContFireByClickSymbol: 8,
  OneFireByClickBGBackup: 99,
  ContFireByAIAttack: 102,
  TigerContFireByAIAttack: 106,
  DragonContFireByAIAttack: 108,
  BazookaOneFromAIFireByClickBGAttack: 203,
  BazookaContFromAIFireByClickSymbol: 204,
} as const;
/**
 * The numbers match the key columns of ButtonMapRow: AiBtn is 4, so the mode it leads to is in
 * key4.
 */
export const AttackButtonTableEnum = { AimBtn: 1, Extra01Btn: 2, Extra02Btn: 3, AiBtn: 4 } as const;
/**
 * Compare with Normal itself: Frz and LevelUp are above zero too, yet only Normal lets a symbol be
 * shot.
 */
export const BaseAttackControlTypeEnum = { None: 0, Normal: 1, Frz: 2, LevelUp: 3 } as const;
export const AttackLockSignTableEnum = { Fixed: 1 } as const;
export const AttackFireSignConfigTableEnum = { FireSign: 1 } as const;

export interface AttackModeTableData extends ClassRow {
  readonly isNoBullet: boolean;
  readonly isAIMode: boolean;
  readonly isAimMode: boolean;
  readonly isExtra: boolean;
  /** When its target is gone it takes the next. */
  readonly isAimNext: boolean;
  readonly isLockBet: boolean;
  readonly isTargetSymbol: boolean;
  /** The cannon for each level of the bet. */
  readonly betLevelFortIDs: readonly number[];
  /** Milliseconds, as all times here. */
  readonly manualBufferTime: number;
  readonly autoBufferTime: number;
  readonly changeElapsedTime: number;
  readonly normalChangeElapsedTime: number;
  readonly elapsedShootTime: number;
}

/**
 * A map with a single cell, read with key 0: a row with id 5 and key0 2 gives mode 2 for machine
 * 5.
 */
export interface AttackModeDefaultMapTableData extends NotedRow {
  /** The mode whose row the default mode takes over on the machine `id`. */
  readonly key0: number;
}

export interface AttackModeNextTableData extends Row {
  readonly isCanNext: boolean;
}

/**
 * The cells start at key1. With no key0 in the rows, asking for key 0 logs an error and gives
 * null.
 */
export interface CleanAutoFindAttackModeMapTableData extends NotedRow {
  readonly key1: number;
  readonly key2: number;
  readonly key3: number;
  readonly key4: number;
  readonly key5: number;
  readonly key6: number;
  readonly key7: number;
  readonly key8: number;
  readonly key9: number;
}

export interface AttackButtonTableData extends ArtRow {
  readonly typeByAutoPlayProtocol: number;
  readonly enable: boolean;
  readonly positionX: number;
  readonly positionY: number;
  readonly idleAnimationName: string;
  readonly runAnimationName: string;
  readonly disableAnimationName: string;
  readonly disableFilterColor: string;
  readonly areaSlotName: string;
  readonly areaWidth: number;
  readonly areaHeight: number;
  readonly idleWordSlotName: string;
  readonly idleWordSpriteID: number;
  readonly runWordSlotName: string;
  readonly runWordSpriteID: number;
  readonly disableWordBoneName: string;
  readonly disableWordSpriteID: number;
  readonly fxResID: number;
  readonly fxAnimationName: string;
  readonly betWordBoneName: string;
  readonly betBitmapLabelID: number;
  /** Whose price the button shows. */
  readonly bulletTypeID: number;
  readonly hideMachineTypeArray: readonly number[];
}

export interface AttackButtonFortTableData extends NotedRow {
  readonly enableAI: boolean;
  readonly enableAimByAutoPlayProtocol: boolean;
  readonly enableAim: boolean;
  readonly enableExtra01: boolean;
  readonly enableExtra02: boolean;
}

/**
 * Shared by the On and Off maps of the buttons. A 0 is a real answer, since the getter passes over
 * only null and undefined; a cell that is missing gives null instead and logs an error.
 */
export interface ButtonMapRow extends NotedRow {
  /** The mode to which the button of this number leads from the mode `id`; 0 changes nothing. */
  readonly key1: number;
  readonly key2: number;
  readonly key3: number;
  readonly key4: number;
}

/**
 * Registered as rows although its columns differ by bullet type, so the getter returns the whole
 * row and the caller picks the column. The numbers are those of BulletTypeTableEnum: bulletType5
 * is for Bazooka. Types such as 6 and 9 have no column.
 */
export interface AttackControlSymbolTableData extends NotedRow {
  /** Only what is `Normal` can be shot with bullets of this type. */
  readonly bulletType0: number;
  readonly bulletType5: number;
  readonly bulletType11: number;
  readonly bulletType12: number;
}

export interface AttackControlCanHitConfigTableData extends NotedRow {
  readonly attackControlCanHitStatus: number;
}

export interface AttackLockSignTableData extends Row {
  readonly componentName: string;
  readonly viewHandle: string;
}

export interface AttackLockSignSetTableData extends NotedRow {
  /** 0 for none. */
  readonly lockSignID: number;
}

export interface AttackLockSignSymbolTableData extends Row {
  readonly upScale: number;
  readonly downScale: number;
}

export interface AttackFireSignConfigTableData extends Row {
  readonly resType: number;
  readonly resID: number;
  readonly animationLabels: readonly string[];
  readonly isLoop: boolean;
}

/**
 * The keys are table names as the package spells them. TableProxy makes its members from such
 * names: AttackMode becomes getAttackModeTableData and attackModeTableDataArray. A renamed key
 * therefore renames both and no longer finds its data.
 */
export const ATTACK_TABLES = {
  AttackMode: rows<AttackModeTableData>(),
  AttackModeDefaultMap: map<AttackModeDefaultMapTableData>(),
  AttackModeNext: rows<AttackModeNextTableData>(),
  CleanAutoFindAttackModeMap: map<CleanAutoFindAttackModeMapTableData>(),
  AttackButton: rows<AttackButtonTableData>(),
  AttackButtonFort: rows<AttackButtonFortTableData>(),
  AttackButtonOnAttackModeMap: map<ButtonMapRow>(),
  AttackButtonOffAttackModeMap: map<ButtonMapRow>(),
  AttackControlType: rows<Row>(),
  AttackControlSymbol: rows<AttackControlSymbolTableData>(),
  AttackControlCanHitConfig: rows<AttackControlCanHitConfigTableData>(),
  AttackLockSign: rows<AttackLockSignTableData>(),
  AttackLockSignSet: rows<AttackLockSignSetTableData>(),
  AttackLockSignSymbol: rows<AttackLockSignSymbolTableData>(),
  AttackFireSignConfig: rows<AttackFireSignConfigTableData>(),
};
