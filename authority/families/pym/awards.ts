import { dragonSymbol } from '../../../v2/src/numeric/source-packs';
import type { Fields } from '../../../v2/src/primitives';
import { bonusOf } from '../../../v2/src/pym/bonus/bonus-fish';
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

/** The bosses of 7001 roll their multiple before the player's eyes. */
const ROLLING = [100, 101, 102];
/** A critical turns the lantern of 7004 purple, and its bubbles grow. */
const LANTERN = { pack: 7004, symbolId: 104 };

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
    const allowed = dragonSymbol(`dragon${this.pack}_${symbolId}`)!.dispatch.allowedByBullet[type] ?? [];
    const lantern = this.pack === LANTERN.pack && symbolId === LANTERN.symbolId;
    const critical = allowed.includes('SF_15') || (lantern && isPymPaid(this.pack, type));
    // A bonus game shows the amount itself.
    if (bonusOf(this.pack, symbolId)) return undefined;
    if (!critical && !(this.pack === 7001 && ROLLING.includes(symbolId))) return undefined;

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
