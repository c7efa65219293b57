/*
 * Runs a cycle on the room's clock: wait, warn with a transition, then clear the sea and change
 * the background. `step` drives it, while `state` shows the background with any running
 * transition. Fish are tied to a tide by `rushedSince`, which `start` sets and `finish` reads.
 */
import { requireValue } from '../../../v2/src/primitives';
import { TIDE_MS, TIDE_SPEED } from '../../../v2/src/pym/path-delay';
import { PYM_WORLD_SOURCE } from '../../../v2/src/pym/world-source';
import type { ServerMs } from '../../../v2/src/records/authority';
import type { PymTideWarning } from '../../../v2/src/records/pym';
import { inView } from '../../rooms/hits';
import type { Feature, Room } from '../../rooms/room';
import { seated } from '../../rooms/seating';

const BETWEEN_TIDES_MS = 120_000;
const SHOWN_AFTER_MS = 8000;

/** From time to time a tide sweeps the room of 7001 empty, and the next sea opens. */
export class Tide implements Feature {
  private background = 1;
  private transition: PymTideWarning | undefined;
  private nextAt: ServerMs;
  private count = 0;

  constructor(private readonly room: Room) {
    this.nextAt = room.now + (room.show === 'tide' ? SHOWN_AFTER_MS : BETWEEN_TIDES_MS);
  }

  /**
   * Fails with the given code as long as a transition is set.
   */
  arm(): undefined {
    requireValue(!this.transition, 'PYM_TIDE_TRANSITION');
  }

  /**
   * One call does at most one of the two, so a finished tide and the next start need separate
   * steps.
   */
  step(now: ServerMs): void {
    if (this.transition && now >= this.transition.endsAt) this.finish(now);
    else if (!this.transition && now >= this.nextAt) this.start(now);
  }

  state() {
    const { background, transition } = this;
    return { pym: { world: { background, ...(transition && { transition }) } } };
  }

  private start(at: ServerMs): void {
    const { room, background } = this;
    const { nextID } = PYM_WORLD_SOURCE[7001].backgrounds.find(({ id }) => id === background)!;
    this.transition = {
      kind: 'tide-warning',
      sourceId: 7001,
      roomId: room.id,
      id: `tide_${++this.count}`,
      at,
      endsAt: at + TIDE_MS,
      pathSpeed: TIDE_SPEED,
      fromBackground: background,
      background: nextID,
    };
    // Those that no player sees yet would shoot across his sea. Whoever has swum out of it may still be seen on a wide screen.
    for (const fish of room.fish.values()) {
      // With `travelMs` 20000, a fish counts as leaving once it is older than 10000 ms.
      const isLeaving = at - fish.bornAt > fish.travelMs / 2;
      if (isLeaving || seated(room).some(({ view }) => inView(room, fish, view))) fish.rushedSince = at;
      else room.fish.delete(fish.id);
    }
    // This equals `endsAt`. A shoal born earlier would lack `rushedSince`, and `finish` would
    // leave it behind.
    room.nextShoalAt = at + TIDE_MS;
  }

  private finish(now: ServerMs): void {
    this.background = this.transition!.background;
    this.transition = undefined;
    // The wait counts from the step that finishes, so a late step also delays the next tide.
    this.nextAt = now + (this.room.show === 'tide' ? SHOWN_AFTER_MS : BETWEEN_TIDES_MS);
    for (const fish of this.room.fish.values()) if (fish.rushedSince !== undefined) this.room.fish.delete(fish.id);
  }
}
