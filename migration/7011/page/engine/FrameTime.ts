/** After a longer pause a frame counts as one of the usual length. */
const LONGEST = 1000;
const USUAL = 1000 / 60;

/** Counts the milliseconds of the frames, for engines that don't say how long they take. */
export class FrameTime {
  total = 0;
  private last = 0;

  count(now: number): void {
    const passed = now - this.last;
    this.total += passed > LONGEST ? USUAL : passed;
    this.last = now;
  }
}
