const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
const SHORT = /^[0-9a-f]{2}[A-Za-z0-9+/]{20}$/;
const FULL = /^[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}$/;

/**
 * An asset's id in full: 32 hex digits in groups. Packages mix it with the short form of 22 characters, so whatever is
 * looked up by id is looked up by this one. What follows an "@" names a part of the asset and stays as it is.
 */
export function expandId(id: string): string {
  return mapAsset(id, (asset) => {
    if (!SHORT.test(asset)) return asset;
    let hex = asset.slice(0, 2);
    for (let i = 2; i < 22; i += 2) {
      const bits = ALPHABET.indexOf(asset[i]!) * 64 + ALPHABET.indexOf(asset[i + 1]!);
      hex += bits.toString(16).padStart(3, '0');
    }
    return grouped(hex);
  });
}

/** Whether it can be an id, short or full. */
export const isId = (id: string): boolean => /^[\da-f-]+(?:@[\da-f]+)*$/.test(expandId(id));

/** The short form, which package documents use to save room. */
export function compressId(id: string): string {
  return mapAsset(id, (asset) => {
    if (!FULL.test(asset)) return asset;
    const hex = asset.replaceAll('-', '');
    const pairs = Array.from({ length: 10 }, (_, i) => parseInt(hex.slice(2 + i * 3, 5 + i * 3), 16));
    return hex.slice(0, 2) + pairs.map((bits) => ALPHABET[bits >> 6]! + ALPHABET[bits & 63]!).join('');
  });
}

/** 32 hex digits as ids write them. */
export const grouped = (hex: string): string => hex.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');

/** The asset that a part of it, such as an image's texture, belongs to. */
export const ownerId = (id: string): string => id.split('@', 1)[0]!;

function mapAsset(id: string, change: (asset: string) => string): string {
  const [asset = '', ...parts] = id.split('@');
  return [change(asset), ...parts].join('@');
}
