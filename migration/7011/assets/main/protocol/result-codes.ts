/*
 * What the server can say of a hit, by its codes. A hit has one mechanism ("MN_056") and any number of special features
 * ("SF_48"). The game shows some of them; the others pass through as they come.
 */
import type { BulletInfoProtocolData } from './requests';

/** Thousandths of a credit. */
type Amount = number;

export interface MagazineProtocolData {
  readonly bulletInfo: BulletInfoProtocolData;
  /** How many bullets are in it. */
  readonly count: number;
  readonly totalWin?: Amount;
}

interface Magazines {
  readonly magazines: readonly MagazineProtocolData[];
}

/** The math's state, which some results carry. */
export interface PoolData {
  readonly usedOdds: number;
  readonly fixValue: number;
  readonly spsFlag: boolean;
  readonly psFlag: boolean;
  readonly psCount: number;
  readonly poolControlType: number;
  readonly poolValue: number;
  readonly credit: number;
}

interface MechanismFields {
  readonly odds: unknown;
  readonly odd: unknown;
  readonly addMagazineBag: Magazines;
  readonly specialFeatureResults: readonly SpecialFeatureResult[];
  readonly magazineTotalWin: unknown;
  readonly ifBuffer: unknown;
  readonly ifTriggerBuffer: unknown;
  readonly targetId: unknown;
  readonly targetSN: unknown;
  readonly poolData: PoolData;
  readonly quotaEnough: unknown;
  readonly criticalFlag: unknown;
  readonly multiplier: unknown;
  /** The win of each target that was paid, divided by the bet. The target that was hit is the first. */
  readonly oddsList: readonly number[];
  readonly fishWinsList: readonly Amount[];
  readonly isCoinShow: unknown;
  readonly coinShowType: unknown;
  /** Of the blue bowl and of the green one: it grows by a level; it opens. */
  readonly isTreasureBowlShow: readonly [blue: boolean, green: boolean];
  readonly isTreasureBowlOpen: readonly [blue: boolean, green: boolean];
}

type Field = keyof MechanismFields;

/** What each mechanism has besides what all have. */
interface MechanismFieldNames {
  MN_003: 'odds';
  MN_004: 'addMagazineBag' | 'odd';
  MN_005: 'addMagazineBag' | 'odd' | 'specialFeatureResults';
  MN_006: 'odd' | 'specialFeatureResults' | 'magazineTotalWin';
  MN_007: 'specialFeatureResults';
  MN_008: 'odd' | 'specialFeatureResults' | 'magazineTotalWin';
  MN_010: 'specialFeatureResults';
  MN_011: 'odds' | 'addMagazineBag' | 'specialFeatureResults';
  MN_012: 'odds' | 'specialFeatureResults' | 'magazineTotalWin';
  MN_018: 'ifBuffer' | 'ifTriggerBuffer' | 'odd';
  MN_019: 'ifBuffer' | 'ifTriggerBuffer' | 'odd' | 'specialFeatureResults';
  MN_020: 'addMagazineBag' | 'ifBuffer' | 'ifTriggerBuffer' | 'odd' | 'specialFeatureResults';
  MN_021: 'odds' | 'specialFeatureResults' | 'targetId' | 'targetSN';
  MN_022: 'addMagazineBag' | 'odds' | 'targetId' | 'targetSN';
  MN_023: 'targetId' | 'targetSN' | 'specialFeatureResults';
  MN_024: 'addMagazineBag';
  MN_025: 'odd' | 'specialFeatureResults' | 'magazineTotalWin';
  MN_026: 'odd' | 'specialFeatureResults' | 'magazineTotalWin';
  MN_027:
    | 'addMagazineBag'
    | 'ifBuffer'
    | 'ifTriggerBuffer'
    | 'odds'
    | 'specialFeatureResults'
    | 'targetId'
    | 'targetSN';
  MN_028: 'odds' | 'specialFeatureResults' | 'magazineTotalWin';
  MN_029: 'odds' | 'poolData';
  MN_030: 'odds' | 'targetId' | 'targetSN' | 'specialFeatureResults' | 'magazineTotalWin' | 'poolData';
  MN_031: MechanismFieldNames['MN_030'];
  MN_032: MechanismFieldNames['MN_030'];
  MN_033: 'odds' | 'targetId' | 'targetSN' | 'addMagazineBag' | 'poolData';
  MN_034: 'odds' | 'targetId' | 'targetSN' | 'poolData' | 'specialFeatureResults';
  MN_035: 'odds' | 'specialFeatureResults' | 'quotaEnough';
  MN_036: 'odds' | 'specialFeatureResults' | 'quotaEnough';
  MN_037: 'odds' | 'specialFeatureResults' | 'quotaEnough' | 'magazineTotalWin';
  MN_038: 'odd' | 'addMagazineBag' | 'criticalFlag' | 'targetId' | 'targetSN' | 'multiplier' | 'quotaEnough';
  MN_039: 'odds' | 'specialFeatureResults' | 'magazineTotalWin';
  MN_040: 'odd' | 'addMagazineBag' | 'targetId' | 'targetSN' | 'quotaEnough' | 'criticalFlag';
  MN_041: 'odd' | 'targetId' | 'targetSN' | 'specialFeatureResults' | 'magazineTotalWin' | 'poolData';
  MN_049: 'odds' | 'targetId' | 'targetSN';
  MN_050: 'odds' | 'targetId' | 'targetSN' | 'specialFeatureResults';
  MN_051: 'odds' | 'specialFeatureResults';
  MN_052: 'odds' | 'specialFeatureResults';
  MN_053: 'odds' | 'targetId' | 'targetSN';
  MN_054: 'odds' | 'specialFeatureResults';
  MN_056:
    | 'oddsList'
    | 'fishWinsList'
    | 'targetId'
    | 'targetSN'
    | 'specialFeatureResults'
    | 'addMagazineBag'
    | 'isCoinShow'
    | 'coinShowType'
    | 'isTreasureBowlShow'
    | 'isTreasureBowlOpen';
  MN_057: 'specialFeatureResults';
  MN_058: MechanismFieldNames['MN_056'];
  MN_059: MechanismFieldNames['MN_056'];
}

export type MechanismCode = keyof MechanismFieldNames;

/** Of a code that isn't known beforehand. */
export interface MechanismResult extends Partial<MechanismFields> {
  /** "MN_056" */
  readonly mechanismType: string;
  readonly totalWin: Amount;
  /** Above 0 the target has died. */
  readonly hitResult?: { readonly killCount: number; readonly totalWin: Amount };
  readonly magazineBag?: Magazines;
}

/** Fields of a code may be missing: the server leaves out what doesn't apply. */
export type MechanismResults = {
  readonly [Code in MechanismCode]: Omit<MechanismResult, Exclude<Field, MechanismFieldNames[Code]>>;
};

/** Common to the games of chance that follow a hit. */
interface Board {
  /** More games of luck follow: these multipliers are shown one after the other, and the last one counts. */
  readonly multiplierFlag?: boolean;
  readonly multiplierShowList?: readonly number[];
  readonly grandFlag?: boolean;
  readonly grandWin?: Amount;
  readonly jackpotFieldNum?: unknown;
  readonly totalOdds?: number;
}

/** What the board shows: a row for each step of the multiplier's growth, after the one from before it. */
type Shown = readonly (readonly string[])[];

interface Stages {
  readonly awardOddsCount?: number;
  /** The pocket of each stage. */
  readonly awardList?: readonly number[];
  readonly totalWinRunningList?: readonly Amount[];
}

/** Those that the game shows. */
interface ShownFeatures {
  SF_15: { readonly multiplier?: number };
  SF_44: {
    readonly specialAttackType?: unknown;
    readonly awardOdds?: unknown;
    readonly specialAwardMark?: unknown;
    readonly isAwardShow?: unknown;
    readonly awardWin?: Amount;
  };
  SF_48: Board & {
    /** 0 a draw, 1 a wheel, 3 the end of a target with a bounty. */
    readonly awardType?: number;
    readonly redEnvelopeList?: Shown;
    readonly reelOddsList?: Shown;
    readonly reelChangePosition?: readonly unknown[];
    readonly pointerStopIndex?: number;
  };
  SF_49: Board & Stages & { readonly redEnvelopesList?: Shown };
  SF_50: Board &
    Stages & {
      readonly reelOddsList?: Shown;
      readonly reelChangePosition?: readonly unknown[];
      readonly pointerShowList?: readonly number[];
      readonly eachWinRunningList?: readonly Amount[];
    };
  /** Win and odds of each jump of the firecracker. */
  SF_51: {
    readonly fishWin?: readonly Amount[];
    readonly fishOdds?: readonly number[];
    readonly multiplierFlag?: boolean;
    readonly multiplier?: number;
  };
  SF_52: ShownFeatures['SF_51'] & {
    /** 0 nothing, 1 the target is hurt, 2 it dies. */
    readonly showType?: number;
    /** The targets that the lightning strikes, with the one that was hit first. */
    readonly fishID?: readonly number[];
  };
  SF_53: {
    readonly cardType?: number;
    readonly scratchedAwards?: readonly string[];
    /** The fields that win. */
    readonly awardIndex?: readonly number[];
    readonly winWithoutMultiplier?: Amount;
    readonly multiplier?: number;
  };
}

/** The fields of those that pass through. */
interface CarriedFeatures {
  SF_01: 'bulletType' | 'remainTargetBulletCount';
  SF_02: 'awardOddsCount' | 'showOdds';
  SF_03: 'awardOddsCount' | 'showOdds';
  SF_04: 'odd';
  SF_05: 'awardOrder' | 'drawBallNumber';
  SF_07: 'coinOrder' | 'drawNumber' | 'odds';
  SF_08: 'expandType' | 'location' | 'multiplyOdds' | 'showOdds';
  SF_10: 'criticalOdds';
  SF_11: 'fishResults';
  SF_12: 'showOdds' | 'showAwards';
  SF_13: 'outsideShowWins' | 'insideShowOdds' | 'weaponOdds' | 'outsideIndex' | 'insideIndex' | 'showOdds' | 'showWins';
  SF_14: 'showWins' | 'stopIndex' | 'levelUp';
  SF_16: 'coinOrder' | 'drawNumber' | 'odds';
  SF_17: 'stopIndex' | 'multiplier' | 'totalOdds' | 'showOdds';
  SF_18: 'flagUpgrade' | 'awardOrderBegin' | 'awardOrder' | 'drawBallNumber';
  SF_19:
    | 'flagPurple'
    | 'flagBang'
    | 'awardBeginOdds'
    | 'awardFinalOdds'
    | 'awardBeginWin'
    | 'awardFinalWin'
    | 'summation';
  SF_20: 'multiplier' | 'levelUpFlag' | 'levelUpId';
  SF_21: 'fishResults';
  SF_22: 'criticalFlag' | 'multiplier' | 'stopIndex' | 'beginShowOdds' | 'beginShowWin';
  SF_23: 'killFlag' | 'fishResults' | 'bombShowWin' | 'summation' | 'remainWin';
  SF_24: 'fishResults';
  SF_25: 'absorbNumber' | 'targetId';
  SF_26: 'location' | 'showOdds' | 'expandType';
  SF_27: 'fishResults' | 'multiplier';
  SF_28: 'fishResults';
  SF_29: never;
  SF_30: 'awardWin' | 'summation' | 'multiplier' | 'criticalFlag' | 'showType';
  SF_33: 'showCard' | 'basicCount';
  SF_40: 'awardWin' | 'oddsSummation';
  SF_41: 'fishResults';
  SF_45: 'showFlag' | 'originalOdds' | 'multiplier' | 'showAppearNum' | 'showStopNumIndex' | 'totalWinRunningList';
  SF_46:
    | 'showFlag'
    | 'originalOdds'
    | 'originalWin'
    | 'multiplierShowFlag1'
    | 'multiplier1'
    | 'showAppearNum'
    | 'showStopNumIndex'
    | 'totalWinRunningList'
    | 'multiplierShowFlag2'
    | 'multiplier2';
  SF_47: 'specialAttackType' | 'awardOdds' | 'specialAwardMark' | 'awardMultiplier' | 'awardTotalOdds';
}

/** Of a code that isn't known beforehand. */
export interface SpecialFeatureResult {
  /** "SF_48" */
  readonly specialFeatureType: string;
  readonly totalWin: Amount;
  /** This shot has set it off. */
  readonly flag?: boolean;
}

export type SpecialFeatureResults = {
  readonly [Code in keyof ShownFeatures]: SpecialFeatureResult & ShownFeatures[Code];
} & {
  readonly [Code in keyof CarriedFeatures]: SpecialFeatureResult &
    Readonly<Partial<Record<CarriedFeatures[Code], unknown>>>;
};

export type SpecialFeatureCode = keyof SpecialFeatureResults;
