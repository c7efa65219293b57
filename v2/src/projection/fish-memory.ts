import type { AuthorityFish } from '../records/authority';
import { RecentMap } from './recent';

/**
 * The fish of the room and the last ones that left it: a capture names its fish when the state no longer lists it.
 * A living fish is never forgotten, however long it stays.
 */
export class FishMemory<Known = AuthorityFish> {
  private living = new Map<string, Known>();
  private readonly gone: RecentMap<string, Known>;

  /** `describe` turns a row into what the owner wants to know of it; it also gets what was known before. */
  constructor(
    private readonly describe: (row: AuthorityFish, before: Known | undefined) => Known,
    limit = 1024,
  ) {
    this.gone = new RecentMap(limit);
  }

  /** Takes the fish of a state, and tells what is known of each. */
  observe(rows: readonly AuthorityFish[]): Known[] {
    const before = this.living;
    const living = new Map<string, Known>();
    const known = rows.map((row) => {
      const fish = this.describe(row, before.get(row.id));
      living.set(row.id, fish);
      return fish;
    });
    for (const [id, fish] of before) if (!living.has(id)) this.gone.set(id, fish);
    this.living = living;
    return known;
  }

  /** Takes a fish that an event tells of. The state's own row, when there is one, is the newer one. */
  remember(row: AuthorityFish): Known {
    const known = this.living.get(row.id) ?? this.describe(row, this.gone.get(row.id));
    if (!this.living.has(row.id)) this.gone.set(row.id, known);
    return known;
  }

  get(id: string): Known | undefined {
    return this.living.get(id) ?? this.gone.get(id);
  }
}
