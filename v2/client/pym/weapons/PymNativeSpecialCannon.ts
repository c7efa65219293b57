import { requireValue } from '../../../src/primitives';
import type { PymMode } from '../../../src/records/pym';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { fixedWeapon, pymImportedWeapon } from './PymWeaponPresentation';
import type { PymSpecialFort } from './weapon-rows';

const MODES: readonly PymMode[] = ['normal', 'auto', 'lock'];

/** The fort that a seat shows while it fires a free or a paid weapon; nothing for the ordinary bullet. */
export function pymNativeSpecialCannon(
  pack: number,
  bulletType: number,
  mode: PymMode = 'normal',
): PymSpecialFort | undefined {
  // The mode of another seat comes from its launches.
  requireValue(MODES.includes(mode), 'PYM_SPECIAL_MODE_UNKNOWN');
  const found: PymSpecialFort | undefined = fixedWeapon(pack, bulletType) ?? pymImportedWeapon(pack, bulletType);
  return found && { body: found.body, fort: { ...found.fort, ...found.modes?.[mode] } };
}

const DRAWN = ['dragonBonesName', 'armatureName', 'offsetX', 'offsetY', 'scale', 'timeScale', 'blendType'] as const;

/** Whether two records draw the same armature in the same way, so that a fort can stay and only change its rows. */
export const pymSameSpecialBody = (a?: PymDisplayRecord | null, b?: PymDisplayRecord | null): boolean =>
  !!a && !!b && DRAWN.every((field) => a[field] === b[field]);
