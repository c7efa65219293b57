/*
 * Picks a resting place for each bubble from a grid of cells over the stage. The random order
 * comes from the event id alone, and the shuffles share one running seed, so their number and
 * order must stay the same for equal input to give equal places. Ordinary lanterns take the first
 * cells of one shuffle; purple ones keep separate cells for bubbles that grow, where the layout
 * allows it.
 */
import type { Point } from '../../../../src/records/geometry';
import type { PymLantern } from '../../../../src/records/pym';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { nextSeed, textSeed } from '../../staging/seeds';
import { bubblePlans, isUpgraded } from './lantern-contract';
import type { LanternRow } from './lantern-row';

/** The packs' stage, whose units the grid is in. */
const STAGE = { width: 960, height: 540 } as const;

interface Grid {
  readonly areaWidth: number;
  readonly areaHeight: number;
  readonly boundaryWidth: number;
  readonly boundaryHeight: number;
}

const PLAIN_GRID: Grid = { areaWidth: 140, areaHeight: 125, boundaryWidth: 80, boundaryHeight: 80 };

/** The middles of a grid's cells by their numbers, which count from 1, row by row. */
function cellsOf({ areaWidth, areaHeight, boundaryWidth, boundaryHeight }: Grid): Map<number, Point> {
  // The plain grid gets 6 columns and 3 rows, as 880 / 140 and 460 / 125 are rounded down.
  // Centred, it starts at 60 and 82.5.
  const columns = Math.floor((STAGE.width - boundaryWidth) / areaWidth);
  const rows = Math.floor((STAGE.height - boundaryHeight) / areaHeight);
  const left = (STAGE.width - columns * areaWidth) / 2;
  const top = (STAGE.height - rows * areaHeight) / 2;
  // Counts from 0 here, while the map's keys count from 1. In the plain grid, index 7 is the
  // second column of the second row, at 270,270 before scaling.
  const middle = (cell: number): Point => ({
    x: (left + ((cell % columns) + 0.5) * areaWidth) * SOURCE_SCALE,
    y: (top + (Math.floor(cell / columns) + 0.5) * areaHeight) * SOURCE_SCALE,
  });
  return new Map(Array.from({ length: columns * rows }, (_, cell) => [cell + 1, middle(cell)]));
}

/** Where each bubble comes to rest: the same for everybody who sees the lantern. */
export function lanternPoints(
  config: LanternRow,
  upgradeLayout: (id: number) => readonly number[] | undefined,
  contract: PymLantern,
  eventId: string,
): Point[] {
  let seed = textSeed(eventId);
  const shuffled = (list: Iterable<number>): number[] => {
    const cells = [...list];
    for (let i = cells.length - 1; i > 0; i--) {
      seed = nextSeed(seed);
      // Picks from 0 to i, so a cell may also stay where it is.
      const other = seed % (i + 1);
      [cells[i], cells[other]] = [cells[other]!, cells[i]!];
    }
    return cells;
  };
  const { flagPurple } = contract;
  const bubbles = bubblePlans(contract);
  const cells = cellsOf(flagPurple ? config : PLAIN_GRID);
  if (!flagPurple)
    return shuffled(cells.keys())
      .slice(0, bubbles.length)
      .map((cell) => cells.get(cell)!);

  // Goes first, so that excluded cells are missing from the lists made below.
  for (const cell of config.excludePoints) cells.delete(cell);
  const [layout = 0] = shuffled(config.upgradePoints);
  // An unknown layout means the whole grid. The filter drops numbers that are excluded or lie
  // outside the grid.
  const upgrade = shuffled(upgradeLayout(layout) ?? cells.keys()).filter((cell) => cells.has(cell));
  const all = shuffled(cells.keys());
  const others = all.filter((cell) => !upgrade.includes(cell));
  // An empty list falls back to the whole grid, so that the remainder below has a length to work
  // with.
  const places = { upgrade: upgrade.length > 0 ? upgrade : all, plain: others.length > 0 ? others : all };
  const used = { upgrade: 0, plain: 0 };
  return bubbles.map((bubble) => {
    const kind = isUpgraded(bubble) ? 'upgrade' : 'plain';
    // Places repeat when they run out: with three upgrade cells, the fourth growing bubble gets
    // the first cell again. If the grid has no cells, the bubble rests in the middle.
    return cells.get(places[kind][used[kind]++ % places[kind].length]!) ?? { x: 640, y: 360 };
  });
}
