import { packRow, type PackTables } from '../../../src/pym/capture/dispatch';
import type { CoinRow } from '../../../src/pym/capture/coin-plans';
import type { PymDisplayRecord, PymLabelRecord, PymMovieClipRecord } from '../../../src/records/pym-art';

/** The rows of a pack's tables that captures show. Columns are the packs' own; times are milliseconds, id 0 is none. */
export interface CaptureRows {
  BitmapLabelData: PymLabelRecord;
  Coin: CoinArtRow;
  DragonBones: PymDisplayRecord;
  DragonBonesFX: PieceRow & { readonly dragonBonesDataID: number; readonly animationName: string };
  Effect: EffectRow;
  ImageData: { readonly textureName: string };
  Medal: MedalRow;
  MovieClipData: PymMovieClipRecord;
  MovieClipFX: PieceRow & { readonly movieClipDataID: number };
  ParticleFX: ParticleRow;
}

/** How a capture's art and sounds reach the other players. */
export interface Shared {
  readonly isAlphaByOther: boolean;
  readonly isSoundByOther: boolean;
}

export interface CoinArtRow extends CoinRow, Shared {
  /** 2 names a movie, anything else an armature. */
  readonly resType: number;
  readonly resID: number;
  readonly animationName: string;
  /** Heard when a coin arrives. */
  readonly soundID: number;
  /** Heard when the first one springs out. */
  readonly spraySoundID: number;
  readonly effectID: number;
}

/** Art that starts together. Each list has one with the delays of its pieces. */
export interface EffectRow {
  readonly id: number;
  readonly isShowByOther: boolean;
  readonly isAlphaByOther?: boolean;
  readonly movieClipFXIDArray?: readonly number[];
  readonly movieClipFXElapsedTimeArray?: readonly number[];
  readonly dragonBonesFXIDArray?: readonly number[];
  readonly dragonBonesFXElapsedTimeArray?: readonly number[];
  readonly particleFXIDArray?: readonly number[];
  readonly particleFXElapsedTimeArray?: readonly number[];
}

export interface PieceRow {
  readonly scale?: number;
  readonly isShowByOther: boolean;
}

export interface ParticleRow extends PieceRow {
  readonly particleDataID: number;
  readonly lifeTime: number;
  /** 0 emits for the whole life. */
  readonly emitterDuration: number;
  readonly fadeInTime: number;
  readonly fadeOutTime: number;
  readonly alpha?: number;
}

export interface MedalRow extends Shared {
  readonly id: number;
  readonly resID: number;
  readonly componentName: string;
  readonly bitmapLabelID: number;
  readonly scoreSlotName: string;
  readonly fishSlotName?: string;
  /** "{0}" stands for the symbol. */
  readonly fishTextureName?: string;
  readonly msgSlotName?: string;
  readonly soundID: number;
  /** For criticals of 3, 7 and 10. */
  readonly soundIDArray?: readonly number[];
  /** The others see it where the player has a bonus game. */
  readonly isBonusMedalByOther?: boolean;
  readonly muteLangs?: readonly string[];
  readonly speakSoundGroupID?: number;
  readonly speakSoundElapsedTime?: number;
}

export const captureRow = <Name extends keyof CaptureRows>(
  tables: PackTables,
  name: Name,
  id: unknown,
): CaptureRows[Name] | undefined => packRow(tables, name, id) as CaptureRows[Name] | undefined;
