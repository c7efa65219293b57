/*
 * Keeps figures with the time each one ends: `tick` disposes a figure once that time is reached,
 * and `clear` disposes the rest at once, so whoever calls `add` leaves the disposal to this class.
 */
import type { PymArmatureActor } from '../art';

interface Passing {
  readonly figure: Pick<PymArmatureActor, 'dispose'>;
  readonly end: number;
}

/** Figures that play their part and go. Times are those of `performance.now()`. */
export class PassingFigures {
  private figures: Passing[] = [];

  add(figure: Passing['figure'], end: number): void {
    this.figures.push({ figure, end });
  }

  tick(now: number): void {
    if (this.figures.length === 0) return;
    this.figures = this.figures.filter(({ figure, end }) => {
      if (now >= end) figure.dispose();
      return now < end;
    });
  }

  clear(): void {
    for (const { figure } of this.figures) figure.dispose();
    this.figures = [];
  }
}
