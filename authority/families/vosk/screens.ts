import type { Fields } from '../../../v2/src/primitives';
import { between, oneOf, type Random } from '../../random';

const INNER = [1, 1, 2, 1, 3, 1, 2, 5];
/** The wheel of 38002 has a clip for each. */
const WHEEL = [2, 3, 4, 5];

/** The numbers of one screen, for a prize of so many bets. Each part is whole bets, too. */
type Screen = (random: Random, multiple: number, power: number, cost: number) => Fields;

const SCREENS: Readonly<Record<string, Screen>> = {
  /** Two rings of eight multipliers that stop where their product is what the player wins, in shots of his cannon. */
  Roulette(random, multiple, power, cost) {
    const possible = INNER.map((factor, index) => ({ factor, index })).filter(({ factor }) => multiple % factor === 0);
    const { factor, index: innerIndex } = oneOf(random, possible);
    const won = multiple / factor;
    const outerIndex = between(random, 0, 7);
    const outer = Array.from({ length: 8 }, (_, place) =>
      place === outerIndex ? won : Math.max(1, Math.round((won * between(random, 3, 20)) / 10)),
    );
    const outerMultipliers = outer.map((bets) => (bets * power) / cost);
    return { roulette: { innerMultipliers: INNER, innerIndex, outerMultipliers, outerIndex } };
  },
  /** Five purses. The player always picks the best one. */
  Secret(random, multiple, power) {
    const others = Array.from({ length: 4 }, () => between(random, 1, multiple - 1));
    return { secretChoiceUnits: [multiple, ...others].map((bets) => String(bets * power)) };
  },
  /** Three envelopes that hold the prize, and two with what might have been in them. */
  RedEnvelope(random, multiple, power) {
    const first = between(random, 1, Math.ceil(multiple / 2));
    const second = between(random, 1, multiple - first - 1);
    const closed = [0, 1].map(() => between(random, 1, Math.ceil(multiple / 2)));
    const amounts = (bets: readonly number[]) => bets.map((each) => String(each * power));
    return {
      redEnvelopeUnits: amounts([first, second, multiple - first - second]),
      redEnvelopeUnopenedUnits: amounts(closed),
    };
  },
  /** The fish had a part of the prize in it, and the wheel made the rest. */
  WendWheel: (random, multiple) => ({
    wheelRatio: oneOf(
      random,
      WHEEL.filter((ratio) => multiple % ratio === 0),
    ),
  }),
};

/**
 * What the screen of a bonus game shows on the way to its prize; nothing where it has no numbers of its own. A shot of the
 * player's cannon has another `cost` than the game's bet where the game came from the backpack.
 */
export const screenNumbers = (
  random: Random,
  kind: string,
  units: number,
  power: number,
  cost = power,
): Fields | undefined => SCREENS[kind]?.(random, units / power, power, cost);
