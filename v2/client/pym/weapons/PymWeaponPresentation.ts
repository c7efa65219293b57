import { fail } from '../../../src/primitives';
import { originalPymWinks } from '../../../src/pym/weapons';
import { PYM_FIXED_WEAPON_SOURCE, type PymFixedWeapon } from './PymNativeSpecialCannonSource';
import { PYM_WEAPON_VISUAL_SOURCE, type PymWeaponEffectRow, type PymWeaponVisual } from './PymWeaponVisualSource';

export const fixedWeapon = (pack: number, type: number): PymFixedWeapon | undefined =>
  PYM_FIXED_WEAPON_SOURCE.get(pack)?.get(type);

export const pymImportedWeapon = (pack: number, type: number): PymWeaponVisual | undefined =>
  PYM_WEAPON_VISUAL_SOURCE.get(pack)?.get(type);

/** The effects to play where a shot hits, or where it ends. */
export function pymWeaponEffectRows(pack: number, type: number, ending: boolean): PymWeaponEffectRow[] {
  const weapon = pymImportedWeapon(pack, type);
  if (!weapon) return [];
  const { netEffectID, dieEffectID, hitEffectIDArray } = weapon.bullet;
  const ids = ending ? [netEffectID, dieEffectID] : hitEffectIDArray;
  return ids.flatMap((id) => weapon.effects.get(id) ?? []);
}

/** A winking shot is at its target at once, so its flight doesn't show. */
export const pymHiddenWeaponFlight = (pack: number, type: number, targeted = false, movement?: string): boolean =>
  targeted && movement === 'wink' && originalPymWinks(pack, type);

const SEASON = '{1}';
const FILE = '_ske_json';

/**
 * The skeleton that a name with the season placeholder stands for in a pack. A season without its own variant is a
 * fault of the pack and never falls back to the ordinary look.
 */
export function resolvePymSkeleton(resources: Readonly<Record<string, string>>, name: string, season?: string): string {
  const at = name.indexOf(SEASON);
  if (at < 0) return name;
  const [before, after] = [name.slice(0, at), name.slice(at + SEASON.length)];
  const wanted = `${before}${season ?? 'base'}${after}`;
  if (Object.hasOwn(resources, wanted + FILE)) return wanted;
  if (season !== undefined) fail(`PYM_WEAPON_THEME_MISSING ${season}`);
  const variants = Object.keys(resources).filter((key) => key.startsWith(before) && key.endsWith(after + FILE));
  if (variants.length !== 1) fail(`PYM_WEAPON_THEME_AMBIGUOUS ${name}`);
  return variants[0]!.slice(0, -FILE.length);
}
