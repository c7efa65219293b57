import type { Point } from '../../../../../engine/index';
import { RARE_ICONS_5009, type AutoFishGame } from '../../../../src/mirror-marl/art/auto-fish';

/** How a list of fish is laid out. What lies in a cell counts from its middle. */
export interface CellLayout {
  readonly width: number;
  readonly height: number;
  /** Cells in a line of a grid that scrolls down. A strip has one line and scrolls sideways. */
  readonly columns: number;
  readonly left: number;
  readonly top: number;
  /** From one cell to the next, and from one line to the next. */
  readonly dx: number;
  readonly dy: number;
  readonly plate: { readonly width: number; readonly height: number };
  readonly icon: Point & { readonly scaleX: number; readonly scaleY: number };
  /** What the fish pays; among results, how many were caught. */
  readonly value: Point & { readonly size: number };
}

type Row = readonly [
  ...cell: [width: number, height: number, columns: number, left: number, top: number, dx: number, dy: number],
  ...plate: [width: number, height: number],
  ...icon: [x: number, y: number, scaleX: number, scaleY: number],
  ...value: [x: number, y: number, size: number],
];

function layout([width, height, columns, left, top, dx, dy, ...rest]: Row): CellLayout {
  const [plateWidth, plateHeight, iconX, iconY, scaleX, scaleY, valueX, valueY, size] = rest;
  return {
    width,
    height,
    columns,
    left,
    top,
    dx,
    dy,
    plate: { width: plateWidth, height: plateHeight },
    icon: { x: iconX, y: iconY, scaleX, scaleY },
    value: { x: valueX, y: valueY, size },
  };
}

/** The fish that are chosen; in game 5004 all of them. */
export const selection: Readonly<Record<AutoFishGame, CellLayout>> = {
  5001: layout([220, 120, 4, 42.5, 0, 275, 130, 220, 115, 0, -12, 0.85, 0.85, -4, 36, 25]),
  5004: layout([240, 110, 4, 5, 4, 245, 120, 240, 110, -20, -15, 1, 1, -4, 28, 25]),
  5009: layout([210, 150, 5, 16.5, 5.5, 220, 160, 210, 140, 0, -25, 0.8, 0.8, -4, 28, 25]),
};

/** The strip of those that aren't chosen yet. */
export const candidates: Readonly<Record<Exclude<AutoFishGame, 5004>, CellLayout>> = {
  5001: layout([155, 115, 1, 3, 1, 160, 0, 150, 100, -0.9, -17, 0.7, 0.75, -4.9, 31, 22]),
  5009: layout([200, 140, 1, 3, 6, 205, 0, 195, 135, 0, -25, 0.7, 0.7, -4, 28, 25]),
};

/** What has been caught. */
export const resultGrid: Readonly<Record<AutoFishGame, CellLayout>> = {
  5001: layout([362, 150, 3, 15, 14, 372, 160, 365, 150, -78.2, -2, 1, 1, 67, -2.1, 20]),
  5004: layout([320, 110, 3, 5, 5, 325, 120, 320, 110, -86.4, -2, 1, 1, 42, -33, 20]),
  5009: layout([365, 150, 3, 10, 18.6, 375, 160, 365, 150, -78.2, -2, 0.8, 0.8, 58, -0.9, 20]),
};

const isStrip = ({ dy }: CellLayout) => dy === 0;

/** The middle of a cell, from the upper left corner of what scrolls. */
export function cellCentre(cells: CellLayout, index: number): Point {
  const { left, top, width, height, columns, dx, dy } = cells;
  const [column, line] = isStrip(cells) ? [index, 0] : [index % columns, Math.floor(index / columns)];
  return { x: left + width / 2 + column * dx, y: top + height / 2 + line * dy };
}

/** How large the scrolled content is, in a view of the given size. */
export function contentSize(cells: CellLayout, count: number, view: { width: number; height: number }) {
  const [columns, lines] = isStrip(cells) ? [count, 1] : [cells.columns, Math.ceil(count / cells.columns)];
  const { left, top, width, height, dx, dy } = cells;
  return {
    width: Math.max(view.width, left + Math.max(0, columns - 1) * dx + width),
    height: Math.max(view.height, top + Math.max(0, lines - 1) * dy + height),
  };
}

/** The name of a fish's picture. */
export const iconName = (game: AutoFishGame, fishId: number): string =>
  String((game === 5009 && RARE_ICONS_5009[fishId]) || fishId);
