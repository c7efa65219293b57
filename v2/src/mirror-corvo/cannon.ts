/** 1 to 3: the higher a bet stands among the room's, the larger its cannon. */
export function corvoFortLevel(bets: readonly number[], bet: number): 1 | 2 | 3 {
  const step = Math.floor(bets.length / 3);
  const place = bets.indexOf(bet);
  if (place >= 2 * step) return 3;
  return place >= step ? 2 : 1;
}

/** Plane units per second. */
export const corvoBulletSpeed = (level: 1 | 2 | 3): number => 2000 - 100 * level;
export const CORVO_GAUSS_SPEED = 1500;
/** How often a gauss cannon can be filled again. */
export const CORVO_GAUSS_REFILLS = 4;
