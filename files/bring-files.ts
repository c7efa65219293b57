import { fetchFile, type FileRequest } from './fetch-file';
import { SharedReadings } from './shared-readings';

/** Their addresses. What the page itself names is running already. */
const brought = new Set<string>();
const coming = new SharedReadings<void>();

/**
 * Has files come into the browser's cache for those who ask only once: a module that a browser has failed to import fails for
 * the page's life, and a frame or a style sheet shows what there is of it.
 */
export async function bringFiles(addresses: Iterable<string>, request?: FileRequest): Promise<void> {
  await Promise.all(Array.from(addresses, (address) => bring(new URL(address, location.href).href, request)));
}

/** Has files come that may be wanted soon, in their order: so few at once that the line has room for what the player does. */
export async function bringAhead(
  addresses: readonly string[],
  atOnce: number,
  isWanted: () => boolean,
  request?: FileRequest,
): Promise<void> {
  const left = [...addresses];
  const bringNext = async () => {
    for (let next = left.shift(); next && isWanted(); next = left.shift()) await fetchFile(next, request);
  };
  await Promise.all(Array.from({ length: atOnce }, bringNext));
}

async function bring(address: string, request?: FileRequest): Promise<void> {
  if (brought.has(address) || isOfPage(address)) return;
  const read = async (signal: AbortSignal) => {
    await fetchFile(address, { ...request, signal });
    brought.add(address);
  };
  await coming.join(address, read, request?.signal);
}

const isOfPage = (address: string) =>
  Array.from(document.scripts).some(({ src }) => src === address) ||
  Array.from(document.querySelectorAll('link')).some(({ href }) => href === address);
