/** `late`: how long ago it was due. */
type Cue = (late: number) => void;

/** What happens in a stage, and when. Everything happens once, in order, however late the frame comes. */
export class Timeline {
  private cues: { readonly at: number; readonly run: Cue }[] = [];

  /** `ms` counts from the beginning of the stage. */
  at(ms: number, run: Cue): this {
    const next = this.cues.findIndex(({ at }) => at > ms);
    this.cues.splice(next < 0 ? this.cues.length : next, 0, { at: ms, run });
    return this;
  }

  run(age: number): void {
    for (let next = this.cues[0]; next && next.at <= age; next = this.cues[0]) {
      this.cues.shift();
      next.run(age - next.at);
    }
  }

  clear(): void {
    this.cues = [];
  }
}
