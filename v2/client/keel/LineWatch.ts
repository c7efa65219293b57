/** A connection as far as its silence goes. */
export interface AudibleLine {
  /** Messages so far. */
  readonly heard: number;
  /** Makes the server say something: any message will do for an answer. */
  latency(): Promise<unknown>;
}

/** `silent`: the player should know that he waits. `dead`: nobody waits any more. */
export type LineState = 'sound' | 'silent' | 'dead';

export const CHECK_MS = 1000;
/** Checks without a message until the server is asked for one. A room speaks many times a second, the hall never. */
const PATIENCE = { room: 3, hall: 15 };
/** Checks without an answer. */
const TELL_AFTER = 3;
const GIVE_UP_AFTER = 12;

/**
 * Notices that a line has fallen silent: a phone that loses its network is told nothing by its sockets. It counts its own
 * checks, not the time, for whoever rested has heard nothing over the best of lines.
 */
export class LineWatch {
  private line: AudibleLine | undefined;
  private heard = 0;
  private checks = 0;

  check(line: AudibleLine, place: keyof typeof PATIENCE): LineState {
    const isSilent = line === this.line && line.heard === this.heard;
    this.checks = isSilent ? this.checks + 1 : 0;
    this.line = line;
    this.heard = line.heard;
    const patience = PATIENCE[place];
    if (this.checks === patience) line.latency().catch(() => {});
    if (this.checks >= patience + GIVE_UP_AFTER) return 'dead';
    return this.checks >= patience + TELL_AFTER ? 'silent' : 'sound';
  }

  /** Lets go of the line: a closed one would keep its last room in memory. */
  forget(): void {
    this.line = undefined;
    this.checks = 0;
  }
}
