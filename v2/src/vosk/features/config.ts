import features from '../../../config/vosk-test/features.json';
import type { VoskPropType } from '../props';

/** How a player walks through a feature. */
export type VoskFeatureFlow = 'choice' | 'wheel' | 'free-shots' | 'aimed' | 'bomb-waves' | 'growth' | 'display';
/** When its amount counts as paid: at its end, with each shot, or with the capture that brought it. */
export type VoskRewardTiming = 'end' | 'per-shot' | 'included';

export interface VoskFeatureRule {
  readonly kind: string;
  readonly flow: VoskFeatureFlow;
  readonly rewardTiming: VoskRewardTiming;
  /** The hosted game's own number of the feature. */
  readonly bonusCode?: number;
  readonly choices?: number;
  readonly rounds?: number;
  readonly shots?: number;
  /** The weapon that the feature lends. */
  readonly weaponId?: number;
  readonly timeoutMs: number;
  readonly evidence: string;
  readonly gaps: readonly string[];
}

export interface VoskPelkoPropRule {
  readonly type: VoskPropType;
  readonly cooldownMs: number;
  readonly durationMs: number;
  readonly evidence: string;
}

/** A meter that paid shots fill. */
export interface VoskLuckyRule {
  readonly sourceId: number;
  readonly eventCode: number;
  readonly meterShots: number;
  /** The award's share of the return. */
  readonly budgetBps: number;
  readonly closePolicy: string;
  readonly enabled: boolean;
  readonly provenance: string;
  readonly evidence: string;
}

export interface VoskFeaturesConfig {
  readonly schema: number;
  readonly version: string;
  readonly provenance: string;
  readonly targetRtpBps: number;
  readonly games: readonly {
    readonly sourceId: number;
    readonly productId: string;
    readonly features: readonly VoskFeatureRule[];
  }[];
  readonly pelkoProps: readonly VoskPelkoPropRule[];
  readonly luckyBonus: readonly VoskLuckyRule[];
  readonly gaps: readonly string[];
}

/** The rules that presentations and the local authority go by. */
export const VOSK_FEATURES = features as VoskFeaturesConfig;
