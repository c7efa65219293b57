import type { PymMode } from '../../../../src/records/pym';
import type { PymDisplayRecord } from '../../../../src/records/pym-art';
import { pymNativeSpecialCannon } from '../../weapons/PymNativeSpecialCannon';
import { pymImportedWeapon } from '../../weapons/PymWeaponPresentation';
import type { PymFortRow } from '../../weapons/weapon-rows';

/** What a seat shows while it fires a free or a paid weapon. */
export interface SpecialFort {
  readonly fort: PymFortRow;
  readonly body: PymDisplayRecord;
}

/** Nothing for the ordinary bullet, and for weapons without a cannon of their own. */
export const specialFort = (pack: number, type: number, mode: PymMode): SpecialFort | undefined =>
  pymNativeSpecialCannon(pack, type, mode) ?? pymImportedWeapon(pack, type);
