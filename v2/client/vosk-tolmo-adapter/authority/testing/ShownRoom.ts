/*
 * Keeps a strict tally of fish, shots and balances from the calls made on its `renderer`, and
 * throws at the very call that adds an id twice or removes one that is absent. Fish from `fish`
 * and `wave` share one set, so an id counts as the same fish whichever call brought it.
 */
import type { LocalFish, TolmoRenderer } from '../../renderer/TolmoRenderer';

type Known = Set<number>;

const add = (known: Known, id: number, what: string) => {
  if (known.has(id)) throw new Error(`${what} ${id} came twice`);
  known.add(id);
};
const remove = (known: Known, id: number, what: string) => {
  if (!known.delete(id)) throw new Error(`${what} ${id} was never there`);
};

/** As much of a hosted game as has to be told everything once, and in order. */
export class ShownRoom {
  readonly fish: Known = new Set();
  readonly shots: Known = new Set();
  readonly balances = new Map<number, string>();
  /** The bonus games that have come to their end, by kind. */
  readonly ended: string[] = [];

  readonly renderer: Partial<TolmoRenderer> = {
    fish: (added, removed) => {
      // Removals go first, so an id that one call both removes and adds may leave and come back
      // without counting as a duplicate.
      for (const id of removed) remove(this.fish, id, 'fish');
      this.enter(added);
    },
    // Fish already known are skipped here, where `fish` would throw. An id named twice within one
    // wave still throws, since the filter runs before anything is added.
    wave: (fish) => this.enter(fish.filter(({ localId }) => !this.fish.has(localId))),
    launch: ({ bulletId }) => add(this.shots, bulletId, 'shot'),
    settleProjectile: (id) => remove(this.shots, id, 'shot'),
    balance: ({ seat, balance }) => void this.balances.set(seat, balance),
    removeSeat: (seat) => void this.balances.delete(seat),
    source: (code, { __voskFeature: feature }) => {
      if (code === 72) this.ended.push((feature as { kind: string }).kind);
    },
  };

  private enter(fish: readonly LocalFish[]): void {
    for (const { localId } of fish) add(this.fish, localId, 'fish');
  }
}
