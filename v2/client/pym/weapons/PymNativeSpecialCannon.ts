import { requireValue } from '../../../src/primitives';
import type { PymMode } from '../../../src/records/pym';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import {
  PYM_NATIVE_SPECIAL_CANNON_SOURCE,
  type PymSpecialAttackRow,
  type PymSpecialFort,
} from './PymNativeSpecialCannonSource';

export interface PymSpecialCannonSpec extends PymSpecialFort {
  fortId: number;
  attack: PymSpecialAttackRow;
  mode: PymMode;
}

const MODES: readonly PymMode[] = ['normal', 'auto', 'lock'];

/** The fort that a seat shows while it fires a free or a paid weapon; nothing for types without one of their own. */
export function pymNativeSpecialCannon(
  pack: number,
  bulletType: number,
  mode: PymMode = 'normal',
): PymSpecialCannonSpec | undefined {
  // The mode of another seat comes from its launches.
  requireValue(MODES.includes(mode), 'PYM_SPECIAL_MODE_UNKNOWN');
  const source = PYM_NATIVE_SPECIAL_CANNON_SOURCE.get(pack);
  const attackId = source?.modes.get(bulletType)?.[mode];
  if (!source || attackId === undefined) return undefined;
  const attack = source.attacks.get(attackId)!;
  const fortId = attack.betLevelFortIDs[0];
  return { ...source.forts.get(fortId)!, fortId, attack, mode };
}

const DRAWN = ['dragonBonesName', 'armatureName', 'offsetX', 'offsetY', 'scale', 'timeScale', 'blendType'] as const;

/** Whether two records draw the same armature in the same way, so that a fort can stay and only change its rows. */
export const pymSameSpecialBody = (a?: PymDisplayRecord | null, b?: PymDisplayRecord | null): boolean =>
  !!a && !!b && DRAWN.every((field) => a[field] === b[field]);
