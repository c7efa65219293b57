import type { Fields } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import type { Point } from '../../../../src/records/geometry';
import { identity, integer } from '../../../../src/vosk/bridge';

export interface Shot {
  readonly localId: number;
  readonly seat: number;
  readonly weaponLevel: number;
  readonly playerId?: string;
  readonly rotation?: number;
  /** Where a strike falls. */
  readonly aim?: Point;
}

/** How the authority names a shot. Old records name it by its player's own count. */
export const shotKey = ({ sessionId, bulletId, shotSeq }: Fields): string =>
  `${identity(sessionId)}:${integer(bulletId ?? shotSeq)}`;

const MOST_SHOTS = 4096;
const MOST_TRACES = 32;

/** The shots in flight, and for a look behind the scenes the last that were launched or have landed. */
export class Shots {
  readonly trace: Fields[] = [];
  private readonly inFlight = new RecentMap<string, Shot>(MOST_SHOTS);
  /** Shots whose welfare is shown: their launch or impact may come again, and must not. */
  private readonly settled = new RecentMap<string, true>(MOST_SHOTS);

  get(key: string): Shot | undefined {
    return this.inFlight.get(key);
  }

  launch(key: string, shot: Shot): void {
    this.inFlight.set(key, shot);
  }

  land(key: string): void {
    this.inFlight.delete(key);
  }

  settle(key: string): void {
    this.settled.set(key, true);
  }

  isSettled(key: string): boolean {
    return this.settled.has(key);
  }

  note({ kind, bulletId, shotSeq, seat }: Fields, known: boolean): void {
    this.trace.push({ kind, bulletId, shotSeq, seat, known });
    if (this.trace.length > MOST_TRACES) this.trace.shift();
  }
}
