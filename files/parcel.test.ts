/*
 * Checks how `fetchFile` gets files out of parcels once `openParcel` has named their folder, and
 * what happens when a parcel is missing, cut short, unreachable or silent. A stubbed `fetch`
 * serves from `served` and notes each name in `asked`, which shows whether a file came singly or
 * in a parcel. Every file's content is its own name, so a mix-up or a cut would show in the text.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { FileError } from './file-fate';
import { packParcel } from './parcel';

const bytes = (text: string) => new TextEncoder().encode(text);
const HOME = 'http://site/game/';

/** What the site serves, by its name in the game's folder. */
let served: Record<string, Uint8Array<ArrayBuffer>>;
let asked: string[];
let isLineGone: boolean;

function serve(files: Record<string, Uint8Array>): void {
  served = Object.fromEntries(Object.entries(files).map(([name, content]) => [name, new Uint8Array(content)]));
}

beforeEach(() => {
  asked = [];
  isLineGone = false;
  // Folders and files are resolved against this address, so `./` becomes `HOME`.
  vi.stubGlobal('location', { href: `${HOME}room.html` });
  vi.stubGlobal('fetch', async (address: string, { signal }: RequestInit) => {
    const file = new URL(address, HOME).href.slice(HOME.length);
    asked.push(file);
    if (isLineGone) throw new TypeError('network error');
    // Answers nothing until its signal is aborted, like a server that hangs.
    if (file === 'silent/parcel.bin') {
      await new Promise((_, reject) => signal!.addEventListener('abort', () => reject(signal!.reason as Error)));
    }
    return served[file] ? new Response(served[file]) : new Response(null, { status: 404 });
  });
  // The page's parcels stay open for its life.
  vi.resetModules();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  // Nor may the next test file of this process get a page with open parcels.
  vi.resetModules();
});

const readAll = async (files: readonly string[]) => {
  // Imported here and not at the top, for the modules are reset around each test: this must be the
  // same copy whose `openParcel` the test has called.
  const { fetchFile } = await import('./fetch-file');
  return Promise.all(files.map(async (file) => new TextDecoder().decode(await fetchFile(file))));
};

test('files come with the parcel that holds them, and singly where it has got lost', async () => {
  // `parcel-2.bin` is named here but not served. Its 404 counts as an empty parcel, so `eel.bin`
  // is asked for singly.
  const elsewhere = { 'carp.bin': 'parcel-1.bin', 'pike.bin': 'parcel-1.bin', 'eel.bin': 'parcel-2.bin' };
  serve({
    'parcel.bin': packParcel(
      new Map(['small.json', '100%.json', 'a b.json'].map((file) => [file, bytes(file)])),
      new Map(Object.entries(elsewhere)),
    ),
    'parcel-1.bin': packParcel(new Map(['carp.bin', 'pike.bin'].map((file) => [file, bytes(file)]))),
    'eel.bin': bytes('eel.bin'),
    'sea.webp': bytes('sea.webp'),
  });
  const { openParcel } = await import('./fetch-file');
  openParcel('./');
  // The address of `a b.json` carries `%20`, which is decoded before the look-up, while
  // `100%.json` can't be decoded and is looked up as it stands.
  const files = ['small.json', '100%.json', 'a b.json', 'carp.bin', 'pike.bin', 'eel.bin', 'sea.webp'];
  expect(await readAll(files)).toEqual(files);
  // Five requests for seven files: the three small ones come with `parcel.bin`, and carp and pike
  // share a single reading of `parcel-1.bin`.
  expect(asked.toSorted()).toEqual(['eel.bin', 'parcel-1.bin', 'parcel-2.bin', 'parcel.bin', 'sea.webp']);
});

test('a parcel that was cut short gives no file that is', async () => {
  const files = new Map(['a.json', 'b.json'].map((file) => [file, bytes(file)]));
  // The last three bytes are missing. Both files are served singly as well, so their whole content
  // can be had in any case.
  serve({ 'parcel.bin': packParcel(files).slice(0, -3), 'a.json': bytes('a.json'), 'b.json': bytes('b.json') });
  const { openParcel } = await import('./fetch-file');
  openParcel('./');
  expect(await readAll(['a.json', 'b.json'])).toEqual(['a.json', 'b.json']);
});

test('what a lost parcel holds is lost with it, and comes together at the next try', async () => {
  vi.useFakeTimers();
  const files = ['a.json', 'b.json'];
  serve({ 'parcel.bin': packParcel(new Map(files.map((file) => [file, bytes(file)]))) });
  const { fetchFile, openParcel } = await import('./fetch-file');
  isLineGone = true;
  openParcel('./');
  const fates: string[] = [];
  for (const file of files) void fetchFile(file).catch(({ code }: FileError) => fates.push(code));
  // The pauses between the six tries for the parcel take 15.3 seconds together.
  await vi.advanceTimersByTimeAsync(16_000);
  expect(fates).toEqual(['FILE_LOST', 'FILE_LOST']);
  isLineGone = false;
  // A lost parcel isn't kept, so this asks for it anew instead of failing at once.
  expect(await readAll(files)).toEqual(files);
  // Neither file was ever asked for by its own name, not even while the line was gone.
  expect(new Set(asked)).toEqual(new Set(['parcel.bin']));
});

test('who cancels waits for no parcel', async () => {
  serve({});
  const { fetchFile, openParcel } = await import('./fetch-file');
  // Opened without a signal of its own; the abort below ends only the wait of the one who asked
  // for the file.
  openParcel('./silent/');
  const player = new AbortController();
  const asking = fetchFile('silent/a.json', { signal: player.signal }).catch(() => 'gone');
  player.abort();
  expect(await asking).toBe('gone');
});
