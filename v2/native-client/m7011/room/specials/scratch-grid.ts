/*
 * Lays a grid of square cells over a card and marks those whose centres a round rub reaches, so
 * that `percent` can tell the bared share from a running count without going through the cells.
 */
import type { Point } from '../../../../../engine/index';

/** Counts how much of a card has been rubbed off, in coarse squares. */
export class ScratchGrid {
  private readonly columns: number;
  private readonly rows: number;
  private readonly cells: Uint8Array;
  private count = 0;

  constructor(
    private readonly size: number,
    width: number,
    height: number,
  ) {
    // Rounded up, so a strip at the edge gets whole cells: a width of 25 with size 10 makes 3
    // columns.
    this.columns = Math.ceil(width / size);
    this.rows = Math.ceil(height / size);
    this.cells = new Uint8Array(this.columns * this.rows);
  }

  /** From 0 to 100. */
  get percent(): number {
    return (this.count * 100) / this.cells.length;
  }

  /** Rubs a round spot. True if that has bared anything new. */
  mark({ x, y }: Point, radius: number): boolean {
    const { size, columns, rows, cells } = this;
    const before = this.count;
    const squares = (at: number, most: number) => [
      Math.max(0, Math.floor((at - radius) / size)),
      Math.min(most - 1, Math.floor((at + radius) / size)),
    ];
    // A spot wholly off the card gives a first index above the last, and the loops do nothing.
    const [left = 0, right = 0] = squares(x, columns);
    const [top = 0, bottom = 0] = squares(y, rows);
    for (let row = top; row <= bottom; row++) {
      for (let column = left; column <= right; column++) {
        const cell = row * columns + column;
        const isNear = Math.hypot((column + 0.5) * size - x, (row + 0.5) * size - y) <= radius;
        if (cells[cell] || !isNear) continue;
        cells[cell] = 1;
        this.count += 1;
      }
    }
    return this.count > before;
  }
}
