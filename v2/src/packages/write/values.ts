import { KINDS } from '../kinds';

/**
 * An object inside an asset: a node, a component, a click event, or the asset itself. It is known by identity: fields that
 * hold the same one refer to one object in the game.
 */
export class AssetObject {
  constructor(
    readonly kind: string,
    readonly fields: Record<string, FieldValue>,
  ) {}
}

/** Another asset, by its id. */
export class AssetLink {
  constructor(readonly id: string) {}
}

/** A vector, size or colour, as packages store it: the number of its kind first. */
export class Packed {
  constructor(readonly numbers: readonly number[]) {}
}

export type Data = null | boolean | number | string | readonly Data[] | { readonly [name: string]: Data };

/** Lists hold one kind of value. Fields that are left undefined aren't written. */
export type FieldValue =
  | Data
  | AssetObject
  | AssetLink
  | Packed
  | readonly (AssetObject | null)[]
  | readonly (AssetLink | null)[]
  | readonly (readonly AssetLink[])[]
  | readonly Packed[]
  | undefined;

export const vec2 = (x: number, y: number): Packed => new Packed([KINDS.vec2, x, y]);
export const vec3 = (x: number, y: number, z = 0): Packed => new Packed([KINDS.vec3, x, y, z]);
export const size = (width: number, height: number): Packed => new Packed([KINDS.size, width, height]);
export const link = (id: string): AssetLink => new AssetLink(id);

/** "#rrggbb" or "#rrggbbaa". */
export function color(hex: string): Packed {
  const [red = 255, green = 255, blue = 255, alpha = 255] = (hex.match(/[\da-f]{2}/gi) ?? []).map((byte) =>
    parseInt(byte, 16),
  );
  return new Packed([KINDS.color, (red | (green << 8) | (blue << 16) | (alpha << 24)) >>> 0]);
}
