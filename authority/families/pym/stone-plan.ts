import { allocate } from '../../../v2/src/projection/allocate';
import { torvanePlan, type TorvaneCode, type TorvanePlan } from '../../../v2/src/pym/bonus/torvane';
import { between, oneOf, type Random } from '../../random';
import type { Draw, Times } from './bonus-plans';

interface Multiplier extends Times {
  /** The balls that make it: 6 to 9 multiply by 2 to 5. */
  readonly balls: readonly number[];
  /** As they first appear, where some grow golden before the player's eyes. */
  readonly begin?: readonly number[];
}

const PLAIN: readonly Multiplier[] = [
  { times: 1, weight: 40, balls: [] },
  { times: 2, weight: 30, balls: [6] },
  { times: 3, weight: 20, balls: [7] },
  { times: 6, weight: 10, balls: [6, 7] },
];

/** Balls grow only for a paid cannon. */
const MULTIPLIERS: Readonly<Record<TorvaneCode, readonly Multiplier[]>> = {
  SF_05: PLAIN,
  SF_18: [
    { times: 1, weight: 15, balls: [] },
    { times: 2, weight: 20, balls: [6] },
    { times: 3, weight: 20, balls: [7], begin: [6] },
    { times: 4, weight: 15, balls: [8], begin: [7] },
    { times: 5, weight: 15, balls: [9], begin: [7] },
    { times: 10, weight: 10, balls: [6, 9], begin: [6, 7] },
    { times: 40, weight: 5, balls: [6, 8, 9], begin: [6, 7, 7] },
  ],
};

export const stoneTimes = (code: TorvaneCode): readonly Times[] => MULTIPLIERS[code];

const DRAGONS = [1, 2, 3, 4, 5];
const ANY_DRAGON = 0;
const SHARES = [1, 2, 3, 4];

/** The balls of a stone pick. One dragon gets its second ball, or a ball for all gives it to everybody who has one. */
export function stonePlan(random: Random, code: TorvaneCode, { bets, times }: Draw, power: number): TorvanePlan {
  const { balls, begin = balls } = MULTIPLIERS[code].find((one) => one.times === times)!;
  const holders = shuffled(random, DRAGONS).slice(0, between(random, 1, Math.min(SHARES.length, bets)));
  const forAll = random() < 0.5;
  const winners = forAll ? holders : [oneOf(random, holders)];
  const rest = allocate(bets - winners.length, shuffled(random, SHARES.slice(0, winners.length)));

  const drawn = holders.map((ball) => ({ ball, first: ball }));
  // Multipliers come in their order, anywhere among the others.
  const places = balls.map(() => between(random, 0, holders.length)).toSorted((a, b) => b - a);
  balls.toReversed().forEach((ball, index) => {
    drawn.splice(places[index]!, 0, { ball, first: begin.at(-1 - index)! });
  });
  const last = forAll ? ANY_DRAGON : winners[0]!;
  drawn.push({ ball: last, first: last });

  return torvanePlan({
    code,
    awardOrder: drawn.map(({ ball }) => ball),
    begin: drawn.map(({ first }) => first),
    dragonWins: DRAGONS.map((dragon) => {
      const place = winners.indexOf(dragon);
      return place < 0 ? 0 : (1 + rest[place]!) * power;
    }),
  });
}

function shuffled<Item>(random: Random, items: readonly Item[]): Item[] {
  return items
    .map((item) => ({ item, at: random() }))
    .toSorted((a, b) => a.at - b.at)
    .map(({ item }) => item);
}
