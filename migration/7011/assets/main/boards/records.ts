/*
 * What a board is played with, and which board a hit opens. The lists of prizes are texts: one row as the board opens, and one
 * after each multiplier. A prize is an amount (draws) or odds (wheels), or the name of a jackpot: "major", "major*2".
 */
import type { Mirror7011PanelKind, SPECIAL_KINDS } from '../../../../../v2/src/mirror7011/specials/kinds';
import { getSpecialFeatureResultByName, type SCSyncProtocolData, type SpecialFeatureResult } from '../protocol/sync';
import { BonusTableEnum, MedalTableEnum } from '../tables/records';

type Rows = readonly (readonly string[])[];

/** Amounts are thousandths of a credit. */
export interface BoardRecord {
  /** "SF_48" */
  readonly specialFeatureType: string;
  readonly totalWin: number;
  readonly odds: number;
  readonly grandFlag: boolean;
  readonly grandWin: number;
  readonly multiplierFlag: boolean;
  /** What each step of the growth multiplies by. */
  readonly multiplierShowList: readonly number[];
}

/** Of boards with several awards. */
interface Awards {
  readonly awardOddsCount: number;
  readonly awardList: readonly number[];
  readonly totalWinRunningList: readonly number[];
}

export interface DrawExtraData extends BoardRecord {
  readonly awardType: number;
  /** A column for each pick, in the order of the picks. */
  readonly drawList: Rows;
  /** The pockets that the player has opened so far. */
  readonly clickedList: number[];
}
export interface GoldDrawExtraData extends Omit<DrawExtraData, 'awardType'>, Awards {}

export interface RouletteExtraData extends BoardRecord {
  readonly awardType: number;
  /** A column for each pocket of the wheel. */
  readonly wheelList: Rows;
  readonly pointerStopIndex: number;
  readonly reelChangePosition: readonly unknown[];
}
export interface GoldRouletteExtraData extends Omit<RouletteExtraData, 'awardType' | 'pointerStopIndex'>, Awards {
  /** Where the pointers stop. */
  readonly pointerShowList: readonly number[];
  readonly eachWinRunningList: readonly number[];
}

/** Boards of others open their pockets by themselves. */
interface Replayed {
  readonly drawOrder: readonly number[];
}
export type DrawMedalExtraData = DrawExtraData & Replayed;
export type GoldDrawMedalExtraData = GoldDrawExtraData & Replayed;
export type RouletteMedalExtraData = RouletteExtraData;
export type GoldRouletteMedalExtraData = GoldRouletteExtraData;

// ── Which board a hit opens ──────────────────────────────────────────────────────────────────────────────────────────

/** "SF_48" */
export type BoardCode = (typeof SPECIAL_KINDS)[Exclude<Mirror7011PanelKind, 'scratch'>]['featureId'];

export interface OpenedBoard {
  /** The own player's board, and the small one at another player's place. */
  readonly bonus: number;
  readonly medal: number;
  readonly extra: DrawMedalExtraData | GoldDrawMedalExtraData | RouletteExtraData | GoldRouletteExtraData;
}

interface Settled extends SpecialFeatureResult {
  readonly grandFlag?: boolean;
  readonly grandWin?: number;
  readonly multiplierFlag?: boolean;
  readonly multiplierShowList?: readonly number[];
  readonly totalOdds?: number;
}

const common = (result: Settled): BoardRecord => ({
  specialFeatureType: result.specialFeatureType,
  totalWin: result.totalWin,
  odds: result.totalOdds ?? 0,
  grandFlag: !!result.grandFlag,
  grandWin: result.grandWin ?? 0,
  multiplierFlag: !!result.multiplierFlag,
  multiplierShowList: result.multiplierShowList ?? [],
});

const POCKETS = 5;

/** Any order will do: what the pockets hold is settled. */
const pockets = () => ({
  clickedList: [],
  drawOrder: Array.from({ length: POCKETS }, (_, i) => ({ i, at: Math.random() }))
    .sort((a, b) => a.at - b.at)
    .map(({ i }) => i),
});

const awards = (result: Partial<Awards>): Awards => ({
  awardOddsCount: result.awardOddsCount ?? result.awardList?.length ?? 0,
  awardList: result.awardList ?? [],
  totalWinRunningList: result.totalWinRunningList ?? [],
});

/** A draw for award type 0, a wheel for 1. Type 3 opens none. */
function plainBoard(sync: SCSyncProtocolData): OpenedBoard | undefined {
  const result = getSpecialFeatureResultByName(sync, 'SF_48');
  const {
    flag,
    awardType,
    redEnvelopeList,
    reelOddsList,
    pointerStopIndex = 0,
    reelChangePosition = [],
  } = result ?? {};
  if (!result || !flag) return undefined;
  if (awardType === 0 && redEnvelopeList?.length) {
    const extra = { ...common(result), awardType, drawList: redEnvelopeList, ...pockets() };
    return { bonus: BonusTableEnum.Draw, medal: MedalTableEnum.Draw, extra };
  }
  if (awardType !== 1 || !reelOddsList?.length) return undefined;
  const extra = { ...common(result), awardType, wheelList: reelOddsList, pointerStopIndex, reelChangePosition };
  return { bonus: BonusTableEnum.Roulette, medal: MedalTableEnum.Roulette, extra };
}

function goldDraw(sync: SCSyncProtocolData): OpenedBoard | undefined {
  const result = getSpecialFeatureResultByName(sync, 'SF_49');
  if (!result?.flag || !result.redEnvelopesList?.length) return undefined;
  const extra = { ...common(result), ...awards(result), drawList: result.redEnvelopesList, ...pockets() };
  return { bonus: BonusTableEnum.GoldDraw, medal: MedalTableEnum.GoldDraw, extra };
}

function goldRoulette(sync: SCSyncProtocolData): OpenedBoard | undefined {
  const result = getSpecialFeatureResultByName(sync, 'SF_50');
  if (!result?.flag || !result.reelOddsList?.length) return undefined;
  const { reelOddsList, reelChangePosition = [], pointerShowList = [], eachWinRunningList = [] } = result;
  const wheel = { wheelList: reelOddsList, reelChangePosition, pointerShowList, eachWinRunningList };
  const extra = { ...common(result), ...awards(result), ...wheel };
  return { bonus: BonusTableEnum.GoldRoulette, medal: MedalTableEnum.GoldRoulette, extra };
}

/** By the codes of the features that the players' rooms show as draws and wheels. */
const BOARDS = { SF_48: plainBoard, SF_49: goldDraw, SF_50: goldRoulette } as const satisfies Readonly<
  Record<BoardCode, (sync: SCSyncProtocolData) => OpenedBoard | undefined>
>;
export const BOARD_CODES = Object.keys(BOARDS) as readonly BoardCode[];

/** The draws and wheels that a hit opens for whoever has shot. Of several he gets one, and all pay the same. */
export const boardsOf = (sync: SCSyncProtocolData): OpenedBoard[] =>
  BOARD_CODES.flatMap((code) => BOARDS[code](sync) ?? []);

// ── Reading prizes ───────────────────────────────────────────────────────────────────────────────────────────────────

/** The number that a prize is; nothing for a jackpot. */
export function amountOf(prize: string | undefined): number | undefined {
  const amount = prize?.trim() ? Number(prize) : NaN;
  return Number.isFinite(amount) ? amount : undefined;
}

export const TIERS = ['Mini', 'Major', 'Grand'] as const;

/** Which jackpot a prize names, whatever its letters' case. */
export const tierOf = (prize = ''): (typeof TIERS)[number] | undefined =>
  TIERS.find((tier) => prize.toLowerCase().includes(tier.toLowerCase()));

/** What has multiplied a jackpot: 2 for "major*2". */
export const multiplierOf = (prize = ''): number | undefined => {
  const digits = /\*(\d+)/u.exec(prize)?.[1];
  return digits === undefined ? undefined : Number(digits);
};

/** From here on the medal is a large one. */
const LARGE_ODDS = 100;
export const isLargeWin = ({ odds }: Pick<BoardRecord, 'odds'>): boolean => odds >= LARGE_ODDS;
