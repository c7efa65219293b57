import { assetNames } from '../content/asset-names';
import { fitsParcel } from '../files/parcel';

/** Beside a first-family lobby's page: the hall has these files come while the page still begins. */
export const LOBBY_FILES = 'lobby-files.json';
const SHOWN = /lobby|^font\//;

/** Lists what the lobby shows, by the names that its package gives to its files. */
export function addLobbyFiles(contents: Map<string, Uint8Array>, source: string, home: string): void {
  const sizeOf = (file: string) => contents.get(file)!.length;
  const files = Array.from(assetNames(source, [...contents.keys()]))
    .flatMap(([file, name]) => (SHOWN.test(name) && !fitsParcel(file, sizeOf(file)) ? file : []))
    // Others are found through the small ones.
    .toSorted((one, other) => sizeOf(one) - sizeOf(other));
  contents.set(home + LOBBY_FILES, Buffer.from(JSON.stringify(files.map((file) => file.slice(home.length)))));
}
