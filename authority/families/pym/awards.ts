import { captureBy } from '../../../v2/src/numeric/pym-captures';
import type { Fields } from '../../../v2/src/primitives';
import { bonusOf } from '../../../v2/src/pym/bonus/bonus-fish';
import { ROLLING_BOSSES } from '../../../v2/src/pym/capture/rolling-bosses';
import { isLantern } from '../../../v2/src/pym/capture/special-split';
import { speciesKey } from '../../../v2/src/pym/capture/species';
import { isPymPaid } from '../../../v2/src/pym/weapons';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import { weighted } from '../../random';
import type { Feature, Hit, Prize, Room, Weapon } from '../../rooms/room';

const CRITICALS = [
  { factor: 1, weight: 76 },
  { factor: 3, weight: 18 },
  { factor: 7, weight: 4 },
  { factor: 10, weight: 2 },
];

/** By how much a paid cannon's hit is multiplied. One that costs more than the prize needs a critical to return it. */
export function criticalFactor({ random }: Room, { stake, power }: Weapon, multiple: number): number {
  const enough = CRITICALS.filter(({ factor }) => multiple * factor * power >= stake);
  return enough.length > 0 ? weighted(random, enough).factor : 1;
}

/** Criticals: a hit by a paid cannon may win several times the fish's multiple. */
export class Awards implements Feature {
  constructor(
    private readonly room: Room,
    private readonly pack: SourcePackId,
  ) {}

  prize(hit: Hit): Prize | undefined {
    const { fish, shot } = hit;
    const { symbolId } = fish.species;
    const { type, power } = shot.weapon;
    // A critical turns a lantern purple, and its bubbles grow.
    const purple = isLantern(this.pack, symbolId) && isPymPaid(this.pack, type);
    const critical = purple || captureBy(this.pack, symbolId, type).critical;
    // A bonus game shows the amount itself.
    if (bonusOf(this.pack, symbolId)) return undefined;
    if (!critical && !ROLLING_BOSSES.has(speciesKey(this.pack, symbolId))) return undefined;

    const factor = critical ? criticalFactor(this.room, shot.weapon, fish.multiple) : 1;
    const units = fish.multiple * factor * power;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple * factor,
      win: () => ({ pymAward: awardRecord(this.pack, hit, units, factor) }),
    };
  }
}

export const awardRecord = (pack: SourcePackId, { fish, shot }: Hit, units: number, factor = 1): Fields => ({
  contractVersion: 'pym-original-derived-v1',
  sourceId: pack,
  symbolId: fish.species.symbolId,
  weaponType: shot.weapon.type,
  powerUnits: String(shot.weapon.power),
  baseMultiple: units / factor / shot.weapon.power,
  criticalMultiple: factor,
  immediateUnits: String(units),
  accumulatorUnits: '0',
  totalOwnedUnits: String(units),
  costUnits: String(shot.weapon.cost),
  survivesCapture: false,
});
