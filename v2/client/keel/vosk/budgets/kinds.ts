import type { VoskSourceId } from '../../../../src/vosk/products';
import { FREE_SPIN_WEAPON, LASER_WEAPON } from '../../../../src/vosk/weapons';
import type { VoskGrant } from '../room-state';

export type VoskBudgetKind = 'Laser' | 'FreeSpin' | 'FreeBullets';

const KINDS: readonly unknown[] = ['Laser', 'FreeSpin', 'FreeBullets'];

/** Whether a feature is paid from a budget, shot by shot. */
export const isBudgeted = (kind: string) => KINDS.includes(kind);

/** Which feature a grant pays for; nothing when it is settled stage by stage or with the capture. */
export function budgetKind(sourceId: VoskSourceId, grant: VoskGrant): VoskBudgetKind | undefined {
  const { itemKind, type, sourceFeature, nativeWeaponType } = grant;
  const hasBackpack = sourceId === 38001 || sourceId === 38002;
  if (hasBackpack && (itemKind === 'Laser' || itemKind === 'FreeBullets')) return itemKind;
  if (type === 'vosk-choice' || (sourceFeature !== undefined && !KINDS.includes(sourceFeature))) return undefined;
  if (nativeWeaponType === LASER_WEAPON) return 'Laser';
  if (nativeWeaponType === FREE_SPIN_WEAPON) return 'FreeSpin';
  return hasBackpack && type === 'free-magazine' ? 'FreeBullets' : undefined;
}

/** The hosted games' numbers of these features. */
export function budgetBonusCode(sourceId: VoskSourceId, kind: VoskBudgetKind): number {
  if (kind === 'FreeBullets') return sourceId === 38001 ? 7 : 2;
  return kind === 'Laser' ? 4 : 3;
}
