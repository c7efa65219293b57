/*
 * Prices a hit on a fish whose bonus is paid with its capture. The prize adds up the units of the
 * fish and, for lightning, of its victims, so the full sum is settled there. What details returns
 * merely describes that sum for the client's show: a growth level, a split into coins or a plan
 * with numbers for the screen.
 */
import { wholeHundredths } from '../../../../v2/src/numeric/money';
import type { Fields } from '../../../../v2/src/primitives';
import type { VoskSourceId } from '../../../../v2/src/vosk/products';
import type { Hit, Prize, Room } from '../../../rooms/room';
import { type Bonus, bonusOf, prizeOf } from '../bonuses';
import { pondPlace } from '../course';
import { growthLevel, grows, multipleAt } from '../fish-row';
import { partsWith, victimsOf } from '../parts';
import { screenNumbers } from '../screens';
import { RULE_VERSION, type TablePart } from '../table';

/** The welfare share of a captured boss, beside its catch. */
const WELFARE = 0.25;
const COINS_PER_BOSS = 5;

const CHAIN = { reach: 1100, most: 7, highestMultiple: 12 };

/** Features that the client plays alone: all that they show is paid with the capture. */
export class PaidBonuses implements TablePart {
  private readonly sourceId: VoskSourceId;

  constructor(private readonly room: Room) {
    this.sourceId = room.rules.sourceId as VoskSourceId;
  }

  prize(hit: Hit): Prize | undefined {
    const { room, sourceId } = this;
    const bonus = bonusOf(room, hit.fish);
    // Bonuses that are paid in another way are left to other parts.
    if (bonus?.paid !== 'capture') return undefined;
    const { power } = hit.shot.weapon;
    const fish = [hit.fish, ...(bonus.kind === 'Lightning' ? victimsOf(room, hit, CHAIN) : [])];
    // Valued at the time of the hit, because a growing fish is worth more or less depending on
    // when it is struck. At power 10, multiples of 20, 5 and 3 give 200 + 50 + 30 = 280 units.
    const parts = fish.map((each) => ({ fish: each, units: multipleAt(sourceId, each, hit.at) * power }));
    const units = parts.reduce((sum, part) => sum + part.units, 0);
    const prize: Prize = {
      parts,
      multiple: multipleAt(sourceId, hit.fish, hit.at),
      win: () => ({ sourceFeature: bonus.kind, ...partsWith(parts), ...this.details(hit, bonus, units) }),
    };
    return prizeOf(room, bonus, prize, units);
  }

  private details(hit: Hit, { kind }: Bonus, units: number): Fields {
    const sourceSymbolId = hit.fish.species.symbolId;
    const identity = { schema: 1, ruleVersion: RULE_VERSION, sourceSymbolId };
    // Growth is tested first, so a growing fish gets its level and no plan, whatever its bonus
    // kind.
    if (grows(this.sourceId, hit.fish)) return { growthLevel: growthLevel(hit.fish, hit.at), vosk: identity };
    if (kind === 'Boss') return { vosk: { ...identity, displaySplit: bossSplit(hit, units, identity) } };
    const presentation = screenNumbers(this.room.random, kind, units, hit.shot.weapon.power);
    // A kind without screen numbers adds no fields.
    return presentation ? { vosk: { ...identity, featurePlan: planOf(kind, units, presentation) } } : {};
  }
}

/**
 * Base and total are equal and the other two are zero, since nothing is paid beyond the capture.
 */
const planOf = (kind: string, units: number, presentation: Fields) => ({
  kind,
  provenance: 'derived',
  baseUnits: String(units),
  additionalUnits: '0',
  futureUnits: '0',
  totalUnits: String(units),
  presentation,
});

/** A part of the boss's worth falls around it in coins. */
function bossSplit({ fish, at }: Hit, total: number, identity: Fields): Fields {
  // Welfare is taken out of the total and not added to it: of 1000 units, 750 are the base and 250
  // fall as 5 coins of 50.
  const welfare = wholeHundredths(total * WELFARE);
  const { x, y } = pondPlace(fish, at);
  const share = wholeHundredths(welfare / COINS_PER_BOSS);
  // The coins lie 110 apart, from 220 left of the boss to 220 right of him, by turns 60 above and
  // 90 below. The 2 centres a row of five, so it depends on COINS_PER_BOSS. The first coin takes
  // what rounding leaves, so that together they make up the welfare.
  const bps = Array.from({ length: COINS_PER_BOSS }, (_, nth) => ({
    x: Math.round(x + (nth - 2) * 110),
    y: Math.round(y + (nth % 2 ? 90 : -60)),
    p: String(nth === 0 ? welfare - share * (COINS_PER_BOSS - 1) : share),
  }));
  return {
    ...identity,
    baseUnits: String(total - welfare),
    welfareUnits: String(welfare),
    totalUnits: String(total),
    bps,
  };
}
