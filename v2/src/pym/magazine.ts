import { isInteger } from '../primitives';
import type { PymCountUnit, PymMagazine } from '../records/pym';
import type { SourcePackId } from '../records/source-pack';
import { PYM_DRILL } from './weapons';

export const PYM_COUNT_UNITS: readonly PymCountUnit[] = ['launches', 'contacts', 'projectiles'];

/** The drill is one projectile that stays: 7003 counts the projectile itself, the other games its contacts. */
export function countUnitOf(sourceId: SourcePackId, weaponType: number): PymCountUnit {
  if (weaponType !== PYM_DRILL) return 'launches';
  return sourceId === 7003 ? 'projectiles' : 'contacts';
}

/** True while a free weapon's one projectile is on its way. */
export function pymContactMagazineInFlight(magazine: Partial<PymMagazine> | null | undefined): boolean {
  if (magazine?.inFlight !== true) return false;
  const { countUnit, remaining } = magazine;
  return countUnit === 'contacts' ? isInteger(remaining, 1) : countUnit === 'projectiles' && isInteger(remaining);
}
