/*
 * Tells what a weapon's rounds count, and whether a magazine's projectile is still under way.
 */
import { isInteger } from '../primitives';
import type { PymCountUnit, PymMagazine } from '../records/pym';
import type { SourcePackId } from '../records/source-pack';
import { pymWeapon } from './weapons';

export const PYM_COUNT_UNITS: readonly PymCountUnit[] = ['launches', 'contacts', 'projectiles'];

/**
 * Type 4 of 7003 counts projectiles; type 5, which names no unit, counts launches, as does an
 * unknown weapon.
 */
export const countUnitOf = (sourceId: SourcePackId, weaponType: number): PymCountUnit =>
  pymWeapon(sourceId, weaponType)?.countUnit ?? 'launches';

/** True while a free weapon's one projectile is on its way. */
export function pymContactMagazineInFlight(magazine: Partial<PymMagazine> | null | undefined): boolean {
  if (magazine?.inFlight !== true) return false;
  const { countUnit, remaining } = magazine;
  // Contacts must have at least one left; launches give false.
  return countUnit === 'contacts' ? isInteger(remaining, 1) : countUnit === 'projectiles' && isInteger(remaining);
}
