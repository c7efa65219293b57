/** As many digits as a decimal fraction of the game ever has. */
const exact = (value: number) => Number(value.toPrecision(14));

export const NumberUtil = {
  clamp: (value: number, least: number, most: number): number => Math.min(Math.max(value, least), most),
  /** Without the crumbs that binary fractions leave. */
  multiply: (one: number, other: number): number => exact(one * other),
  division: (one: number, other: number): number => exact(one / other),
  trunc: (value: number): number => Math.trunc(value),
  /** A whole number below the upper bound. */
  getRandomValueByRange: (least: number, below: number): number => Math.floor(least + Math.random() * (below - least)),
  /** A whole number up to the upper bound. */
  getRandomValueByClosedRange: (least: number, most: number): number =>
    Math.floor(least + Math.random() * (most - least + 1)),
  /** As large as one from the range, upwards or downwards. */
  getRandomValueByRangeAndPositiveAndNegative: (least: number, most: number): number =>
    (least + Math.random() * (most - least)) * (Math.random() < 0.5 ? -1 : 1),
};

/** A credit has so many cents: all amounts of the game are cents. */
export const CENTS = 1000;

/** How amounts are written for this player. */
export const ScoreFormat = {
  /** With decimals; 2 writes whole credits, for currencies of many small units. */
  showType: 1,
  decimalPoint: 2,
  dollarSign: '',
  thousandsSeparator: ',',
  decimalSeparator: '.',
};

const EXACT = 1;

function written(credits: number): string {
  const { showType, decimalPoint, dollarSign, thousandsSeparator, decimalSeparator } = ScoreFormat;
  const maximumFractionDigits = showType === EXACT ? decimalPoint : 0;
  // Nobody is shown more than he has.
  const [whole = '', fraction] = credits
    .toLocaleString('en-US', { maximumFractionDigits, roundingMode: 'trunc' } as Intl.NumberFormatOptions)
    .split('.');
  const text = whole.replaceAll(',', thousandsSeparator);
  return dollarSign + (fraction === undefined ? text : text + decimalSeparator + fraction);
}

export const getCreditString = (cents: number): string => written(NumberUtil.division(cents, CENTS));
export const getBetString = getCreditString;
export const getWinString = getCreditString;
/** Of whole credits. */
export const getCreditStringByAIMenu = (credits: number): string => written(credits);
