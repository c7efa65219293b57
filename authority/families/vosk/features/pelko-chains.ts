/*
 * Prices a hit on a lightning or bomb carrier as one prize, made of the carrier and the victims
 * picked by the limits of its chain.
 */
import { carriersOf } from '../../../../v2/src/vosk/carriers';
import type { Hit, Prize, Room } from '../../../rooms/room';
import { isShown, symbolOf } from '../bonuses';
import { partsWith, victimsOf } from '../parts';
import type { TablePart } from '../table';

/** The lightning and bomb fish of 38003, with what they take. */
const CHAINS = [
  { kind: 'Lightning', reach: 1500, most: 7, highestMultiple: 15 },
  { kind: 'Bomb', reach: 520, most: 10, highestMultiple: 30 },
];

/** They catch ordinary fish with them, each of which pays for itself. */
export class PelkoChains implements TablePart {
  constructor(private readonly room: Room) {}

  prize(hit: Hit): Prize | undefined {
    // The symbol of the fish that was hit decides; any other fish gets no prize here.
    const chain = CHAINS.find(({ kind }) => carriersOf(38003, kind).includes(symbolOf(hit)));
    if (!chain) return undefined;
    const { power } = hit.shot.weapon;
    const fish = [hit.fish, ...victimsOf(this.room, hit, chain)];
    // At power 10, multiples of 15, 4 and 2 make 210 units.
    const parts = fish.map((each) => ({ fish: each, units: each.multiple * power }));
    const units = parts.reduce((sum, part) => sum + part.units, 0);
    // When the kind is shown, worth alone becomes 0; the parts keep their units.
    const worth = isShown(this.room, chain.kind) ? 0 : units;
    return { parts, multiple: hit.fish.multiple, worth, win: () => partsWith(parts) };
  }
}
