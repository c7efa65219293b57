/** The fish that bring a weapon: electric beam, three bombs, lightning chain. */
export type WeaponSymbol = 51 | 52 | 53;

/** How long a weapon may wait for its use. */
export const WEAPON_USE_MS = 20_000;
export const BOMBS = 3;
/** The most fish that a lightning chain takes beside its target. */
export const CHAIN_LINKS = 5;

const WEAPONS: readonly unknown[] = [51, 52, 53];
/** 5001 numbers its weapons apart from their fish. */
const WIRE_SHIFT = 35;

export const isWeaponSymbol = (symbolId: unknown): symbolId is WeaponSymbol => WEAPONS.includes(symbolId);

export const mirrorMarlHasWeapons = (sourceId: number): boolean => sourceId === 5001 || sourceId === 5009;

/** The number by which a game's own protocol calls a weapon. */
export const mirrorMarlWeaponWire = (sourceId: number, symbolId: number): number =>
  sourceId === 5001 ? symbolId - WIRE_SHIFT : symbolId;

export function mirrorMarlWeaponSymbol(sourceId: number, wireType: number): WeaponSymbol | undefined {
  const symbolId = sourceId === 5001 ? wireType + WIRE_SHIFT : wireType;
  return mirrorMarlHasWeapons(sourceId) && isWeaponSymbol(symbolId) ? symbolId : undefined;
}

/** 5009 has one class for all weapon fish. */
export const WEAPON_CLASS = 12;

export const mirrorMarlWeaponClass = (sourceId: number, symbolId: number): number =>
  sourceId === 5009 ? WEAPON_CLASS : symbolId - WIRE_SHIFT;
