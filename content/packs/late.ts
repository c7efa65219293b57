import type { Piece } from './piece';

/**
 * What a room can begin without, in the order in which players may need it. Fish, coins and the letters of amounts are
 * never late, nor is what stands in the room, as the savings pot does.
 */
const LATE: readonly RegExp[] = [
  // Special guns and what a critical hit shows.
  /^(?:Fish_GunSpecial|Aim_Beam|Times_Blast$|times$|critical|Critical_)/,
  // Great wins.
  /^(?:Win|Medal|Season_Score|MoneyOut|Lantern|specials$)/,
  // Bonus games, the frequent ones first.
  /^(?:SS_Roulette|Roulette|roulette|Bonus_Symbol)/,
  /^(?:Bonus_|Battle_Accumulate_Bonus|Symbol_104_Info|win-board|lucky|bowl|dragon-hall|pearls)/,
  /^Dragon_/,
];

const orderOf = ({ name }: Piece) => (name.endsWith('_FNT') ? -1 : LATE.findIndex((names) => names.test(name)));

export const latePieces = (pieces: readonly Piece[]): Piece[] =>
  pieces.filter((piece) => orderOf(piece) >= 0).toSorted((one, other) => orderOf(one) - orderOf(other));
