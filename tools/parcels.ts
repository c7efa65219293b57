import { readFileSync } from 'node:fs';
import path from 'node:path';
import { assetNames } from '../content/asset-names';
import { fitsParcel, furtherParcel, PARCEL, packParcel } from '../files/parcel';

type Contents = ReadonlyMap<string, Uint8Array>;

/** What a game's pages ask for all at once, by bundle, name and kind, in the order in which it is wanted: the first page's first. */
const TOGETHER: Readonly<Record<string, readonly RegExp[]>> = {
  7011: [
    /^batch[01](?:_cn)?:(?!loading|.*\/client\/)/,
    /^batch2:(?:battle\/3d\/prefab\/(?:Symbol|Gun|Bullet)|battle\/2d\/spine\/Battle_(?:Option|Lock|Auto)|font|hud|texture\/fx)\//,
    // Clips are small as they travel.
    /\.cconb$/,
  ],
  21008: [
    /^resources:(?:language\/cn\/)?lobby\/.*\.webp$/,
    /^resources:(?:hud|known|sea \d|boss|fishing\/(?:3d|spine))\/.*\.webp$/,
    // The app's models, for the most part.
    /\.bin$/,
  ],
};
/** A parcel that breaks off on its way begins anew. */
const MOST_BYTES = 200_000;
/** What isn't a picture is compressed for the journey. */
const journeyBytes = (file: string, { length }: Uint8Array) => (file.endsWith('.webp') ? length : length / 4);

const bundleOf = (file: string) => /([^/]+)\/(?:import|native)\//.exec(file)?.[1];

/** The files of a package that its game's pages want together, by when they want them. What the package calls late isn't among them. */
export function wantedTogether(gameId: string, source: string, files: readonly string[]): string[][] {
  const order = TOGETHER[gameId];
  if (!order) return [];
  const list = `late/${gameId}.json`;
  const late = files.includes(list)
    ? (JSON.parse(readFileSync(path.join(source, list), 'utf8')) as Record<string, unknown>)
    : {};
  const left = new Map(assetNames(source, files));
  return order.map((pattern) =>
    Array.from(left).flatMap(([file, name]) => {
      const isWanted = pattern.test(`${bundleOf(file)}:${name}${path.extname(file)}`) && !late[file];
      return isWanted && left.delete(file) ? file : [];
    }),
  );
}

/** The parcels of a game's folder: the small files in one, and in others those that are wanted together. */
export function parcelsOf(home: string, contents: Contents, together: readonly (readonly string[])[]): Contents {
  const small = new Map<string, Uint8Array>();
  for (const [file, bytes] of contents) {
    if (file.startsWith(home) && fitsParcel(file, bytes.length)) small.set(file.slice(home.length), bytes);
  }
  if (small.size <= 1) return new Map();
  const parcels = new Map<string, Map<string, Uint8Array>>();
  const places = new Map<string, string>();
  for (const files of together) {
    let [parcel, room] = ['', 0];
    for (const file of files) {
      const name = file.slice(home.length);
      const bytes = contents.get(file)!;
      if (small.has(name)) continue;
      const needed = journeyBytes(name, bytes);
      if (needed > room) {
        parcel = furtherParcel(parcels.size + 1);
        parcels.set(parcel, new Map());
        room = MOST_BYTES;
      }
      parcels.get(parcel)!.set(name, bytes);
      places.set(name, parcel);
      room -= needed;
    }
  }
  return new Map([
    [home + PARCEL, packParcel(small, places)],
    ...Array.from(parcels, ([name, files]) => [home + name, packParcel(files)] as const),
  ]);
}
