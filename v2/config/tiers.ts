/** All tiers in the order of their rooms: what the hall calls them, and the coins that a player needs to enter. */
export const TIERS = [
  { id: 'beginner', name: '初级场', minimumCoins: 1 },
  { id: 'intermediate', name: '中级场', minimumCoins: 100 },
  { id: 'advanced', name: '高级场', minimumCoins: 1000 },
] as const;

export type TierId = (typeof TIERS)[number]['id'];
