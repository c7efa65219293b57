import { readFileSync, statSync } from 'node:fs';
import path from 'node:path';
import type { CDPSession } from 'playwright-core';
import { isFurtherParcel, PARCEL, unpackParcel } from '../files/parcel';
import { sum } from '../v2/src/numeric/sum';
import { SITE } from './build';

export interface FetchedFile {
  readonly address: string;
  /** In seconds since the press. */
  readonly askedAt: number;
  /** Both are missing while it is on its way. What the browser has already weighs nothing. */
  took?: number;
  kB?: number;
}

/** Lists what the page fetches from now on, as it asks for it. */
export function followFiles(session: CDPSession): FetchedFile[] {
  const files: FetchedFile[] = [];
  const coming = new Map<string, FetchedFile>();
  let since: number | undefined;
  session.on('Network.requestWillBeSent', ({ requestId, request, timestamp }) => {
    if (!request.url.startsWith('http') || request.url.endsWith('.woff2')) return;
    since ??= timestamp;
    const file = { askedAt: timestamp - since, address: decodeURI(new URL(request.url).pathname) };
    files.push(file);
    coming.set(requestId, file);
  });
  session.on('Network.loadingFinished', ({ requestId, timestamp, encodedDataLength }) => {
    const file = coming.get(requestId);
    if (file) Object.assign(file, { took: timestamp - since! - file.askedAt, kB: encodedDataLength / 1000 });
  });
  return files;
}

const PICTURE = /\.(?:webp|png|jpe?g)$/;

/** What of a file holds pictures of a game that nothing has drawn. Those that have been are known by their lengths. */
export function undrawnKB({ address, kB }: FetchedFile, drawn: ReadonlySet<number>): number {
  if (!kB || !address.startsWith('/__games/')) return 0;
  return sum(pictureLengths(path.join(SITE, address)).filter((length) => !drawn.has(length))) / 1000;
}

function pictureLengths(file: string): number[] {
  if (PICTURE.test(file)) return [statSync(file).size];
  if (path.basename(file) !== PARCEL && !isFurtherParcel(file)) return [];
  const { files } = unpackParcel(new Uint8Array(readFileSync(file)));
  return Array.from(files).flatMap(([name, { length }]) => (PICTURE.test(name) ? [length] : []));
}

export function tellFiles(files: readonly FetchedFile[], drawn: ReadonlySet<number>): void {
  console.log('after s    took      kB undrawn  file');
  for (const file of files) {
    const { askedAt, took, kB, address } = file;
    console.log(`${[askedAt, took, kB, undrawnKB(file, drawn)].map(column).join('')}  ${shortName(address)}`);
  }
}

const column = (value?: number): string => (value?.toFixed(2) ?? '…').padStart(8);

/** Without the digest of a release. */
const shortName = (address: string): string => address.replace(/\/[a-f0-9]{64}\//, '/…/');
