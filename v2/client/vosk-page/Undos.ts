/**
 * What was done to the hosted game and has to be undone at the end: the last first, since one piece may have put itself in
 * the place of another's stand-in. One that fails doesn't keep the others from it.
 */
export class Undos {
  private readonly steps: (() => void)[] = [];

  add(step: () => void): void {
    this.steps.push(step);
  }

  run(): void {
    const failures: unknown[] = [];
    for (const step of this.steps.splice(0).reverse()) {
      try {
        step();
      } catch (error) {
        failures.push(error);
      }
    }
    if (failures.length > 0) throw failures[0];
  }
}
