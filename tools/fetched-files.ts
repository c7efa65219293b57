import type { CDPSession } from 'playwright-core';

export interface FetchedFile {
  readonly file: string;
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
    const file = { askedAt: timestamp - since, file: shortName(request.url) };
    files.push(file);
    coming.set(requestId, file);
  });
  session.on('Network.loadingFinished', ({ requestId, timestamp, encodedDataLength }) => {
    const file = coming.get(requestId);
    if (file) Object.assign(file, { took: timestamp - since! - file.askedAt, kB: encodedDataLength / 1000 });
  });
  return files;
}

/** Without the digest in a release's address. */
const shortName = (url: string): string => new URL(url).pathname.replace(/\/[a-f0-9]{64}\//, '/…/');

export function tellFiles(files: readonly FetchedFile[]): void {
  console.log('after s    took      kB  file');
  for (const { askedAt, took, kB, file } of files) {
    console.log(`${column(askedAt)}${column(took)}${column(kB)}  ${file}`);
  }
}

const column = (value?: number): string => (value?.toFixed(2) ?? '…').padStart(8);
