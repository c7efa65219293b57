/*
 * Works out what a range shot catches and what it costs. The fish that was hit leads the list of
 * candidates, and a single pass picks those that the reserve can still pay. Nothing is spent
 * during that pass: the reserve changes and the event's fields are built when `win` runs.
 */
import { RANGE_ATTACK } from '../../../v2/src/mirror7011/range';
import type { Fields } from '../../../v2/src/primitives';
import { distance } from '../../rooms/flight';
import { inReach } from '../../rooms/hits';
import type { Fish, Hit, Prize, Room, Weapon } from '../../rooms/room';
import { captureFields } from './captures';
import { poseOf } from './course';
import { canHit } from './gunnery';
import { SEA_SCALE } from './sea';

/** What a range shot pays from. */
interface Reserve {
  readonly power: number;
  reserve: number;
}

/** A range shot takes the small fish around the one that it hits, as many as its reserve can pay. */
export function rangePrize(room: Room, hit: Hit, magazine: Reserve): Prize {
  const { fish, shot, at } = hit;
  const budget = magazine.reserve;
  let left = budget;
  const parts: { fish: Fish; units: number }[] = [];
  for (const caught of fishAround(room, fish, shot.weapon)) {
    const units = caught.multiple * magazine.power;
    // A fish that costs too much is passed over, but the search goes on: with 100 left, one of 120
    // is skipped and one of 60 after it is still taken, which leaves 40.
    if (units > left || parts.length === RANGE_ATTACK.maxTargets) continue;
    parts.push({ fish: caught, units });
    left -= units;
  }
  return {
    parts,
    multiple: parts.reduce((sum, { fish: caught }) => sum + caught.multiple, 0),
    // The reserve is the player's already: the capture is certain.
    worth: 0,
    win: () => {
      // Writes back the remainder of the pass above, so the reserve must not change between
      // working out the prize and winning it.
      magazine.reserve = left;
      return { ...captureFields(parts, at), m7011Range: attackOf(hit, budget, parts) };
    },
  };
}

function fishAround(room: Room, first: Fish, weapon: Weapon): Fish[] {
  // The radius is given in sea units, while places are measured on the room's field.
  const radius = RANGE_ATTACK.radius * SEA_SCALE;
  const near = [...room.fish.values()].filter(
    (fish) => canHit(fish, weapon) && inReach(room, fish) && distance(fish.place, first.place) <= radius,
  );
  // The fish that was hit is put first whether or not it passed the filter, and is taken out of
  // the rest so that it isn't paid twice.
  return [first, ...near.filter((fish) => fish !== first)];
}

const attackOf = ({ fish, at }: Hit, budget: number, parts: Prize['parts']): Fields => ({
  ...RANGE_ATTACK,
  center: poseOf(fish, at).position,
  budgetUnits: String(budget),
  targetRefs: parts.map(({ fish: { id, generation, species } }) => {
    return { fishId: id, generation, symbolId: species.symbolId };
  }),
});
