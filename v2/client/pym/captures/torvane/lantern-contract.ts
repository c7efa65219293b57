import { isInteger } from '../../../../src/primitives';
import { pymSpecialStages } from '../../../../src/pym/capture/special-stages';
import type { Point } from '../../../../src/records/geometry';
import type { PymCapture, PymLantern } from '../../../../src/records/pym';
import type { LanternRow } from './lantern-row';
import { nextSeed, textSeed } from '../seeds';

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

export const isUpgraded = ({ beginOdds, finalOdds }: BubblePlan): boolean => finalOdds > beginOdds;

/** How a lantern's reward is spread over bubbles; nothing unless they show exactly that reward. */
export function lanternContract(capture: PymCapture): PymLantern | undefined {
  const lantern = capture.payout.sourceSpecialResult?.lantern;
  if (!lantern || !pymSpecialStages(capture, GAME, CODE)) return undefined;
  const { flag, flagPurple, flagBang, rewardAlreadyIncluded, ...lists } = lantern;
  const rows = [lists.awardBeginOdds, lists.awardFinalOdds, lists.awardBeginWin, lists.awardFinalWin];
  const count = lists.awardFinalWin.length;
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
  if (!fits) return undefined;
  const bubbles = bubblePlans(lantern);
  const total = bubbles.reduce((sum, { finalWin }) => sum + finalWin, 0);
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

/** The packs' stage, whose units the grid is in. */
const STAGE = { width: 960, height: 540 } as const;
const SCALE = 4 / 3;

interface Grid {
  readonly areaWidth: number;
  readonly areaHeight: number;
  readonly boundaryWidth: number;
  readonly boundaryHeight: number;
}

const PLAIN_GRID: Grid = { areaWidth: 140, areaHeight: 125, boundaryWidth: 80, boundaryHeight: 80 };

/** The middles of a grid's cells by their numbers, which count from 1, row by row. */
function cellsOf({ areaWidth, areaHeight, boundaryWidth, boundaryHeight }: Grid): Map<number, Point> {
  const columns = Math.floor((STAGE.width - boundaryWidth) / areaWidth);
  const rows = Math.floor((STAGE.height - boundaryHeight) / areaHeight);
  const left = (STAGE.width - columns * areaWidth) / 2;
  const top = (STAGE.height - rows * areaHeight) / 2;
  const middle = (cell: number): Point => ({
    x: (left + ((cell % columns) + 0.5) * areaWidth) * SCALE,
    y: (top + (Math.floor(cell / columns) + 0.5) * areaHeight) * SCALE,
  });
  return new Map(Array.from({ length: columns * rows }, (_, cell) => [cell + 1, middle(cell)]));
}

/** Where each bubble comes to rest: the same for everybody who sees the lantern. */
export function lanternPoints(
  config: LanternRow,
  upgradeLayout: (id: number) => readonly number[] | undefined,
  { flagPurple, ...contract }: PymLantern,
  eventId: string,
): Point[] {
  let seed = textSeed(eventId);
  const shuffled = (list: Iterable<number>): number[] => {
    const cells = [...list];
    for (let i = cells.length - 1; i > 0; i--) {
      seed = nextSeed(seed);
      const other = seed % (i + 1);
      [cells[i], cells[other]] = [cells[other]!, cells[i]!];
    }
    return cells;
  };
  const bubbles = bubblePlans({ flagPurple, ...contract });
  const cells = cellsOf(flagPurple ? config : PLAIN_GRID);
  if (!flagPurple)
    return shuffled(cells.keys())
      .slice(0, bubbles.length)
      .map((cell) => cells.get(cell)!);

  for (const cell of config.excludePoints) cells.delete(cell);
  const [layout = 0] = shuffled(config.upgradePoints);
  const upgrade = shuffled(upgradeLayout(layout) ?? cells.keys()).filter((cell) => cells.has(cell));
  const all = shuffled(cells.keys());
  const others = all.filter((cell) => !upgrade.includes(cell));
  const places = { upgrade: upgrade.length > 0 ? upgrade : all, plain: others.length > 0 ? others : all };
  const used = { upgrade: 0, plain: 0 };
  return bubbles.map((bubble) => {
    const kind = isUpgraded(bubble) ? 'upgrade' : 'plain';
    return cells.get(places[kind][used[kind]++ % places[kind].length]!) ?? { x: 640, y: 360 };
  });
}
