import type { Bytes } from './fetch-file';

/** The small files of a folder in one: on a phone's line each costs a journey, however little it holds. */
export const PARCEL = 'parcel.bin';

const SMALL_BYTES = 4000;
/** Browsers ask for pages, scripts and styles by themselves. */
const SINGLE = /\.(?:html|js|css|woff2?)$/;

export const fitsParcel = (path: string, bytes: number): boolean => bytes <= SMALL_BYTES && !SINGLE.test(path);

/** The length of a list, the list, and then the files in its order. */
export function packParcel(files: ReadonlyMap<string, Uint8Array>): Uint8Array {
  const list = new TextEncoder().encode(JSON.stringify(Array.from(files, ([path, { length }]) => [path, length])));
  const parts = [new Uint8Array(Uint32Array.of(list.length).buffer), list, ...files.values()];
  const parcel = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const part of parts) {
    parcel.set(part, at);
    at += part.length;
  }
  return parcel;
}

export function unpackParcel(parcel: Bytes): Map<string, Bytes> {
  let at = 4 + new DataView(parcel.buffer, parcel.byteOffset).getUint32(0, true);
  const list = JSON.parse(new TextDecoder().decode(parcel.subarray(4, at))) as [path: string, bytes: number][];
  return new Map(list.map(([path, bytes]) => [path, parcel.slice(at, (at += bytes))]));
}
