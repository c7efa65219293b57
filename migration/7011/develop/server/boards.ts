/*
 * What the games of chance after a hit show and pay. They get their prizes as lists of texts: as the board begins, and after
 * each multiplier. Wheels show odds, draws show amounts, and either may show a jackpot by its name.
 */
import { sum } from '../../../../v2/src/numeric/sum';
import type { Fields } from '../../../../v2/src/primitives';
import { POOLS } from './jackpots';
import { inShares, type Hit, type Make, type Wanted } from './hit';

const POCKETS = 10;
/** What a prize is multiplied by in all, after each of these. */
const GROWTH = { multiplierShowList: [2, 3], factors: [1, 2, 6] };
const NO_GROWTH = { multiplierShowList: [], factors: [1] };
const JACKPOTS = ['mini', 'major', 'grand'] as const;

interface Prizes {
  readonly shown: readonly number[];
  /** Which of them are won, in their order. A jackpot is the last one. */
  readonly places: readonly number[];
  /** What 1 is worth. */
  readonly unit: number;
}

function prizes({ bet }: Hit, wants: Wanted, { shown, places, unit }: Prizes) {
  const jackpot = JACKPOTS.find(wants);
  // A jackpot is never multiplied.
  const isFixed = wants('plain') || (jackpot !== undefined && places.length === 1);
  const { multiplierShowList, factors } = isFixed ? NO_GROWTH : GROWTH;
  const isJackpot = (place: number) => jackpot !== undefined && place === places.at(-1);
  const wins = places.map((place) => (isJackpot(place) ? POOLS[jackpot!] : shown[place]! * factors.at(-1)! * unit));
  const isGrand = jackpot === 'grand';
  return {
    lists: factors.map((factor) => shown.map((prize, place) => (isJackpot(place) ? jackpot! : String(prize * factor)))),
    wins,
    fields: {
      flag: true,
      totalWin: sum(wins),
      totalOdds: sum(wins) / bet,
      multiplierFlag: multiplierShowList.length > 0,
      multiplierShowList,
      grandFlag: isGrand,
      grandWin: isGrand ? POOLS.grand : 0,
    },
  };
}

const opened = (specialFeatureType: string, fields: Fields & { readonly totalWin: number }) => ({
  isDead: true,
  win: fields.totalWin,
  features: [{ specialFeatureType, ...fields }],
});

/** The total after each award. */
const stages = (wins: readonly number[]) => ({
  awardOddsCount: wins.length,
  totalWinRunningList: wins.map((_, i) => sum(wins.slice(0, i + 1))),
});

export const draw: Make = (hit, odds, wants) => {
  const { lists, fields } = prizes(hit, wants, { shown: [odds * hit.bet], places: [0], unit: 1 });
  return opened('SF_48', { awardType: 0, redEnvelopeList: lists, ...fields });
};

export const goldDraw: Make = (hit, odds, wants) => {
  const places = [0, 1, 2];
  const { lists, wins, fields } = prizes(hit, wants, { shown: inShares(odds * hit.bet, 3), places, unit: 1 });
  return opened('SF_49', { redEnvelopesList: lists, awardList: places, ...stages(wins), ...fields });
};

/** The pointers stop far from each other. */
function spin(hit: Hit, odds: readonly number[], wants: Wanted) {
  const places = odds.map((_, i) => (3 + 4 * i) % POCKETS);
  const shown = Array.from({ length: POCKETS }, (_, pocket) => odds[places.indexOf(pocket)] ?? 5 * (pocket + 1));
  const { lists, wins, fields } = prizes(hit, wants, { shown, places, unit: hit.bet });
  return { places, wins, fields: { reelOddsList: lists, reelChangePosition: places, ...fields } };
}

export const wheel: Make = (hit, odds, wants) => {
  const { places, fields } = spin(hit, [odds], wants);
  return opened('SF_48', { awardType: 1, pointerStopIndex: places[0], ...fields });
};

export const goldWheel: Make = (hit, odds, wants) => {
  const { places, wins, fields } = spin(hit, inShares(odds, 3), wants);
  const pointers = { awardList: places, pointerShowList: places };
  return opened('SF_50', { ...pointers, eachWinRunningList: wins, ...stages(wins), ...fields });
};

/** Three of a card's eight fields win. A critical card pays several times. */
export const scratch: Make = ({ bet }, odds, wants) => {
  const cardType = wants('god') ? 2 : wants('critical') ? 3 : 1;
  const multiplier = cardType === 3 ? 5 : 1;
  const winWithoutMultiplier = odds * bet;
  const wins = inShares(winWithoutMultiplier, 3);
  const awardIndex = [1, 4, 6];
  const scratchedAwards = Array.from({ length: 8 }, (_, i) => String(wins[awardIndex.indexOf(i)] ?? bet * (i + 2)));
  const totalWin = winWithoutMultiplier * multiplier;
  return opened('SF_53', {
    flag: true,
    cardType,
    scratchedAwards,
    awardIndex,
    winWithoutMultiplier,
    multiplier,
    totalWin,
  });
};
