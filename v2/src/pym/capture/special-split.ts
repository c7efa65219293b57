/*
 * Splits the reward of a special capture into the stages of fish that its display shows. A table
 * keyed by pack and symbol gives the code, the rows and the weights; a lantern with input of its
 * own has its rows built from its bubbles' weights instead. The rows are flattened into one list
 * of weights for `allocate`, and the shares are dealt back in the same order. Lantern wins and
 * odds are then read off the finished stages, so they can't disagree with them.
 */
import { integer, requireValue } from '../../primitives';
import { allocate } from '../../projection/allocate';
import type { PymLantern, PymSourceSpecialResult, PymStage } from '../../records/pym-capture';
import type { SourcePackId } from '../../records/source-pack';
import { sum } from '../../numeric/sum';
import { whole } from '../bonus/plan';

/** A fish of a display and the weight of its share. */
type Cell = readonly [symbolId: number, weight: number];
/**
 * Each inner list becomes one stage of the result, and the cells keep their order in it.
 */
type Rows = readonly (readonly Cell[])[];

/** How a special capture takes other fish with it. */
export type LiveKind = 'chain' | 'firecracker';

interface Layout {
  readonly code: string;
  /** Absent where it takes none. */
  readonly takes?: LiveKind;
  readonly rows: Rows;
}

/** The lantern's reward comes as bubbles. */
export const LANTERN = 'SF_19';

// prettier-ignore
const LAYOUTS: ReadonlyMap<string, Layout> = new Map([
  ['7003:105', { code: 'SF_39', takes: 'firecracker', rows: [
    [[6, 7], [7, 8], [5, 6]],
    [[8, 9], [5, 6], [9, 10]],
    [[5, 6], [8, 9], [7, 8], [8, 9]],
  ] }],
  ['7003:106', { code: 'SF_35', takes: 'chain', rows: [[
    [5, 6], [8, 9], [8, 9], [14, 25], [15, 30], [8, 9], [11, 15], [7, 8], [9, 10], [12, 18], [4, 5], [9, 10],
  ]] }],
  ['7003:107', { code: 'SF_36', takes: 'chain', rows: [Array.from({ length: 19 }, () => [6, 1] as const)] }],
  ['7004:104', { code: LANTERN, rows: [[[104, 1]]] }],
]);

/** The pack's own code of a special capture; nothing for a symbol that is captured plainly. */
export const specialCode = (sourceId: number, symbolId: number): string | undefined =>
  LAYOUTS.get(`${sourceId}:${symbolId}`)?.code;

export const isLantern = (sourceId: number, symbolId: number): boolean => specialCode(sourceId, symbolId) === LANTERN;

/**
 * The check of incoming results compares their claimed kind with this; a lantern has no kind, and
 * so can't pass as a live capture.
 */
export const liveKind = (sourceId: number, symbolId: number): LiveKind | undefined =>
  LAYOUTS.get(`${sourceId}:${symbolId}`)?.takes;

export interface LanternInput {
  /** The first bubble grows before the player's eyes. */
  upgrade: boolean;
  /** One for each bubble. */
  weights: readonly number[];
  /**
   * Divides each win to give its odds, so it must be at least 1.
   */
  stakeUnit: number;
}

export interface SourceSpecialInput {
  sourceId: SourcePackId;
  symbolId: number;
  /** The owner's id. */
  sessionId: string;
  seq: number;
  fishId: string;
  totalReward: number;
  /** For lanterns only. */
  lantern?: LanternInput;
}

/** Spreads a settled reward over the fish that a special capture shows; nothing for a symbol without a display. */
export function makeSourceSpecialPresentation(
  input: SourceSpecialInput,
  eventId: string,
): PymSourceSpecialResult | undefined {
  const { sourceId, symbolId, sessionId, seq, fishId, totalReward, lantern } = input;
  const layout = LAYOUTS.get(`${sourceId}:${symbolId}`);
  if (!layout) return undefined;
  integer(totalReward);
  integer(seq, 1);
  requireValue(sessionId && fishId && typeof eventId === 'string' && eventId, 'SOURCE_RESULT_ID_REQUIRED');
  // Lantern input for another symbol is refused. A lantern symbol without input is let through and
  // shows the single cell of its layout, which takes the whole reward.
  requireValue(!lantern || layout.code === LANTERN, 'SOURCE_LANTERN_SCOPE');
  const stages = spread(lantern ? lanternRows(lantern) : layout.rows, totalReward, eventId);
  return {
    schema: 1,
    eventId,
    ...(lantern && { lantern: lanternDisplay(stages, lantern) }),
    sourceId,
    symbolId,
    code: layout.code,
    totalReward,
    rewardAlreadyIncluded: true,
    provenance: 'total-preserving-migration-presentation',
    stages,
  };
}

/**
 * With an upgrade the first bubble gets a stage to itself: weights 3, 1, 2 become the rows [3] and
 * [1, 2]. At least two bubbles are required, so the second row is never empty.
 */
function lanternRows({ upgrade, weights, stakeUnit }: LanternInput): Rows {
  integer(stakeUnit, 1);
  requireValue(weights.length >= 2 && weights.length <= 12, 'SOURCE_LANTERN_BUBBLE_COUNT');
  const cells = weights.map((weight) => [104, whole(weight, 1, 1_000_000)] as const);
  return upgrade ? [cells.slice(0, 1), cells.slice(1)] : [cells];
}

function spread(rows: Rows, total: number, eventId: string): PymStage[] {
  // One iterator serves all rows, so the loops below must visit cells in the order of this
  // flattening. For 7003:105, with rows of 3, 3 and 4 cells, the fourth share belongs to stage 1,
  // place 0.
  const shares = allocate(
    total,
    rows.flatMap((row) => row.map(([, weight]) => weight)),
  ).values();
  return rows.map((row, index) => {
    const fish = row.map(([symbolId], place) => ({
      displayId: `${eventId}:display:${index}:${place}`,
      symbolId,
      displayOnly: true as const,
      reward: shares.next().value!,
    }));
    // Summed from the dealt shares, so a stage always equals its fish.
    return { index, reward: sum(fish.map(({ reward }) => reward)), fish };
  });
}

function lanternDisplay(stages: readonly PymStage[], { upgrade, stakeUnit }: LanternInput): PymLantern {
  const finalWin = stages.map(({ fish }) => fish.map(({ reward }) => reward));
  // With an upgrade each win starts at half, rounded down: 25 begins at 12. Otherwise beginning
  // and final wins are equal.
  const beginWin = finalWin.map((wins) => wins.map((win) => (upgrade ? Math.floor(win / 2) : win)));
  const odds = (rows: number[][]) => rows.map((wins) => wins.map((win) => win / stakeUnit));
  return {
    flag: true,
    flagPurple: upgrade,
    flagBang: false,
    awardFinalWin: finalWin,
    awardBeginWin: beginWin,
    awardFinalOdds: odds(finalWin),
    awardBeginOdds: odds(beginWin),
    rewardAlreadyIncluded: true,
  };
}
