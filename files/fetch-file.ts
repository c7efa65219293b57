import { fateOf, FileError } from './file-fate';
import { isFurtherParcel, PARCEL, unpackParcel, type Parcel } from './parcel';
import { SharedReadings } from './shared-readings';
import { awaitServer, hear } from './silence';

export type Bytes = Uint8Array<ArrayBuffer>;

export interface FileRequest {
  /** Ends the wait at once. */
  readonly signal?: AbortSignal | undefined;
  readonly cache?: RequestCache;
  /** With `low` it comes ahead, and nobody waits for it yet. */
  readonly priority?: RequestPriority;
  /** Known to lie in no parcel, so that it waits for none. */
  readonly isSingle?: boolean;
  /** Whether the file has come as it was published. */
  readonly isWhole?: (bytes: Bytes) => boolean | Promise<boolean>;
  /** Hears of each piece as it comes, and takes back what a file that broke off had brought. */
  readonly onBytes?: (count: number) => void;
}

/** Before a file is asked for again. A line that is gone for longer has ended the player's connection, too. */
const PAUSES_MS = [300, 1000, 2000, 4000, 8000];

/**
 * Files share the line: those that are still awaited are lost when nothing of any has come for so long. The socket doesn't
 * count, for a room speaks on while a file hangs.
 */
const SILENT_SECONDS = 10;

declare global {
  interface Window {
    /** Pieces of files that have come. At the window, for a page's scripts may each have a copy of this module. */
    tidewynPieces?: number;
  }
}

const page = globalThis as unknown as Window;
const arrived = (): number => page.tidewynPieces ?? 0;

/** Folders whose small files come together. */
const homes = new Set<string>();
/** What has come together, by the parcel's address. */
const parcels = new Map<string, Parcel>();
const coming = new SharedReadings<Parcel>();
const NOTHING: Parcel = { files: new Map(), elsewhere: new Map() };

/**
 * From now on the small files of a folder come with its parcel; singly where it has none. It is asked for at once, and no
 * longer than the signal lets unless somebody waits for a file in it.
 */
export function openParcel(folder: string, signal?: AbortSignal): void {
  const home = new URL(folder, location.href).href;
  homes.add(home);
  // Those of other folders lie in the browser's cache, too.
  for (const address of parcels.keys()) if (!address.startsWith(home)) parcels.delete(address);
  readParcel(home + PARCEL, signal).catch(() => {});
}

const readParcel = async (address: string, signal?: AbortSignal): Promise<Parcel> =>
  parcels.get(address) ?? coming.join(address, (life) => fetchParcel(address, life), signal);

async function fetchParcel(address: string, signal: AbortSignal): Promise<Parcel> {
  const parcel = await fetchFile(address, { signal })
    .then(unpackParcel)
    .catch((error: unknown) => {
      // Its files are lost with it, and whoever asks for one again asks for the parcel again.
      if (fateOf(error) === 'FILE_LOST') throw error;
      return NOTHING;
    });
  signal.throwIfAborted();
  parcels.set(address, parcel);
  return parcel;
}

async function fromParcel(address: string, signal?: AbortSignal): Promise<Bytes | undefined> {
  if (homes.size === 0) return undefined;
  const file = new URL(address, location.href).href;
  const home = Array.from(homes).find((each) => file.startsWith(each));
  const path = home && nameOf(file.slice(home.length));
  if (!path || path === PARCEL || isFurtherParcel(path)) return undefined;
  const { files, elsewhere } = await readParcel(home + PARCEL, signal);
  const further = elsewhere.get(path);
  const found = further === undefined ? files.get(path) : (await readParcel(home + further, signal)).files.get(path);
  // Whoever gets a file may do with its bytes what he likes.
  return found?.slice();
}

/** Not every percent sign in an address is an escape. */
function nameOf(path: string): string {
  try {
    return decodeURI(path);
  } catch {
    return path;
  }
}

/** Answers that may be others a moment later: the server is busy, or just starting anew. */
const mayChange = (status: number) => status >= 500 || status === 408 || status === 429;

/**
 * Reads a file, and is the only one who does: what breaks off, falls silent or comes broken is asked for again, a few times
 * with growing pauses. So whoever wants a file waits for this and needs no tries of his own. It ends in a `FileError`, or
 * with the signal's reason.
 */
export function fetchFile(address: string, request: FileRequest = {}): Promise<Bytes> {
  const file = readFile(address, request);
  return request.priority === 'low' ? file : awaitServer(file);
}

async function readFile(address: string, request: FileRequest): Promise<Bytes> {
  const { signal, isWhole } = request;
  const packed = request.isSingle ? undefined : await fromParcel(address, signal);
  if (packed && (!isWhole || (await isWhole(packed)))) return packed;
  let { cache } = request;
  for (let tries = 0; ; tries++) {
    signal?.throwIfAborted();
    let fault: FileError;
    try {
      const bytes = await readOnce(address, { ...request, cache });
      if (!isWhole || (await isWhole(bytes))) return bytes;
      fault = new FileError('FILE_BROKEN', address);
      // It may be the browser's own copy that is broken.
      cache = 'reload';
    } catch (error) {
      signal?.throwIfAborted();
      if (error instanceof FileError) throw error;
      fault = new FileError('FILE_LOST', address, error);
    }
    const ms = PAUSES_MS[tries];
    if (ms === undefined) throw fault;
    await pause(ms, signal);
  }
}

/** A JSON file's content. One that can't be read came broken. */
export async function fetchJson(address: string, request: FileRequest = {}): Promise<unknown> {
  let content: unknown;
  const isWhole = (bytes: Bytes) => {
    try {
      content = JSON.parse(new TextDecoder().decode(bytes));
      return true;
    } catch {
      return false;
    }
  };
  await fetchFile(address, { ...request, isWhole });
  return content;
}

/** Reads as long as bytes keep coming. */
async function readOnce(
  address: string,
  { signal, cache, priority, onBytes }: Omit<FileRequest, 'cache'> & { readonly cache: RequestCache | undefined },
): Promise<Bytes> {
  const life = new AbortController();
  const end = () => life.abort();
  let [known, silent] = [arrived(), 0];
  // Seconds in which the page itself stood still don't count.
  const watch = setInterval(() => {
    silent = arrived() === known ? silent + 1 : 0;
    known = arrived();
    if (silent >= SILENT_SECONDS) end();
  }, 1000);
  signal?.addEventListener('abort', end);
  const pieces: Bytes[] = [];
  try {
    const reply = await fetch(address, { signal: life.signal, ...(cache && { cache }), ...(priority && { priority }) });
    if (!reply.ok) {
      const answer = new Error(`HTTP ${reply.status}`);
      throw mayChange(reply.status) ? answer : new FileError('FILE_REFUSED', address, answer);
    }
    if (!reply.body) return new Uint8Array(await reply.arrayBuffer());
    const reader = reply.body.getReader();
    for (let next = await reader.read(); !next.done; next = await reader.read()) {
      hear();
      page.tidewynPieces = arrived() + 1;
      pieces.push(next.value);
      onBytes?.(next.value.length);
    }
    return new Uint8Array(await new Blob(pieces).arrayBuffer());
  } catch (error) {
    onBytes?.(-pieces.reduce((sum, { length }) => sum + length, 0));
    throw error;
  } finally {
    clearInterval(watch);
    signal?.removeEventListener('abort', end);
  }
}

/** Whoever cancels doesn't wait for its end. */
const pause = (ms: number, signal?: AbortSignal): Promise<unknown> =>
  new Promise((resolve) => {
    const timer = setTimeout(resolve, ms);
    signal?.addEventListener('abort', () => resolve(clearTimeout(timer)), { once: true });
  });
