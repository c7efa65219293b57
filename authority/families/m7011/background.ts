/*
 * Steps a room through background numbers by time and hands out the current one as state.
 */
import type { ServerMs } from '../../../v2/src/records/authority';
import type { Feature, Room } from '../../rooms/room';

const CHANGES_MS = 150_000;
const BACKGROUNDS = 3;

/** The sea's three looks take turns. */
export class Background implements Feature {
  private background = 1;
  private nextAt: ServerMs;

  constructor(room: Room) {
    this.nextAt = room.now + CHANGES_MS;
  }

  step(now: ServerMs): void {
    if (now < this.nextAt) return;
    // From 1 comes 2, from 2 comes 3, and 3 % 3 + 1 leads back to 1.
    this.background = (this.background % BACKGROUNDS) + 1;
    this.nextAt = now + CHANGES_MS;
  }

  state() {
    return { background: this.background };
  }
}
