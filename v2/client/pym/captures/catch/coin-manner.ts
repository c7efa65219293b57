/*
 * Works out when a coin ends, what is heard and how it looks, from its component, its index in the
 * burst and whose it is. The pack's style picks the rules: where coins may jump, the player's own
 * even coins of the sorted and random kinds pop up after arrival. Nothing is kept between calls.
 */
import type { PymCoinFlight } from '../../../../src/pym/capture/coin-flight';
import type { CoinStyle } from '../../games/PymGame';
import type { CoinArtRow } from '../rows';

/** What happens to one coin of a burst beside its flight. Times count from the capture, in milliseconds. */
export interface CoinManner {
  /** It springs up from the money panel then. */
  readonly popAt?: number;
  readonly end: number;
  readonly spraySound: number;
  readonly arrivalSound: number;
  readonly arrivalEffect: number;
  readonly alpha: number;
}

export const POP_MS = 420;
const OTHERS_ALPHA = 0.5;

const KINDS: Partial<Record<string, 'odd' | 'sorted' | 'random'>> = {
  OddCoinComponent: 'odd',
  OddRandomPositionAndRotationCoinComponent: 'odd',
  SortCoinComponent: 'sorted',
  RandomCoinComponent: 'random',
};

export function coinManner(
  { jump, endInPurse, flyLow }: CoinStyle,
  coin: CoinArtRow,
  index: number,
  flight: Pick<PymCoinFlight, 'arrival' | 'end'>,
  own: boolean,
): CoinManner {
  const kind = KINDS[coin.componentName];
  const sorted = kind === 'sorted';
  const odd = kind === 'odd';
  const jumping = jump && (sorted || kind === 'random');
  const even = index % 2 === 0;
  const pops = jumping && own && even;
  // Worked out even for coins that don't pop, since a jumping one may end at this time. With
  // arrival at 1000, coin 2 gets 1200 if sorted and 1002 otherwise.
  const popAt = flight.arrival + (sorted ? 100 : 1) * index;
  const audible = own || coin.isSoundByOther;

  const end = () => {
    if (pops) return popAt + POP_MS;
    if (endInPurse) return flight.arrival;
    return jumping ? popAt : flight.end;
  };
  const isHeard = () => {
    // A sorted burst is heard on coin 0 alone here, a random one on each coin that pops.
    if (endInPurse) return pops && (!sorted || index === 0);
    if (jumping) return pops;
    return !odd && audible && even && (own || !sorted);
  };
  const firstSound = index === 0 && audible ? (odd ? coin.soundID : coin.spraySoundID) : 0;
  const flashes = own && even && (!flyLow || !jumping || pops);
  return {
    ...(pops && { popAt }),
    end: end(),
    spraySound: firstSound,
    arrivalSound: isHeard() ? coin.soundID : 0,
    arrivalEffect: flashes ? coin.effectID : 0,
    alpha: !own && coin.isAlphaByOther ? OTHERS_ALPHA : 1,
  };
}
