import type { PymArmatureActor } from '../art';

interface Passing {
  readonly figure: Pick<PymArmatureActor, 'dispose'> & Partial<Pick<PymArmatureActor, 'play'>>;
  readonly end: number;
  /** Further animations, each played once when its time comes. */
  readonly steps: { readonly at: number; readonly label: string }[];
}

/** Figures that play their part and go. Times are wall-clock milliseconds. */
export class PassingFigures {
  private figures: Passing[] = [];

  add(figure: Passing['figure'], end: number, steps: Passing['steps'] = []): void {
    this.figures.push({ figure, end, steps });
  }

  tick(now: number): void {
    if (this.figures.length === 0) return;
    this.figures = this.figures.filter(({ figure, end, steps }) => {
      while (steps[0] && now >= steps[0].at) {
        const { label } = steps.shift()!;
        figure.play?.(label, 1);
      }
      if (now >= end) figure.dispose();
      return now < end;
    });
  }

  clear(): void {
    for (const { figure } of this.figures) figure.dispose();
    this.figures = [];
  }
}
