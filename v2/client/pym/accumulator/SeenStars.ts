import type { OmbrelPoolStar } from '../../../src/records/pym-capture';

const MOST = 4096;

/** The stars that have come already. One that is forgotten is too old to come again. */
export class SeenStars {
  private readonly revisions = new Map<string, number>();
  private readonly taken = new Set<number>();

  /** Revisions up to `floor` are in the pot that the player entered with. */
  constructor(private floor: number) {}

  isStale({ revision }: OmbrelPoolStar): boolean {
    return revision <= this.floor;
  }

  has({ eventId, revision }: OmbrelPoolStar): boolean {
    return this.revisions.has(eventId) || this.taken.has(revision);
  }

  add({ eventId, revision }: OmbrelPoolStar): void {
    this.revisions.set(eventId, revision);
    this.taken.add(revision);
    if (this.revisions.size <= MOST) return;
    const [oldest, old] = this.revisions.entries().next().value!;
    this.revisions.delete(oldest);
    this.taken.delete(old);
    this.floor = Math.max(this.floor, old);
  }
}
