/** 1 to 3: the higher a bet stands among the room's, the larger its cannon. */
export function corvoFortLevel(bets: readonly number[], bet: number): 1 | 2 | 3 {
  const step = Math.floor(bets.length / 3);
  const place = bets.indexOf(bet);
  if (place >= 2 * step) return 3;
  return place >= step ? 2 : 1;
}

/** 1 to 3 by the cannon; 4 is a gauss shot. */
export type CorvoShotLevel = 1 | 2 | 3 | 4;

export const CORVO_GAUSS_SPEED = 1500;
/** Plane units per second. */
export const corvoBulletSpeed = (level: CorvoShotLevel): number =>
  level === 4 ? CORVO_GAUSS_SPEED : 2000 - 100 * level;
/** How often a gauss cannon can be filled again. */
export const CORVO_GAUSS_REFILLS = 4;
