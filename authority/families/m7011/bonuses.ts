import { stageCount, type Mirror7011SpecialKind } from '../../../v2/src/mirror7011/specials/kinds';
import { evenStages } from '../../../v2/src/mirror7011/specials/stages';
import type { KINDS_OF_SYMBOL } from '../../../v2/src/mirror7011/specials/symbols';
import { PAID_CANNONS } from '../../../v2/src/mirror7011/weapons';
import { HUNDREDTH } from '../../../v2/src/numeric/money';
import { allocate } from '../../../v2/src/projection/allocate';
import type { Fields } from '../../../v2/src/primitives';
import type { UnitText } from '../../../v2/src/records/authority';
import { between, weighted, type Random } from '../../random';
import type { Feature, Fish, Hit, Prize, Room } from '../../rooms/room';
import { captureFields } from './captures';
import { Specials } from './specials';

type Kinds = typeof KINDS_OF_SYMBOL;

/**
 * The bonus games that a fish may open. Without one of the authority's own the boss's capture opens a golden draw all the
 * same: clients make it of the reward, in three equal parts.
 */
const GAMES: { readonly [Fish in 100 | 101 | 102 | 103 | 104]: readonly (Kinds[Fish][number] | undefined)[] } = {
  100: [undefined, 'draw', 'roulette', 'critical'],
  101: ['gold-draw', 'gold-roulette'],
  102: ['scratch'],
  103: ['firecracker'],
  104: ['hammer'],
};

/** A hit by a paid cannon may win several times the fish's multiple. */
const CRITICALS = [
  { factor: 1, weight: 76 },
  { factor: 3, weight: 16 },
  { factor: 7, weight: 5 },
  { factor: 10, weight: 2 },
  { factor: 15, weight: 1 },
] as const;

/** What a caught fish pays, and the bonus game that shows it. */
export class Bonuses implements Feature {
  /** Captures by symbol: the games of a fish take turns. */
  private readonly captures = new Map<number, number>();

  constructor(private readonly room: Room) {}

  prize(hit: Hit): Prize {
    const { fish, shot, at } = hit;
    const { power, type } = shot.weapon;
    const factor = PAID_CANNONS.has(type) ? weighted(this.room.random, CRITICALS).factor : 1;
    const multiple = fish.multiple * factor;
    const parts = [{ fish, units: multiple * power }];
    return { parts, multiple, win: () => ({ ...captureFields(parts, at), ...this.open(hit, factor) }) };
  }

  private open(hit: Hit, factor: number): Fields | undefined {
    const kind = this.nextGame(hit.fish) ?? (factor > 1 ? 'critical' : undefined);
    if (!kind) return undefined;
    const { room } = this;
    const { power } = hit.shot.weapon;
    const multiple = hit.fish.multiple * factor;
    const stageRewards = stagesOf(room.random, kind, factor, multiple, power);
    return Specials.of(room).open(hit, { kind, criticalMultiplier: factor, stageRewards }, multiple * power);
  }

  private nextGame({ species: { symbolId }, multiple }: Fish): Mirror7011SpecialKind | undefined {
    const games: readonly (Mirror7011SpecialKind | undefined)[] | undefined = GAMES[symbolId as keyof typeof GAMES];
    if (!games) return undefined;
    const before = this.captures.get(symbolId) ?? 0;
    this.captures.set(symbolId, before + 1);
    // A reward that doesn't fall into whole thirds is shown otherwise.
    return games[before % games.length] ?? (multiple % 3 === 0 ? undefined : 'draw');
  }
}

/** Hammers strike for equal parts; in other games some stages pay more than others, but all of them whole multiples. */
function stagesOf(
  random: Random,
  kind: Mirror7011SpecialKind,
  factor: number,
  multiple: number,
  power: number,
): UnitText[] {
  const count = stageCount(kind, factor);
  if (kind === 'hammer') return evenStages(multiple * power, count, HUNDREDTH);
  const weights = Array.from({ length: count }, () => between(random, 1, 5));
  return allocate(multiple, weights).map((stage) => String(stage * power));
}
