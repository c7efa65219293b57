import type { LuckyDrawPlan } from '../pym/bonus/lucky-draw';
import type { RoulettePlan } from '../pym/bonus/roulette';
import type { TorvaneCode, TorvanePlan } from '../pym/bonus/torvane';
import type { TreasureBowlPlan } from '../pym/bonus/treasure-bowl';
import type { ServerMs, UnitText } from './authority';
import type { SourcePackId } from './source-pack';

/** What every bonus view has, whoever keeps it. `stage` is −1 before the first step. */
interface BonusProgress {
  readonly id: string;
  readonly sessionId: string;
  readonly seat: number;
  /** The captured fish; "accumulator" for a collected pot. */
  readonly fishId: string;
  readonly stage: number;
  readonly revision: number;
  readonly done: boolean;
  /** When the last step was taken; when the bonus opened, before that. */
  readonly at: ServerMs;
  /** The last pick, pointer or ingot chosen. */
  readonly choice?: number;
  readonly choices?: readonly number[];
  /** The stages were not all shown. */
  readonly presentationFinished?: true;
  readonly automaticSelectionReason?: 'departure';
}

/** "SF_34" roulette, "SF_37" treasure bowl, "SF_38" lucky draw; the others are the pick of 7004. */
export type SourceBonusCode = 'SF_34' | 'SF_37' | 'SF_38' | TorvaneCode;

/** One bonus of 7003 or 7004: a total that is already in the wallet, and how far its showing has come. */
export interface SourceBonusState extends BonusProgress {
  readonly packId: 7003 | 7004;
  readonly code: SourceBonusCode;
  /** In money units. */
  readonly reward: number;
  readonly multiple: number;
  readonly treasure?: TreasureBowlPlan;
  readonly roulette?: RoulettePlan;
  readonly torvane?: TorvanePlan;
  readonly luckyDraw?: LuckyDrawPlan;
}

export type PymWheelPath = 'direct' | 'add' | 'multiply' | 'add-multiply' | 'add-multiply-high';

/** The fortune wheel of 7001. A cell of 0 leads on to the next board; the last board's stop shows `multiple`. */
export interface PymWheelPlan {
  readonly multiple: number;
  readonly reward: number;
  readonly path: PymWheelPath;
  readonly boards: readonly (readonly number[])[];
  readonly stops: readonly number[];
  readonly upgrades: readonly string[];
}

export interface PymWheelView extends BonusProgress {
  readonly packId?: undefined;
  readonly plan: PymWheelPlan;
}

/** An interactive bonus; views of 7001 are the ones without a `packId`. */
export type PymViewState = SourceBonusState | PymWheelView;

export type PymFeatureKind = (typeof PYM_FEATURE_KINDS)[number];

export const PYM_FEATURE_KINDS = [
  'dragon-ball',
  'treasure-ship',
  'abyss',
  'fortune-wheel',
  'cooperative-dragon',
  'treasure-bowl',
  'roulette',
  'lucky-draw',
  'red-envelope',
  'large-interval-fish',
  'cooperative-god',
  'firecracker',
  'lightning',
  'storm',
  'torvane',
  'patrol-dragon',
  'lantern',
  'free-grant',
] as const;

export interface PymSourceFeature {
  readonly featureId: string;
  readonly ownerSessionId: string;
  readonly contractVersion: string;
  readonly sourceId: SourcePackId;
  readonly symbolId: number;
  readonly kind: PymFeatureKind;
  readonly revision: number;
  readonly stage: number;
  readonly done: boolean;
  readonly operationId: string;
  readonly choice?: number;
  readonly revealUnits: UnitText;
  readonly totalRevealedUnits: UnitText;
  readonly lockedTotalUnits: UnitText;
  readonly settlementOperationId: string;
  readonly settlementUnits: UnitText;
  readonly purpleUpgrade: boolean;
  readonly wheelInitialMultiple?: number;
  readonly automaticDeparture: boolean;
  readonly at?: ServerMs;
  readonly fishId?: string;
  readonly generation?: number;
  readonly torvanePearls: readonly number[];
  readonly selectedCells: readonly number[];
}

/** A feature whose presentation the authority drives itself. */
export interface PymSourcePresentation {
  readonly contract: 'pym-source-presentation-v1';
  readonly feature: PymSourceFeature;
}
