/*
 * Works out what else is caught when a scope fish is, and pays it all as one prize. The symbol
 * picks a blast, which gets the possible victims sorted by their distance from the caught fish and
 * returns stages with a centre and victims each. Prize adds up the multiples and pays by the
 * shot's power, and the news tells the same stages to clients. Centres and reaches are in units of
 * the plane, so places are converted before they are compared with them.
 */
import { SCOPE_CONTRACT, type CorvoScopeNews } from '../../../v2/src/mirror-corvo/room-state';
import { isCorvoVictim } from '../../../v2/src/mirror-corvo/source/symbols';
import type { Point } from '../../../v2/src/records/geometry';
import { distance } from '../../rooms/flight';
import { inReach } from '../../rooms/hits';
import type { Feature, Fish, Hit, Prize, Room } from '../../rooms/room';
import { toPlane } from './plane';

interface Blast {
  readonly center: Point;
  readonly victims: readonly Fish[];
}

/** How each of them goes off. */
const BLASTS: Readonly<Record<number, (near: readonly Fish[], place: Point) => Blast[]>> = {
  /** The lion bursts where it is. */
  200: (near, place) => [{ center: place, victims: within(near, place, 260).slice(0, 10) }],

  /** The bear hops through the field. */
  201: (near) => {
    // A fish caught by one hop is taken out, so overlapping circles can't pay for it twice. The
    // set keeps the sorting, so each hop prefers those nearest to the bear, not to its own centre.
    const free = new Set(near);
    return [240, 500, 760].map((x, hop) => {
      const center = { x, y: hop === 1 ? 390 : 200 };
      const victims = within([...free], center, 190).slice(0, 5);
      for (const victim of victims) free.delete(victim);
      return { center, victims };
    });
  },

  /** The whale's ball leaps from fish to fish, three times at least. */
  202: (near, place) => {
    // Two fish nearby still give three hops, the last one empty and back at the whale's own place;
    // fourteen give ten.
    const hops = Math.max(3, Math.min(10, near.length));
    return Array.from({ length: hops }, (_, hop) => {
      const victim = near[hop];
      return { center: victim ? toPlane(victim.place) : place, victims: victim ? [victim] : [] };
    });
  },
};

const within = (fish: readonly Fish[], center: Point, reach: number) =>
  fish.filter(({ place }) => distance(toPlane(place), center) <= reach);

/** Fish whose capture catches small fish around them. All of them pay as one award. */
export class ScopeFish implements Feature {
  private lastEffect = 0;

  constructor(private readonly room: Room) {}

  prize({ fish, shot }: Hit): Prize | undefined {
    const { symbolId } = fish.species;
    const blast = BLASTS[symbolId];
    if (!blast) return undefined;
    const place = toPlane(fish.place);
    const near = [...this.room.fish.values()]
      .filter((other) => isCorvoVictim(other.species.symbolId) && inReach(this.room, other))
      .sort((a, b) => distance(a.place, fish.place) - distance(b.place, fish.place));
    const blasts = blast(near, place);
    const caught = [fish, ...blasts.flatMap(({ victims }) => victims)];
    // The caught fish counts too: a 20 with victims of 2 and 5 makes 27, or 2700 units at a power
    // of 100.
    const multiple = caught.reduce((sum, row) => sum + row.multiple, 0);
    const { power } = shot.weapon;
    return {
      parts: caught.map((row) => ({ fish: row, units: row.multiple * power })),
      multiple,
      // The news is built only when win is called, so working out a prize alone uses up no effect
      // number.
      win: () => ({ special: this.news(fish, blasts, multiple, power) }),
    };
  }

  private news(fish: Fish, blasts: readonly Blast[], totalMultiple: number, power: number): CorvoScopeNews {
    const partOf = ({ id, species, multiple }: Fish) => ({
      fishId: id,
      symbolId: species.symbolId,
      reward: String(multiple * power),
    });
    return {
      contract: SCOPE_CONTRACT,
      effectId: `scope_${++this.lastEffect}`,
      symbolId: fish.species.symbolId,
      totalMultiple,
      parts: [
        partOf(fish),
        ...blasts.flatMap(({ victims }, stage) => victims.map((victim) => ({ ...partOf(victim), stage }))),
      ],
      stageCount: blasts.length,
      stages: blasts.map(({ center, victims }, index) => ({ index, center, fishIds: victims.map(({ id }) => id) })),
    };
  }
}
