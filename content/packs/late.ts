import type { SourcePackId } from '../../v2/src/records/source-pack';
import type { Piece } from './piece';

/**
 * What a room can begin without, in the order in which players may need it. Coins and the letters of amounts are never
 * late, nor is what stands in the room, as the savings pot does. Nor are fish, but for the dragons that fill the screen and
 * the guests of the seasons: they are large and rare, and come into view a second after the client has heard of them.
 */
const LATE: readonly RegExp[] = [
  /^Symbol_30[1-5]$/,
  /^Symbol_90[0-3]$/,
  // Special guns and what a critical hit shows.
  /^(?:Fish_GunSpecial|Aim_Beam|Times_Blast$|times$|critical|Critical_)/,
  // Great wins.
  /^(?:Win|Medal|Season_Score|MoneyOut|Lantern|specials$)/,
  // Bonus games, the frequent ones first.
  /^(?:SS_Roulette|Roulette|roulette|Bonus_Symbol)/,
  /^(?:Bonus_|Battle_Accumulate_Bonus|Symbol_104_Info|win-board|lucky|bowl|dragon-hall|pearls)/,
  /^Dragon_/,
];

/** Only tides lead to them, and 7004 has none. */
const FURTHER_SEAS = /^scene_(?!1$)/;

export function latePieces(pack: SourcePackId, pieces: readonly Piece[]): Piece[] {
  const late = pack === 7004 ? [...LATE, FURTHER_SEAS] : LATE;
  const orderOf = ({ name }: Piece) => (name.endsWith('_FNT') ? -1 : late.findIndex((names) => names.test(name)));
  return pieces.filter((piece) => orderOf(piece) >= 0).toSorted((one, other) => orderOf(one) - orderOf(other));
}
