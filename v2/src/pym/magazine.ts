import { isInteger } from '../primitives';
import type { PymCountUnit, PymMagazine } from '../records/pym';
import type { SourcePackId } from '../records/source-pack';

/** Type 4 is one projectile that stays: 7003 counts the projectile itself, the other games its contacts. */
export function countUnitOf(sourceId: SourcePackId, weaponType: number): PymCountUnit {
  if (weaponType !== 4) return 'launches';
  return sourceId === 7003 ? 'projectiles' : 'contacts';
}

/** True while a free weapon's one projectile is on its way. */
export function pymContactMagazineInFlight(magazine: Partial<PymMagazine> | null | undefined): boolean {
  if (magazine?.inFlight !== true) return false;
  const { countUnit, remaining } = magazine;
  return countUnit === 'contacts' ? isInteger(remaining, 1) : countUnit === 'projectiles' && isInteger(remaining);
}
