import type { Mirror7011SpecialKind } from '../specials/kinds';

interface Names {
  /** Keys of "room-art.json", for the player's own bonus game and for another player's. */
  readonly assets: readonly [own: string, other: string];
  /** What the names of its clips begin with. */
  readonly clips?: readonly [own: string, other: string];
  /** The key of the board that shows the sum in the end; another player's has "Other" behind it. */
  readonly sum?: string;
}

const both = (name: string) => [name, name] as const;

export const MIRROR7011_SPECIAL_NAMES: Readonly<Record<Mirror7011SpecialKind, Names>> = {
  draw: { assets: ['DrawMain', 'DrawMainOther'], clips: ['Bonus_RedPocket', 'Players_Pocket'], sum: 'DrawWinBoard' },
  'gold-draw': {
    assets: ['GoldDrawMain', 'GoldDrawMainOther'],
    clips: ['Bonus_GoldenPocket', 'Players_GoldenPocket'],
    sum: 'GoldDrawWinBoard',
  },
  roulette: {
    assets: ['RouletteWheel', 'RouletteMainOther'],
    clips: ['Bonus_BaseWheel', 'Players_BaseWheel'],
    sum: 'RouletteWinBoard',
  },
  'gold-roulette': {
    assets: ['GoldRouletteWheel', 'GoldRouletteMainOther'],
    clips: ['Bonus_GoldenWheel', 'Players_GoldenWheel'],
    sum: 'GoldRouletteWinBoard',
  },
  scratch: { assets: both('ScratchCard0'), clips: both('Bonus_ScratchCard') },
  critical: { assets: both('CriticalHit') },
  firecracker: { assets: both('SourceSymbol103') },
  hammer: { assets: both('Hammer') },
  'free-grant': { assets: both('BulletCountBoard') },
};

const namesOf = (kind: string): Names | undefined =>
  Object.hasOwn(MIRROR7011_SPECIAL_NAMES, kind) ? MIRROR7011_SPECIAL_NAMES[kind as Mirror7011SpecialKind] : undefined;

/** There are three scratch cards; the third is the best. */
const cardOf = (type: unknown): number => Math.max(1, Math.min(3, Number(type) || 1));

/** The key of a bonus game's art. */
export function mirror7011SpecialAsset(kind: string, self: boolean, cardType?: unknown): string | undefined {
  const name = namesOf(kind)?.assets[self ? 0 : 1];
  if (kind !== 'scratch' || !name) return name;
  return `${name}${cardOf(cardType)}${self ? '' : 'Other'}`;
}

/** The clip of a panel; any phase but "in" and "idle" is the way out. */
export function mirror7011SpecialClip(
  kind: string,
  self: boolean,
  phase: string,
  cardType?: unknown,
): string | undefined {
  const isScratch = kind === 'scratch';
  const prefix = namesOf(kind)?.clips?.[self ? 0 : 1];
  const best = isScratch && cardOf(cardType) === 3 ? '_Ex' : '';
  const ends: Readonly<Record<string, string>> = { in: 'In', idle: isScratch ? 'Idle' : 'Loop' };
  return prefix && `${prefix}${best}_${Object.hasOwn(ends, phase) ? ends[phase] : 'Out'}`;
}

/** The clips of the single parts of a panel: pockets, their scores, and the boards of a wheel. */
export const MIRROR7011_PART_CLIPS = {
  pocket: 'Bonus_RedPocket_Button_Click',
  pocketGrand: 'Bonus_RedPocket_Button_GrandClick',
  goldPocketGrand: 'Bonus_GoldenPocket_Button_GrandClick',
  score: 'Bonus_RedPocket_Score_Click',
  scoreGrand: 'Bonus_RedPocket_Score_GrandClick',
  board: 'Bonus_Wheel_Board_Win',
  boardGrand: 'Bonus_Wheel_Board_GrandWin',
  whirl: 'Bonus_BaseWheel_Whirl',
  goldWhirl: 'Bonus_GoldenWheel_Whirl',
} as const;

/** Where a panel writes what has been won so far: each has one of these. */
export const MIRROR7011_TOTAL_LABELS = ['RedHouse', 'GoldenHouse', 'Score', 'TotalScore'] as const;

/** The two groups of a board with the sum, each with a clip of its name. */
export const MIRROR7011_SUM_CLIPS = ['Bonus_Grand', 'Bonus_TotalWin'] as const;

/** What the board of a critical hit can do: pay a prize by itself, or end a firecracker or hammer. */
export const MIRROR7011_BAG_CLIPS = [
  'Hit_Map_In',
  'Hit_Map_Score',
  'Hit_Crab_In',
  'Hit_Crab_Loop',
  'Hit_Crab_10X',
  'Hit_Crab_15X',
  'Hit_Fire_In',
  'Hit_Fire_Loop',
  'Hit_Fire_10X',
  'Hit_Fire_15X',
] as const;

/** What its skeleton does meanwhile. */
export const MIRROR7011_BAG_MOVES = ['Fire', 'Crab'].flatMap((theme) =>
  ['In', 'Loop', '10X_Boost', '15X_Boost'].map((move) => `${theme}_${move}`),
);

/** The medals over a scratch card; `exSmallIn` is the way in of the small one. */
export const MIRROR7011_MEDAL_CLIPS = {
  in: 'ScratchCard_Medal_In',
  idle: 'ScratchCard_Medal_Idle',
  out: 'ScratchCard_Medal_Out',
  exIn: 'ScratchCard_Medal_EX_In',
  exSmallIn: 'ScratchCard_Medal_EX_In_Small',
  exIdle: 'ScratchCard_Medal_EX_Idle',
  exOut: 'ScratchCard_Medal_EX_Out',
} as const;
