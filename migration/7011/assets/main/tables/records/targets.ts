/*
 * Holds the numbers and row types by which a target is described: its look, its motion, how it is
 * hit and how it dies. A target's id leads to its row in `Symbol` and in `SymbolStrategy`; the
 * latter holds a strategy number for each stage of its life. Such a number is in turn the id of a
 * row in that stage's own table, where `className` names the class to use. The constants give
 * names to those numbers for code, and the record at the end ties the tables to their row types.
 */
import {
  rows,
  single,
  type Row,
  type NotedRow,
  type ClassRow,
  type NotedClassRow,
  type FieldRow,
  type PoolRow,
} from './table';

/** The targets' ids, which also name their rows in all tables that have one for each target. */
export const SymbolTableEnum = {
  Symbol0: 0,
  Symbol1: 1,
  Symbol2: 2,
  Symbol3: 3,
  Symbol4: 4,
  Symbol5: 5,
  Symbol6: 6,
  Symbol7: 7,
  Symbol8: 8,
  Symbol9: 9,
  Symbol10: 10,
  Symbol11: 11,
  Symbol12: 12,
  Symbol13: 13,
  Symbol14: 14,
  Symbol15: 15,
  Symbol16: 16,
  Symbol17: 17,
  Symbol18: 18,
  Symbol_100: 100,
  Symbol_101: 101,
  Symbol102: 102,
  Symbol103: 103,
  Symbol_104: 104,
  Symbol200: 200,
  Symbol300: 300,
  Symbol301: 301,
} as const;
/**
 * `None` is 0 and so falsy, while `Null` is -1 and truthy. Compare with the members instead of
 * testing a state for truth.
 */
export const SymbolStateTableEnum = { Null: -1, None: 0, Init: 1, Idle: 2, Move: 3, Hit: 4, Die: 5, Hurt: 6 } as const;
/**
 * The union of the values above, -1 to 6, so a new state added there is taken up here by itself.
 */
export type SymbolState = (typeof SymbolStateTableEnum)[keyof typeof SymbolStateTableEnum];
/** How a result is judged for a target. */
export const SymbolDieTypeTableEnum = { Death: 1, Freeze: 2, Immortal: 3, Bounty: 4, DeathSp: 5 } as const;
export const SymbolShapeTypeTableEnum = {
  Line: 1,
  Circle: 2,
  Rect: 3,
  Diamond: 4,
  Convex: 5,
  Cross: 6,
  Arrow: 7,
} as const;
export const SymbolRangeHitTableEnum = { Priestess: 1 } as const;
/**
 * A number means something only within its own stage: 4 is `Symbol1003D` for idling, `Symbol1013D`
 * for moving and `Bazooka3D` for a hit.
 */
export const SymbolInitStrategyTypeTableEnum = { Normal: 1, Normal3D: 2, Path3D: 3 } as const;
export const SymbolIdleStrategyTypeTableEnum = { Normal: 1, Normal3D: 2, Path3D: 3, Symbol1003D: 4 } as const;
export const SymbolMoveStrategyTypeTableEnum = {
  Normal: 1,
  Normal3D: 2,
  Path3D: 3,
  Symbol1013D: 4,
  Symbol1043D: 5,
} as const;
export const SymbolHitStrategyTypeTableEnum = {
  Normal: 1,
  Normal3D: 2,
  Path3D: 3,
  Bazooka3D: 4,
  Symbol1013D: 5,
  Symbol1043D: 6,
} as const;
/**
 * Numbered unlike the stages before it: here and for dying 2 is `Pause` and `Normal3D` is 4,
 * whereas for init, idle, move and hit `Normal3D` is 2.
 */
export const SymbolHurtStrategyTypeTableEnum = { Normal: 1, Pause: 2, Path3D: 3, Normal3D: 4, Symbol1043D: 5 } as const;
export const SymbolDieStrategyTypeTableEnum = {
  Normal: 1,
  Pause: 2,
  Path3D: 3,
  Normal3D: 4,
  PopUp3D: 5,
  Firecracker3D: 6,
  Symbol1013D: 7,
  Symbol1043D: 8,
  S102: 9,
} as const;
/** How a member of a team is placed beside its leader. */
export const SymbolNormalMoveStrategyTypeTableEnum = {
  FollowDiffusionCircle: 1,
  FollowDiffusionGeneral: 2,
  FollowLineCircle: 3,
  FollowLineGeneral: 4,
  ImitateDiffusionCircle: 5,
  ImitateDiffusionGeneral: 6,
  ImitateLineCircle: 7,
  ImitateLineGeneral: 8,
  FullScreen: 9,
  FollowLineGeneral3D: 10,
} as const;
/**
 * Jumps from 6 to 10, so the values can't be walked as a plain range; `memberName` gives undefined
 * for 7, 8 and 9.
 */
export const SymbolFaceVectorTypeTableEnum = {
  NormalFaceVector: 1,
  NoRotationFaceVector: 2,
  FixedFaceVector: 3,
  AnimationDirectionFaceVector: 4,
  RotationFaceVector: 5,
  AnimationPositionFaceVector: 6,
  Normal3DFaceVector: 10,
  NoRotation3DFaceVector: 11,
  Rotation3DAxisYFaceVector: 12,
} as const;
/**
 * Begins at 1, as a `lockPointType` of 0 needs no strategy: it means the target's own place and
 * the shift.
 */
export const SymbolLockPointStrategyTypeTableEnum = { RootNode: 1, LockComp: 2 } as const;

/**
 * The columns don't share one unit of time. `speed` counts per frame of 1/60 s and `rotation` per
 * second: a speed of 2 makes 120 in a second, while a rotation of 90 needs four seconds for a full
 * turn.
 */
export interface SymbolTableData extends Row {
  readonly componentName: string;
  readonly payout: string;
  readonly groupLayer: number;
  readonly scale: number;
  /** Path travelled in a frame of 1/60 s. A team swims as fast as its leader. */
  readonly speed: number;
  readonly x: number;
  readonly y: number;
  readonly z: number;
  /** Between the members of a team: ahead, aside and in height. */
  readonly spaceX: number;
  readonly spaceY: number;
  readonly spaceZ: number;
  /**
   * One of `SymbolFaceVectorTypeTableEnum`, and the id of a row in `SymbolFaceVectorType`.
   */
  readonly faceVectorType: number;
  /** Degrees a second, for those that spin. */
  readonly rotation: number;
  /**
   * Type and number of the model, the pair that `AnimationNode.setData` takes. `ArtRow` has the
   * same pair under other names, so this row can't stand in for one.
   */
  readonly symbolResType: number;
  readonly symbolResID: number;
  readonly moveLabelName: string;
  readonly moveAnimations: readonly string[];
  /** Places in `moveAnimations`, which then play in this order instead of `moveLabelName`. */
  readonly animationSequence: readonly number[];
  readonly useMultiAnimation: boolean;
  readonly dieLabelName: string;
  readonly isUpgrade: boolean;
  readonly isHitShake: boolean;
  /** A hit lets the clip jump ahead by about this part of its length. */
  readonly hitShakeDenominator: number;
  readonly isHitFilter: boolean;
  readonly hitFilterDataID: number;
  readonly bgmSoundID: number;
  /** 0: where it is, and the shift. */
  readonly lockPointType: number;
  readonly lockPointShiftX: number;
  readonly lockPointShiftY: number;
  readonly lockPointShiftZ: number;
  /**
   * This and the next column point to two different tables, `SymbolCheckHitStrategyType` and
   * `TouchCheckHitStrategyType`. Neither has constants here.
   */
  readonly symbolCheckHitType: number;
  readonly touchCheckHitType: number;
  readonly scSyncCheckExist: boolean;
  readonly downBoundary: number;
  readonly downOutSpeed: number;
  /** While it is outside the field. */
  readonly outScale: number;
  readonly pauseTime: number;
  readonly dieEffect3D: number;
  readonly dieSound: number;
  /**
   * Id of a row in `SpeakSoundGroup`, which holds a whole group of lines, not of a single sound.
   */
  readonly speakSoundGroupID: number;
  /** Of the net that opens on it. */
  readonly hitScale: number;
  readonly hitRenderTime: number;
  /** How it sways, by axis: how fast, and how far. */
  readonly offsetSpeedX: number;
  readonly offsetSpeedY: number;
  readonly offsetSpeedZ: number;
  readonly offsetX: number;
  readonly offsetY: number;
  readonly offsetZ: number;
  readonly tigerOffsetPosY: number;
  readonly dragonOffsetPosY: number;
  readonly deathY: number;
  /** All that swims together costs no more than `costLimit`. */
  readonly cost: number;
  readonly shadowType: number;
  readonly shadowScaleX: number;
  readonly shadowScaleZ: number;
}

/**
 * The pool's `moduleLimit` counts only if `enableRecycleLimit` is set. `costLimit` bounds the sum
 * of the targets' `cost`: if it were 100, ten targets at 10 each would fill it.
 */
export interface SymbolConfigTableData extends PoolRow {
  readonly frostSlowSoundID: number;
  readonly costLimit: number;
}

export interface SymbolComponentTableData extends Row {
  readonly componentNameArray: readonly string[];
}

export interface SymbolSetTableData extends NotedRow {
  readonly SF_23: string;
}

export interface SymbolCheckHitStatusTableData extends NotedRow {
  readonly selfSymbolStatus: number;
  readonly otherSymbolStatus: number;
}

/**
 * `moveLabelName` and `dieLabelName` are also columns of `SymbolTableData`, so it matters which of
 * the two rows a clip's name is read from.
 */
export interface SymbolFullScreenTableData extends NotedRow {
  readonly fullScreenFeatureCollisionSlotNameArray: readonly string[];
  readonly fullScreenFeatureLockSlotName: string;
  readonly moveLabelName: string;
  readonly dieLabelName: string;
}

export interface SymbolRangeHitTableData extends Row {
  readonly rangeGroup: number;
  readonly rangeGroupNum: number;
  readonly totalNum: number;
}

export interface Symbol103ConfigTableData {
  readonly id: number;
  /** It jumps from place to place. */
  readonly jumpSec: number;
  /**
   * The places are ten separate columns counted from 1, not one list: code that picks by number
   * has to build the key, `movePosi1` to `movePosi10`. The type doesn't fix how many numbers each
   * holds.
   */
  readonly movePosi1: readonly number[];
  readonly movePosi2: readonly number[];
  readonly movePosi3: readonly number[];
  readonly movePosi4: readonly number[];
  readonly movePosi5: readonly number[];
  readonly movePosi6: readonly number[];
  readonly movePosi7: readonly number[];
  readonly movePosi8: readonly number[];
  readonly movePosi9: readonly number[];
  readonly movePosi10: readonly number[];
  readonly prefab: string;
}

export interface SymbolStrategyTableData extends Row {
  /** `SymbolDieTypeTableEnum` */
  readonly dieType: number;
  /**
   * The strategy columns are plain numbers, so the compiler won't notice a value taken from
   * another stage's constants.
   */
  readonly initStrategyType: number;
  readonly idleStrategyType: number;
  readonly moveStrategyType: number;
  readonly hitStrategyType: number;
  readonly hurtStrategyType: number;
  readonly dieStrategyType: number;
}

/**
 * Tables of plain `Row` offer just an id and names, those of `ClassRow` also a class to look up.
 * `SymbolNormalMoveStrategyType` isn't reached from `SymbolStrategy` but from a team's row, which
 * has a column of that name.
 */
export const TARGET_TABLES = {
  Symbol: rows<SymbolTableData>(),
  SymbolConfig: single<SymbolConfigTableData>(),
  SymbolComponent: rows<SymbolComponentTableData>(),
  SymbolSet: rows<SymbolSetTableData>(),
  SymbolState: rows<Row>(),
  SymbolDieType: rows<Row>(),
  SymbolShapeType: rows<Row>(),
  SymbolShadowType: rows<Row>(),
  SymbolCheckHitStatus: rows<SymbolCheckHitStatusTableData>(),
  SymbolFullScreen: rows<SymbolFullScreenTableData>(),
  SymbolRangeHit: rows<SymbolRangeHitTableData>(),
  Symbol103Config: single<Symbol103ConfigTableData>(),
  Boundary: rows<FieldRow>(),
  SymbolStrategy: rows<SymbolStrategyTableData>(),
  SymbolInitStrategyType: rows<ClassRow>(),
  SymbolIdleStrategyType: rows<ClassRow>(),
  SymbolMoveStrategyType: rows<ClassRow>(),
  SymbolHitStrategyType: rows<ClassRow>(),
  SymbolHurtStrategyType: rows<ClassRow>(),
  SymbolDieStrategyType: rows<ClassRow>(),
  SymbolNormalMoveStrategyType: rows<ClassRow>(),
  SymbolFaceVectorType: rows<ClassRow>(),
  SymbolLockPointStrategyType: rows<ClassRow>(),
  SymbolCheckHitStrategyType: rows<NotedClassRow>(),
  TouchCheckHitStrategyType: rows<NotedClassRow>(),
};
