import type { Bytes } from './fetch-file';

/**
 * The small files of a folder in one: on a phone's line each costs a journey, however little it holds. It also tells which
 * files come together in further parcels.
 */
export const PARCEL = 'parcel.bin';

/** What lies in a parcel, and the names of the parcels that hold others. */
export interface Parcel {
  readonly files: ReadonlyMap<string, Bytes>;
  readonly elsewhere: ReadonlyMap<string, string>;
}

const FURTHER = /(?:^|\/)parcel-\d+\.bin$/;
export const furtherParcel = (number: number): string => `parcel-${number}.bin`;
/** With what the first page shows. */
export const FIRST_PARCEL = furtherParcel(1);
/** Holds what is wanted together, though it isn't small. */
export const isFurtherParcel = (path: string): boolean => FURTHER.test(path);

const SMALL_BYTES = 4000;
/** Browsers ask for pages, scripts and styles by themselves. */
const SINGLE = /\.(?:html|js|css|woff2?)$/;

export const fitsParcel = (path: string, bytes: number): boolean => bytes <= SMALL_BYTES && !SINGLE.test(path);

type Row = readonly [path: string, bytesOrParcel: number | string];

/** The length of a list, the list, and then the files in its order. */
export function packParcel(
  files: ReadonlyMap<string, Uint8Array>,
  elsewhere: ReadonlyMap<string, string> = new Map(),
): Uint8Array {
  const rows: Row[] = [...Array.from(files, ([path, { length }]): Row => [path, length]), ...elsewhere];
  const list = new TextEncoder().encode(JSON.stringify(rows));
  const parts = [new Uint8Array(Uint32Array.of(list.length).buffer), list, ...files.values()];
  const parcel = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const part of parts) {
    parcel.set(part, at);
    at += part.length;
  }
  return parcel;
}

export function unpackParcel(parcel: Bytes): Parcel {
  const files = new Map<string, Bytes>();
  const elsewhere = new Map<string, string>();
  let at = 4 + new DataView(parcel.buffer, parcel.byteOffset).getUint32(0, true);
  for (const [path, where] of JSON.parse(new TextDecoder().decode(parcel.subarray(4, at))) as Row[]) {
    if (typeof where === 'string') elsewhere.set(path, where);
    else files.set(path, parcel.slice(at, (at += where)));
  }
  // Its last files would be cut short.
  if (at !== parcel.length) throw new Error('PARCEL_LENGTH');
  return { files, elsewhere };
}

/** Tells a parcel from a file that a game calls by the same name. */
export function isParcel(path: string, bytes: Uint8Array): boolean {
  if (path.split('/').at(-1) !== PARCEL && !isFurtherParcel(path)) return false;
  try {
    unpackParcel(new Uint8Array(bytes));
    return true;
  } catch {
    return false;
  }
}
