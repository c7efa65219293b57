import type { Point } from '../../../../../engine/index';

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

/** In the order of `Row`. */
export function cellLayout([width, height, columns, left, top, dx, dy, ...rest]: Row): CellLayout {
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
