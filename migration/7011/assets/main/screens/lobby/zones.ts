/** What the server says of the rooms that the player may enter, entry by entry. */
export interface RoomOffers {
  readonly iRoomType: readonly number[];
  readonly iMinBet: readonly number[];
  readonly iMaxBet: readonly number[];
  readonly iDenom: readonly number[];
}

/** By the rooms' types. Those that he may not enter have nothing. */
export type Zones = readonly [minBets: number[], maxBets: number[], demons: number[]];

const byType = (types: readonly number[], values: readonly number[]): number[] => {
  const sorted: number[] = [];
  for (const [i, type] of types.entries()) if (values[i] !== undefined) sorted[type] = values[i];
  return sorted;
};

export const zonesOf = ({ iRoomType, iMinBet, iMaxBet, iDenom }: RoomOffers): Zones => [
  byType(iRoomType, iMinBet),
  byType(iRoomType, iMaxBet),
  byType(iRoomType, iDenom),
];

/** How many play in each type of room: the server counts in the order in which it offers them. */
export const playersOf = ({ iRoomType }: RoomOffers, counts: readonly number[]): number[] => byType(iRoomType, counts);
