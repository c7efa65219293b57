import { awaitServer } from '../../../files/silence';

/** A connection as far as its silence goes. */
export interface AudibleLine {
  /** Signs of life so far. */
  readonly heard: number;
  /** Makes the server say something: any message will do for an answer. */
  ask(): Promise<unknown>;
}

/** `silent`: the player should know that he waits. `dead`: nobody waits any more. */
export type LineState = 'sound' | 'silent' | 'dead';

export const CHECK_MS = 1000;
/**
 * Checks without a message until the server is asked for one, until the player is told, and until nobody waits any more. A
 * room speaks many times a second, and its sea soon stands still without; the hall never speaks.
 */
const PATIENCE = {
  room: { ask: 1, tell: 2, giveUp: 15 },
  hall: { ask: 15, tell: 18, giveUp: 27 },
};

/**
 * Notices that a line has fallen silent: a phone that loses its network is told nothing by its sockets. It counts its own
 * checks, not the time, for whoever rested has heard nothing over the best of lines.
 */
export class LineWatch {
  private line: AudibleLine | undefined;
  private heard = 0;
  private checks = 0;
  private isAsking = false;

  check(line: AudibleLine, place: keyof typeof PATIENCE): LineState {
    const isSilent = line === this.line && line.heard === this.heard;
    this.checks = isSilent ? this.checks + 1 : 0;
    this.line = line;
    this.heard = line.heard;
    const { ask, tell, giveUp } = PATIENCE[place];
    if (this.checks >= ask && !this.isAsking) void this.ask(line);
    if (this.checks >= giveUp) return 'dead';
    return this.checks >= tell ? 'silent' : 'sound';
  }

  /** One question at a time: over a line that hangs, the answers would all come at once. */
  private async ask(line: AudibleLine): Promise<void> {
    this.isAsking = true;
    await awaitServer(line.ask()).catch(() => {});
    this.isAsking = false;
  }

  /** Lets go of the line: a closed one would keep its last room in memory. */
  forget(): void {
    this.line = undefined;
    this.checks = 0;
  }
}
