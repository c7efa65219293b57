import type { SourceOf } from '../primitives/sources';
import type { Point } from './geometry';
import type { PymDisplayRecord, PymMovieClipRecord } from './pym-art';

/** World units in one unit of the 960x540 plane that the second family's games and their art are made for. */
export const SOURCE_SCALE = 4 / 3;

/**
 * One game of the second family as its own tables describe it. Lengths are in the game's own plane; speeds are per
 * second unless said otherwise.
 */
export interface SourcePackRecord {
  readonly schema: 1;
  /** "dragon7001-v1"; also the `gamePack` of a room's world record. */
  readonly id: string;
  readonly sourceId: SourcePackId;
  readonly symbols: readonly SourcePackSymbol[];
  readonly paths: readonly SourcePackPath[];
}

export type SourcePackId = SourceOf<'pym'>;

export interface SourcePackSymbol {
  readonly id: number;
  /** Species key, "dragon7003_10". */
  readonly key: string;
  /** "7003:10" */
  readonly payoutKey: string;
  readonly name: string;
  readonly kind: SymbolKind;
  readonly payout: SymbolPayout;
  readonly geometry: {
    readonly coordinateSpace: 'original-960x540';
    readonly width: number;
    readonly height: number;
    readonly scale: number;
    readonly collider: Collider;
    readonly hitStrategyId: number;
  };
  readonly motion: {
    /** Per frame, at 60 frames a second. */
    readonly sourceSpeed: number;
    readonly sourcePixelsPerSecond: number;
    readonly faceVectorType: FacingRule;
    readonly faceStrategy?: 'NormalFaceVector';
    /** Spin per frame, for facing rule 5. */
    readonly rotation: number;
  };
  readonly art: SymbolArt;
  readonly dispatch: SymbolDispatch;
  readonly sourceSymbol: SourceSymbolRow;
}

export type SymbolKind = 'fish' | 'boss' | 'special' | 'weapon' | 'season';

export type SymbolPayout =
  | { readonly kind: 'fixed'; readonly multiple: number }
  | { readonly kind: 'range'; readonly min: number; readonly max: number };

export interface Collider {
  readonly type: 'rectangle';
  readonly width: number;
  readonly height: number;
  readonly offsetX: number;
  readonly offsetY: number;
}

/** 1 turns with the heading, 2 only looks left or right, 3 turns without mirroring, 5 spins, 6 has a label a side. */
export type FacingRule = 1 | 2 | 3 | 4 | 5 | 6;

export type SymbolArt =
  | { readonly type: 'movieclip'; readonly config: PymMovieClipRecord }
  | { readonly type: 'dragonbones'; readonly config: PymDisplayRecord };

/** What a hit may bring, by bullet type. */
export interface SymbolDispatch {
  /** The message kind, "MN_003", or "NULL". */
  readonly brannByBullet: Readonly<Record<string, string>>;
  readonly allowedByBullet: Readonly<Record<string, readonly string[]>>;
  readonly bonusByMechanism: Readonly<Record<string, readonly number[]>>;
}

/** The game's own row. The presentation reads the labels, the death, hit and frost columns; the rest travels along. */
export interface SourceSymbolRow {
  readonly id: number;
  readonly enumNote: string;
  readonly enumName: string;
  readonly componentName: string;
  readonly payout: string;
  readonly groupLayer: number;
  readonly scale: number;
  readonly speed: number;
  readonly width: number;
  readonly height: number;
  readonly spaceWidth: number;
  readonly spaceHeight: number;
  readonly collisionRectangleOffsetX: number;
  readonly collisionRectangleOffsetY: number;
  readonly collisionRectangleWidth: number;
  readonly collisionRectangleHeight: number;
  readonly faceVectorType: FacingRule;
  readonly rotation: number;
  readonly symbolResType: number;
  readonly symbolResID: number;
  readonly moveLabelName: string;
  /** Death fade, in milliseconds. */
  readonly fadeoutTime: number;
  readonly dieLabelName: string;
  readonly stoneLabelName: string;
  readonly isHitShake: boolean;
  readonly hitShakeDenominator: number;
  readonly isHitFilter: boolean;
  readonly hitFilterDataID: number;
  readonly bgmSoundID: number;
  readonly speakSoundGroupIDByNormalBullet: number;
  readonly speakSoundGroupIDBySpecalBullet: number;
  readonly frzSpeed: number;
  /** While frozen: frames a second of a movie, time scale of an armature. */
  readonly frzPlaySpeed: number;
  readonly afterFrzLock: number;
  readonly frzFilterDataID: number;
  readonly frzEffectDBId: number;
  readonly frzEffectScale: number;
  readonly lockPointType: number;
  readonly lockPointShiftX: number;
  readonly lockPointShiftY: number;
  readonly symbolCheckHitType: number;
  readonly touchCheckHitType: number;
  readonly isDragon?: boolean;
}

/** Type 0 is steered from point to point; any other is a cubic Bézier curve. */
export interface SourcePackPath {
  readonly id: number;
  readonly type: number;
  readonly controlPoints: readonly [Point, Point, Point, Point];
}
