import type { Mirror7011JackpotAward } from '../../../v2/src/mirror7011/specials/jackpot';
import { MIRROR7011_JACKPOT_TIERS } from '../../../v2/src/mirror7011/source-state';
import { wholeHundredths } from '../../../v2/src/numeric/money';
import { allocate } from '../../../v2/src/projection/allocate';
import { between, weighted } from '../../random';
import type { Feature, Hit, Room, Shot } from '../../rooms/room';

/** What goes into the room's jackpots of every stake that a hit spends; the prizes return as much less. */
export const JACKPOT_SHARE = 0.01;

/** How a stake's part is split over mini, major and grand, so that the rarest is the largest from the first shot on. */
const SPLIT = [2, 3, 5];
/** What they hold in a new room, in least bets: about as much as players there find in them. */
const FIRST = [2, 10, 100];
/** Every so many hits fill the pools that come after those that are won, so that no board stands empty. */
const FOR_THE_NEXT = 4;
/** What a treasure bowl wins beside what it held: a pool by its tier, but mostly none. */
const LOTS = [
  { tier: 0, weight: 20 },
  { tier: 1, weight: 6 },
  { tier: 2, weight: 1 },
  { tier: -1, weight: 73 },
];

/** Three pools that all players of the room fill and that a treasure bowl may win. */
export class Jackpots implements Feature {
  private pools: readonly number[];
  private nextPools: readonly number[];
  private hits = 0;

  constructor(private readonly room: Room) {
    this.pools = FIRST.map((bets) => bets * room.bets[0]!);
    this.nextPools = this.pools.map((units) => Math.floor(units / FOR_THE_NEXT));
  }

  static of(room: Room): Jackpots {
    return room.features.find((feature) => feature instanceof Jackpots)!;
  }

  after({ weapon }: Shot, hit: Hit | undefined): undefined {
    if (!hit || weapon.cost === 0) return;
    const parts = allocate(Math.floor(weapon.cost * JACKPOT_SHARE), SPLIT);
    const fill = (pools: readonly number[]) => pools.map((pool, tier) => pool + parts[tier]!);
    this.hits += 1;
    if (this.hits % FOR_THE_NEXT === 0) this.nextPools = fill(this.nextPools);
    else this.pools = fill(this.pools);
  }

  /** By tier, in units. */
  units(): Record<(typeof MIRROR7011_JACKPOT_TIERS)[number], string> {
    const [mini, major, grand] = this.pools.map(wholeHundredths).map(String) as [string, string, string];
    return { mini, major, grand };
  }

  /** A pool that is won goes whole, but for parts of a hundredth of a coin, and the next takes its place. */
  draw(): Mirror7011JackpotAward | undefined {
    const { random, show } = this.room;
    const tier = show === 'jackpot' ? between(random, 0, 2) : weighted(random, LOTS).tier;
    const pool = this.pools[tier] ?? 0;
    const units = wholeHundredths(pool);
    if (units === 0) return undefined;
    this.pools = this.pools.map((other, index) => (index === tier ? pool - units + this.nextPools[tier]! : other));
    this.nextPools = this.nextPools.map((next, index) => (index === tier ? 0 : next));
    return { tier: MIRROR7011_JACKPOT_TIERS[tier]!, units: String(units) };
  }
}
