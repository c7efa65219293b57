/** The fish that bring a weapon: electric beam, three bombs, lightning chain. */
export type WeaponSymbol = 51 | 52 | 53;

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

export const mirrorMarlWeaponClass = (sourceId: number, symbolId: number): number =>
  sourceId === 5009 ? 12 : symbolId - WIRE_SHIFT;
