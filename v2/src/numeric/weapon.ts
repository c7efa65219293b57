/*
 * Turns a cannon id and a star into one flat set of combat numbers, by joining the cannon's own
 * catalogue entry with its row for that star. Bad input and missing entries are refused before
 * anything is computed.
 */
import { integer, requireValue } from '../primitives';
import { WEAPON_COMBAT_CATALOG } from './weapon-catalog';

/** How a cannon fights at a star. */
export interface WeaponProfile {
  id: number;
  star: number;
  hitFactor: number;
  costFactor: number;
  rewardFactor: number;
  /**
   * Whole milliseconds, at least 1; an interval of 0.25 in the catalogue becomes 250.
   */
  intervalMs: number;
  speed: number;
  bounces: number;
  laserChargeFactor: number;
  skillHitFactor: number;
  bonusFishFactor: number;
  effects: readonly [string, string, string];
}

const MAX_STAR = 12;

export function weaponProfile(id: number, star: number): WeaponProfile {
  integer(id, 1);
  integer(star, 0, MAX_STAR);
  const cannon = WEAPON_COMBAT_CATALOG.get(id);
  requireValue(cannon, 'UNKNOWN_CANNON');
  const row = cannon.stars.find((entry) => entry.star === star);
  requireValue(row, 'UNKNOWN_CANNON_STAR');
  const [hit, cost, reward] = cannon.power;
  // The star's share is added to the hit factor, not multiplied: 3 and 0.03 give 3.03. Laser
  // charge does scale with cost: 2 and 0.03 give 2.06.
  return {
    id,
    star,
    hitFactor: hit + row.pct,
    costFactor: cost,
    rewardFactor: reward,
    intervalMs: Math.max(1, Math.round(cannon.interval * 1000)),
    speed: cannon.speed,
    bounces: cannon.bounce + row.bounce,
    laserChargeFactor: cost * (1 + row.powerspeed),
    skillHitFactor: 1 + row.power,
    bonusFishFactor: row.golden,
    effects: row.effect,
  };
}
