import type { Colour } from '../kit';

/** What sets one cannon apart from another. It stands on its pivot and points up. */
export interface GunLook {
  /** Main metal, trimming and the light in the muzzle. */
  readonly metal: Colour;
  readonly trim: Colour;
  readonly light: Colour;
  readonly barrels?: 1 | 2 | 3;
  /** Width of the barrel and of the house around the pivot. */
  readonly width?: number;
  readonly house?: number;
  readonly wings?: 'fins' | 'blades' | 'horns';
  /** What sits in place of an open muzzle. */
  readonly head?: 'muzzle' | 'drill' | 'tiger' | 'dragon' | 'rocket' | 'crystal';
}
