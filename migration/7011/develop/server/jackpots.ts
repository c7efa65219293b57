import { NAMES } from './players';

export const POOLS = { mini: 500_000, major: 5_000_000, grand: 50_000_000 };
const DAY = 86_400_000;

/** Lists of jackpots come as the bytes of their JSON. */
const bytes = (record: unknown) => [...new TextEncoder().encode(JSON.stringify(record))];

/** They grow with time. */
export const jackpotPools = (turn: number): number[] =>
  bytes({
    pools: Object.entries(POOLS).map(([poolType, base]) => ({ poolType, poolAmount: base + 10 * (turn % 10_000) })),
  });

export function jackpotRanks(now: number): number[] {
  const ranks = NAMES.map((uid, i) => ({ uid, hitTime: now - i * DAY, hitAmount: 900_000 - i * 100_000, self: false }));
  return bytes({ dateSortedRanks: ranks, winnerTop3: ranks.slice(0, 3) });
}

/** Its amounts are credits. */
export const jackpotHit = (uid: string): number[] =>
  bytes({ uid, hitAmount: POOLS.grand / 1000, poolAmount: POOLS.grand / 1000, poolType: 'grand' });
