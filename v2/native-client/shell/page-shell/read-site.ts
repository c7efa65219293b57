/** The site has answered, but not with what was asked for. */
export class SiteRefusal extends Error {
  constructor(
    readonly status: number,
    address: string,
  ) {
    super(`HTTP ${status} ${address}`);
  }
}

/** Files share the line: those that are still awaited are lost when nothing of any has come for so long. */
const SILENT_SECONDS = 15;
/** Pieces of files that have come. */
let heard = 0;

/** Reads a file as long as its bytes keep coming. */
export async function readSite(
  address: string,
  { signal, cache }: { readonly signal?: AbortSignal | undefined; readonly cache?: RequestCache } = {},
): Promise<Uint8Array<ArrayBuffer>> {
  signal?.throwIfAborted();
  const life = new AbortController();
  const end = () => life.abort();
  let [known, silent] = [heard, 0];
  // Seconds in which the page itself stood still don't count.
  const watch = setInterval(() => {
    silent = heard === known ? silent + 1 : 0;
    known = heard;
    if (silent >= SILENT_SECONDS) end();
  }, 1000);
  signal?.addEventListener('abort', end);
  try {
    const reply = await fetch(address, { signal: life.signal, ...(cache && { cache }) });
    if (!reply.ok) throw new SiteRefusal(reply.status, address);
    const pieces: Uint8Array<ArrayBuffer>[] = [];
    const reader = reply.body!.getReader();
    for (let next = await reader.read(); !next.done; next = await reader.read()) {
      heard += 1;
      pieces.push(next.value);
    }
    return new Uint8Array(await new Blob(pieces).arrayBuffer());
  } finally {
    clearInterval(watch);
    signal?.removeEventListener('abort', end);
  }
}
