import type { Point } from '../records/geometry';
import type { MarlSourceId } from './sources';
import { MARL_TRAITS } from './traits';
import { BOUNDS } from './world/bounds';

/** The fish that bring a weapon: electric beam, three bombs, lightning chain. */
export const WEAPON_FISH = [51, 52, 53] as const;
export type WeaponSymbol = (typeof WEAPON_FISH)[number];

/** How long a weapon may wait for its use. */
export const WEAPON_USE_MS = 20_000;
export const BOMBS = 3;
/** The most fish that a lightning chain takes beside its target. */
export const CHAIN_LINKS = 5;

/** Bombs may fall a little beyond the world's edge. */
const BOMB_MARGIN = 20;

/** Whether the player may have all his bombs fall there. */
export function areBombPoints(points: readonly Point[]): boolean {
  const { minX, maxX, minY, maxY } = BOUNDS;
  const isWithin = (at: number, least: number, most: number) => at >= least - BOMB_MARGIN && at <= most + BOMB_MARGIN;
  return points.length === BOMBS && points.every(({ x, y }) => isWithin(x, minX, maxX) && isWithin(y, minY, maxY));
}

/** From a weapon's own number to its fish's symbol. */
const WIRE_SHIFT = 35;

export const isWeaponSymbol = (symbolId: unknown): symbolId is WeaponSymbol =>
  (WEAPON_FISH as readonly unknown[]).includes(symbolId);

const weaponsOf = (sourceId: MarlSourceId) => MARL_TRAITS[sourceId].weapons;

export const mirrorMarlHasWeapons = (sourceId: MarlSourceId): boolean => weaponsOf(sourceId) !== undefined;

/** The number by which a game's own protocol calls a weapon. */
export const mirrorMarlWeaponWire = (sourceId: MarlSourceId, symbolId: number): number =>
  weaponsOf(sourceId) === 'by-number' ? symbolId - WIRE_SHIFT : symbolId;

export function mirrorMarlWeaponSymbol(sourceId: MarlSourceId, wireType: number): WeaponSymbol | undefined {
  const symbolId = weaponsOf(sourceId) === 'by-number' ? wireType + WIRE_SHIFT : wireType;
  return mirrorMarlHasWeapons(sourceId) && isWeaponSymbol(symbolId) ? symbolId : undefined;
}

/** The class of all weapon fish, where their weapons have no numbers. */
export const WEAPON_CLASS = 12;

export const mirrorMarlWeaponClass = (sourceId: MarlSourceId, symbolId: number): number =>
  weaponsOf(sourceId) === 'by-symbol' ? WEAPON_CLASS : symbolId - WIRE_SHIFT;
