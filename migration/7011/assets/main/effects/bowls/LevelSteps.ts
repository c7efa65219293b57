/** The highest level, and the only one from which a bowl opens. */
export const TOP = 7;

/**
 * What a bowl is still to show, in its order. Hits come faster than it can grow, so each counts from where the ones before it
 * will have brought it.
 */
export class LevelSteps<Opening extends object> {
  private readonly waiting: (number | Opening)[] = [];

  /** `level`: where the bowl is once all has been shown. */
  constructor(public level = 0) {}

  get left(): number {
    return this.waiting.length;
  }

  get next(): number | Opening | undefined {
    return this.waiting.shift();
  }

  /** One level after the other. */
  growTo(level: number): void {
    while (this.level < Math.min(level, TOP)) this.waiting.push(++this.level);
  }

  /** It runs up to the top first, and is empty afterwards. */
  open(opening: Opening): void {
    this.growTo(TOP);
    this.waiting.push(opening);
    this.level = 0;
  }
}
