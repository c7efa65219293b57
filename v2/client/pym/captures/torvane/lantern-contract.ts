/*
 * Checks a lantern's four lists of odds and wins and flattens them into one plan per bubble.
 * lanternContract compares the shape first, then the single values and the sum, and returns the
 * lantern itself when everything fits. The flat order of bubblePlans matters beyond this code,
 * because resting places are matched to bubbles by their index in it.
 */
import { isInteger } from '../../../../src/primitives';
import { pymSpecialStages } from '../../../../src/pym/capture/special-stages';
import type { PymCapture, PymLantern } from '../../../../src/records/pym';

const GAME = 7004;
const CODE = 'SF_19';
const MOST_ROWS = 5;
const MOST_IN_ROW = 12;
const MOST_BUBBLES = 18;

/** One lantern bubble: what it shows at first, and what it is worth. */
export interface BubblePlan {
  readonly row: number;
  readonly beginOdds: number;
  readonly finalOdds: number;
  readonly beginWin: number;
  readonly finalWin: number;
}

/**
 * Goes by the odds alone; equal odds mean that the bubble stays as it began.
 */
export const isUpgraded = ({ beginOdds, finalOdds }: BubblePlan): boolean => finalOdds > beginOdds;

/** How a lantern's reward is spread over bubbles; nothing unless they show exactly that reward. */
export function lanternContract(capture: PymCapture): PymLantern | undefined {
  const lantern = capture.payout.sourceSpecialResult?.lantern;
  if (!lantern || !pymSpecialStages(capture, GAME, CODE)) return undefined;
  const { flag, flagPurple, flagBang, rewardAlreadyIncluded, ...lists } = lantern;
  const rows = [lists.awardBeginOdds, lists.awardFinalOdds, lists.awardBeginWin, lists.awardFinalWin];
  const count = lists.awardFinalWin.length;
  // A purple lantern has two to five rows, an ordinary one exactly one. The four lists must match
  // row for row, so three final wins in a row need three entries in each other list.
  const fits =
    flag === true &&
    typeof flagPurple === 'boolean' &&
    typeof flagBang === 'boolean' &&
    rewardAlreadyIncluded === true &&
    (flagPurple ? count >= 2 && count <= MOST_ROWS : count === 1) &&
    rows.every((list) => Array.isArray(list) && list.length === count) &&
    lists.awardFinalWin.every(
      ({ length }, row) => length >= 1 && length <= MOST_IN_ROW && rows.every((list) => list[row]!.length === length),
    );
  // Has to come before bubblePlans, which reads the lists by index and relies on their equal
  // shape.
  if (!fits) return undefined;
  const bubbles = bubblePlans(lantern);
  const total = bubbles.reduce((sum, { finalWin }) => sum + finalWin, 0);
  // The total limit is tighter than the row limits, which alone would allow 5 times 12. Final wins
  // of 100, 250 and 350 fit a reward of 700 and no other.
  return bubbles.length <= MOST_BUBBLES && bubbles.every(isSound) && total === capture.reward ? lantern : undefined;
}

const isSound = ({ beginOdds, finalOdds, beginWin, finalWin }: BubblePlan): boolean =>
  Number.isFinite(beginOdds) &&
  beginOdds >= 0 &&
  Number.isFinite(finalOdds) &&
  finalOdds >= beginOdds &&
  isInteger(beginWin) &&
  isInteger(finalWin, beginWin);

export const bubblePlans = ({ awardBeginOdds, awardFinalOdds, awardBeginWin, awardFinalWin }: PymLantern) =>
  awardFinalWin.flatMap((wins, row) =>
    wins.map((finalWin, i): BubblePlan => ({
      row,
      beginOdds: awardBeginOdds[row]![i]!,
      finalOdds: awardFinalOdds[row]![i]!,
      beginWin: awardBeginWin[row]![i]!,
      finalWin,
    })),
  );
