/** A connection as far as its silence goes. */
export interface AudibleLine {
  /** Messages so far. */
  readonly heard: number;
}

/**
 * Tells how long a line has been silent: a phone that loses its network is told nothing by its sockets. It counts its own
 * checks, not the time, for whoever rested has heard nothing over the best of lines.
 */
export class LineSilence<Line extends AudibleLine> {
  private line: Line | undefined;
  private heard = 0;
  private checks = 0;

  /** `ask` makes the server say something; any message will do for an answer. */
  constructor(private readonly ask: (line: Line) => Promise<unknown>) {}

  /** Checks since the last message. When they come to `askAfter`, the server is asked for one. */
  check(line: Line, askAfter: number): number {
    const isSilent = line === this.line && line.heard === this.heard;
    this.checks = isSilent ? this.checks + 1 : 0;
    this.line = line;
    this.heard = line.heard;
    if (this.checks === askAfter) this.ask(line).catch(() => {});
    return this.checks;
  }

  /** Lets go of the line: a closed one would keep its last room in memory. */
  forget(): void {
    this.line = undefined;
    this.checks = 0;
  }
}
