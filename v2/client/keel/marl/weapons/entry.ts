import { WIDEST_WEAPON } from '../../../../src/mirror-marl/aim';
import { fishNumber } from '../../../../src/mirror-marl/values';
import { fail, isInteger, requireValue } from '../../../../src/primitives';
import type { MarlWeaponGrant } from './grant';
import type { MarlWeaponCommand } from './use-command';

/** What the projection knows of one weapon. */
export interface WeaponEntry {
  grant: MarlWeaponGrant;
  /** The bullet that the game knows the weapon by. */
  token: string;
  captured: boolean;
  active: boolean;
  submitted: boolean;
  /** No longer to be used: paid, or gone from the room. */
  closed: boolean;
  /** Its last award was shown. */
  settled: boolean;
  /** The awards shown, by stage; equal texts are repeats. */
  readonly awards: Map<number, string>;
  shownUnits: bigint;
  /** The use that was asked for, kept until it is refused: a repeat must be the same operation. */
  use?: { readonly command: MarlWeaponCommand; readonly signature: string };
}

const TOKEN = /^[0-9]{1,15}$/;

export function readToken(bullet: unknown): string {
  const token = String(bullet);
  requireValue(TOKEN.test(token), 'MIRROR_MARL_WEAPON_GRANT');
  return token;
}

export const newEntry = (grant: MarlWeaponGrant): WeaponEntry => ({
  grant,
  token: readToken(grant.shotSeq),
  captured: false,
  active: grant.active === true,
  submitted: false,
  closed: grant.pendingUnits === '0',
  settled: false,
  awards: new Map(),
  shownUnits: 0n,
});

/** A fish's number; "0" where there may be none. */
export function readFish(fishId: unknown, optional = false): string {
  if (optional && (fishId == null || fishId === '0')) return '0';
  return fishNumber(fishId, 'MARL_WEAPON_FISH');
}

/** Degrees; 0 points from the cannon straight into the sea. */
export function readAngle(value: unknown): number {
  const angle = Number(value);
  requireValue(Number.isFinite(angle) && Math.abs(angle) <= WIDEST_WEAPON, 'MARL_WEAPON_ANGLE');
  return angle;
}

/** A weapon lives for three seconds; the games write that as text or number. */
export const isWeaponLife = (lifeTime: unknown): boolean => Number(lifeTime) === 3;

/** An award's stage, 1 to 1024; some awards count from 0 instead. */
export function readStage({ stage, index }: { stage?: unknown; index?: unknown }): number {
  const at = stage ?? (isInteger(index) ? index + 1 : undefined);
  return isInteger(at, 1, 1024) ? at : fail('MARL_WEAPON_STAGE');
}
