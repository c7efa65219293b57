import { fail, requireValue } from '../../../src/primitives';
import type { PymMode } from '../../../src/records/pym';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import type { PymFortRow } from '../weapons/weapon-rows';
import { type BetLevel, type PymAttackRow, type PymFortEntry, PYM_NATIVE_CANNON_SOURCE } from './PymNativeCannonSource';

export { pymNativeShotInterval } from '../../../src/pym/weapons';
export { PYM_NATIVE_MUZZLE } from './PymNativeCannonSource';

/** Pack art is drawn on a 960x540 plane and shown in the 1280x720 world. */
export const PYM_NATIVE_WORLD_SCALE = SOURCE_SCALE;

/** What a seat fires with. Amounts are in display units: money units divided by the room's credit scale. */
export interface PymCannonState {
  power: number;
  /** The room's bets, in any order. */
  powers: readonly number[];
  mode?: PymMode;
}

/** The fort that a seat shows. */
export interface PymCannonSpec extends PymFortEntry {
  attack: PymAttackRow;
  level: BetLevel;
  fortId: number;
}

const isBet = (value: number) => Number.isFinite(value) && value > 0;

/** The lowest third of the room's bets, the middle or the highest. */
export function pymNativeBetLevel(power: number, powers: readonly number[]): BetLevel {
  requireValue(isBet(power) && powers.length > 0 && powers.every(isBet), 'PYM_BET_VALUE_INVALID');
  const steps = [...new Set(powers)].sort((a, b) => a - b);
  const size = Math.floor(steps.length / 3);
  if (power <= steps[size]!) return 0;
  return power <= steps[2 * size]! ? 1 : 2;
}

/** What the packs call the attack modes. */
const ATTACKS: Readonly<Record<PymMode, string>> = {
  normal: 'OneFireByClickBG',
  auto: 'ContFireByClickBG',
  lock: 'ContFireByClickSymbol',
};

/** All levels of the ordinary cannon sound alike. */
export const pymOrdinaryFort = (pack: number): PymFortRow | undefined =>
  PYM_NATIVE_CANNON_SOURCE.get(pack)?.forts.values().next().value?.fort;

export function pymNativeCannonSpec(pack: number, state: PymCannonState): PymCannonSpec {
  const source = PYM_NATIVE_CANNON_SOURCE.get(pack) ?? fail('PYM_NATIVE_PACK_INVALID');
  const { mode = 'normal' } = state;
  const attack = source.modes.find(({ enumName }) => enumName === ATTACKS[mode])!;
  const level = pymNativeBetLevel(state.power, state.powers);
  const fortId = attack.betLevelFortIDs[level];
  return { ...source.forts.get(fortId)!, attack, level, fortId };
}
