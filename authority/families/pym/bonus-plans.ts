/*
 * Splits a bonus fish's prize into bets and a multiplier, and lays it out as the record that a
 * game shows. The fish's symbol picks the game, the draw is made from the fish's multiple, and the
 * game's plan then turns that draw into amounts. The caller pays bets * times * power from the
 * draw itself, so a plan has to show that same total.
 */
import { sum } from '../../../v2/src/numeric/sum';
import { allocate } from '../../../v2/src/projection/allocate';
import { type BonusGame as BonusName, bonusOf } from '../../../v2/src/pym/bonus/bonus-fish';
import { makeLuckyDrawPlan } from '../../../v2/src/pym/bonus/lucky-draw';
import { makeRoulettePlan } from '../../../v2/src/pym/bonus/roulette';
import { makeTreasureBowlPlan } from '../../../v2/src/pym/bonus/treasure-bowl';
import type { SourceBonusState } from '../../../v2/src/records/pym-bonus';
import { between, oneOf, weighted, type Random } from '../../random';
import type { Hit, Species } from '../../rooms/room';
import { stonePlan, stoneTimes } from './stone-plan';

/** A prize as its game brings it out: bets are drawn, and multiplied in the end. */
export interface Draw {
  readonly bets: number;
  readonly times: number;
}

export interface Times {
  readonly times: number;
  readonly weight: number;
}

export type BonusPlan = Pick<SourceBonusState, 'code' | 'roulette' | 'luckyDraw' | 'torvane' | 'treasure'>;

interface BonusGame {
  /** What the game may multiply by. */
  times(hit: Hit): readonly Times[];
  plan(hit: Hit, draw: Draw, id: string, random: Random): BonusPlan;
}

const TIMES: readonly Times[] = [
  { times: 1, weight: 55 },
  { times: 3, weight: 25 },
  { times: 7, weight: 10 },
  { times: 10, weight: 10 },
];

const roulette: BonusGame = {
  times: () => TIMES,
  // Sector amounts are stated before the multiplier. With times 3, a multiple of 50 becomes
  // Math.round(16.67) = 17, and the sector shows 17 * power.
  plan({ fish, shot }, { bets, times }, id) {
    const { power, cost } = shot.weapon;
    // The other sectors show what else the fish could have paid.
    const prizes = fish.species.prizes.map(({ multiple }) => Math.round(multiple / times) * power);
    return { code: 'SF_34', roulette: makeRoulettePlan(bets * times * power, cost, prizes, id, times) };
  },
};

/** How a prize falls to two, three or more of the five envelopes. */
const SHARES = [
  [1, 3],
  [1, 2, 3],
  [1, 1, 4],
  [1, 3, 6],
  [1, 2, 2, 5],
  [1, 1, 2, 3, 3],
];

const envelopes: BonusGame = {
  times: () => TIMES,
  plan({ shot }, { bets, times }, _id, random) {
    const { power } = shot.weapon;
    // Each envelope gets one bet up front, so a row may not have more shares than there are bets.
    // With 3 bets the first three rows qualify; fewer than 2 bets would leave no row to choose
    // from.
    const shares = oneOf(
      random,
      SHARES.filter(({ length }) => length <= bets),
    );
    // The row is rotated to begin at this share, so that its order varies too: 1 turns [1, 2, 3]
    // into [2, 3, 1].
    const first = between(random, 0, shares.length - 1);
    // None of them is empty.
    const rest = allocate(bets - shares.length, [...shares.slice(first), ...shares.slice(0, first)]);
    const plan = makeLuckyDrawPlan(bets * times, shares.length, times);
    // Gives back the bet held out for each envelope. Of 9 bets in 3 envelopes, 6 are allocated by
    // share and 3 are added here, one to each.
    const pickWins = rest.map((more) => (1 + more) * power);
    return { code: 'SF_38', luckyDraw: { ...plan, pickWins, totalWin: sum(pickWins) * times } };
  },
};

const treasure: BonusGame = {
  times: () => TIMES,
  plan({ shot }, { bets, times }) {
    const { power } = shot.weapon;
    // The plan counts in bets. The amounts converted to units are spread after it below, so they
    // replace its own fields of the same names.
    const plan = makeTreasureBowlPlan(bets * times, 'full', times);
    const inUnits = (amounts: readonly number[]) => amounts.map((amount) => amount * power);
    const { wins, ingotWin, summation, totalWin } = plan;
    const amounts = { ingotWin: ingotWin * power, totalWin: totalWin * power };
    return {
      code: 'SF_37',
      treasure: { ...plan, ...amounts, wins: inUnits(wins), summation: inUnits(summation) },
    };
  },
};

/**
 * Both the multipliers and the layout depend on this code, so times and plan each derive it from
 * the same hit. A free round costs 0 and so falls under SF_05.
 */
const stoneCode = ({ shot: { weapon } }: Hit) => (weapon.cost > weapon.power ? 'SF_18' : 'SF_05');

const stones: BonusGame = {
  times: (hit) => stoneTimes(stoneCode(hit)),
  plan(hit, draw, _id, random) {
    const code = stoneCode(hit);
    return { code, torvane: stonePlan(random, code, draw, hit.shot.weapon.power) };
  },
};

/**
 * Typed by bonus name, so that a name added to the union without a game here fails to compile.
 */
const GAMES: Readonly<Record<Exclude<BonusName, 'wheel'>, BonusGame>> = {
  roulette,
  luckyDraw: envelopes,
  treasure,
  torvane: stones,
};

/** The game that a fish's capture opens. */
export function gameOf(pack: 7003 | 7004, { symbolId, ownSymbolId }: Species): BonusGame | undefined {
  const name = bonusOf(pack, symbolId);
  // Clients make the game of the treasure bowl themselves.
  return name && name !== 'wheel' && ownSymbolId === undefined ? GAMES[name] : undefined;
}

/** Near what the fish pays, and within what its kind does. */
export function drawFor(hit: Hit, game: BonusGame, random: Random): Draw {
  const { multiple, species } = hit.fish;
  const multiples = species.prizes.map((prize) => prize.multiple);
  const betsFor = (times: number) => Math.round(multiple / times);
  // Rounding can push the total past what the species pays. For a multiple of 50, times 3 gives 17
  // * 3 = 51 and times 7 gives 7 * 7 = 49. If the species' highest prize is 50, times 3 is
  // dropped, while 7 stays as long as its lowest is not above 49.
  const possible = game.times(hit).filter(({ times }) => {
    const total = betsFor(times) * times;
    return total >= Math.min(...multiples) && total <= Math.max(...multiples);
  });
  const { times } = weighted(random, possible);
  return { bets: betsFor(times), times };
}
