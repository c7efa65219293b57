/*
 * Runs PageGameCache and PagePackages against a small site, a browser cache and a clock, all made
 * up here. `publish` sets what the site serves, `start` opens a fresh page, and `install` prepares
 * the game and lets time pass until its state can be read. The tests then change what is served,
 * kept or lost, and look at the texts that come back and at the names that were asked for.
 */
import { createHash } from 'node:crypto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { PageGameCache } from './PageGameCache';
import { PagePackages } from './PagePackages';

const sha256 = (text: string) => createHash('sha256').update(text).digest('hex');
const SETTINGS = 'migration/marl/5001/src/settings.js';
const FISH = 'migration/marl/5001/res/raw-assets/0a/fish.webp';

/** What the site serves, by address. */
let served: Map<string, string>;
/**
 * The last part of each address, in order and with repeats, whether the browser's copy or the site
 * answered.
 */
let asked: string[];
/** What the browser has kept. Nobody has told it for how long. */
let kept: Map<string, string>;
/** What is asked for next by these addresses never comes. */
const lost = new Set<string>();
let packages: PagePackages;
let cache: PageGameCache;

/**
 * Puts one release on the site in place of all that was there. The version is a digest of the
 * contents, so changed contents get a new base address and the old one answers 404. Sizes are
 * counted in characters, which equals bytes only for plain ASCII: 'fish' is 4.
 */
function publish(contents: Record<string, string>, mark: object = {}): string {
  const version = sha256(JSON.stringify(contents));
  const baseUrl = `/__games/5001/${version}/`;
  const files = Object.entries(contents).map(([path, text]) => ({ path, bytes: text.length, sha256: sha256(text) }));
  const identity = { gameId: '5001', sourceId: 5001, version, entry: SETTINGS };
  const manifest = JSON.stringify({ schema: 'tidewyn-subgame-v1', ...identity, files });
  const manifestUrl = `${baseUrl}subgame-manifests/5001/${version}.json`;
  const games = [{ ...identity, baseUrl, manifestUrl, manifestSha256: sha256(manifest), ...mark }];
  served = new Map(Object.entries(contents).map(([path, text]) => [baseUrl + path, text]));
  served.set(manifestUrl, manifest).set('/subgames.json', JSON.stringify({ schema: 'tidewyn-subgames-v1', games }));
  return version;
}

/** Lets the app's page begin anew. What the browser has kept stays. */
function start(): void {
  // `kept` and the stub of localStorage are made before each test and not here, so both outlast a
  // new start within a test.
  asked = [];
  packages = new PagePackages();
  cache = new PageGameCache(packages);
}

beforeEach(() => {
  vi.useFakeTimers();
  kept = new Map();
  const stored = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => void stored.set(key, text),
  });
  // A page without TLS: its digests take no time of their own.
  vi.stubGlobal('crypto', {});
  // A request in the default mode takes the kept copy even when the site has changed; any other
  // mode goes to the site, and its answer replaces the copy.
  vi.stubGlobal('fetch', async (address: string, { signal, cache = 'default' }: RequestInit) => {
    asked.push(address.split('/').at(-1)!);
    // Deleting answers true just once, so one request hangs until its signal aborts, and the next
    // one to that address is served.
    if (lost.delete(address)) {
      await new Promise((_, reject) => signal!.addEventListener('abort', () => reject(signal!.reason as Error)));
    }
    const text = (cache === 'default' ? kept.get(address) : undefined) ?? served.get(address);
    if (text !== undefined) kept.set(address, text);
    return new Response(text ?? null, { status: text === undefined ? 404 : 200 });
  });
  start();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const status = () =>
  JSON.parse(cache.call('status') as string) as { state: string; directory: string; message?: string };
/**
 * Moves the made-up clock on by 20 seconds and lets promises settle on the way, so that waits and
 * repeated requests get their turn.
 */
const pass = () => vi.advanceTimersByTimeAsync(20_000);

async function install() {
  // True also shows that no earlier job is still running.
  expect(cache.call('prepare', '5001')).toBe(true);
  await pass();
  return status();
}
const textOf = async (place: string) => new TextDecoder().decode(await packages.read(place));

test('a game opens with its first part; the rest comes without its web page, once', async () => {
  publish({ [SETTINGS]: 'settings', [FISH]: 'fish', 'assets/page.js': 'page' });
  const { state, directory } = await install();
  expect([state, asked.includes('fish.webp')]).toEqual(['ready', false]);
  cache.call('complete', '5001');
  await pass();
  expect([asked.filter((file) => file === 'fish.webp').length, asked.includes('page.js')]).toEqual([1, false]);
  expect(await textOf(`${directory}/${FISH}`)).toBe('fish');

  // The new page has opened nothing yet, but localStorage holds the version that was completed. It
  // equals the published one, so the second part is not gone through again.
  start();
  await install();
  cache.call('complete', '5001');
  await pass();
  expect(asked).not.toContain('fish.webp');
});

test('a file that is not as published is asked for again, and never handed out', async () => {
  publish({ [SETTINGS]: 'settings', [FISH]: 'fish' });
  const { directory } = await install();
  const address = [...served.keys()].find((key) => key.endsWith(FISH))!;
  served.set(address, 'bait');
  // Not awaited yet: the read needs the clock to move, and the right text is only served after 600
  // ms.
  const read = textOf(`${directory}/${FISH}`);
  await vi.advanceTimersByTimeAsync(600);
  served.set(address, 'fish');
  await pass();
  expect(await read).toBe('fish');

  // The good copy from the read before would otherwise answer, and the site's wrong text would
  // never be met.
  kept.clear();
  served.set(address, 'bait');
  // The expectation is attached before time passes, so that the rejection finds a handler when it
  // comes.
  const refused = expect(textOf(`${directory}/${FISH}`)).rejects.toThrow('游戏资源校验失败，请重试');
  await pass();
  await refused;
});

test('a file that never comes is asked for again', async () => {
  publish({ [SETTINGS]: 'settings', [FISH]: 'fish' });
  const { directory } = await install();
  lost.add([...served.keys()].find((key) => key.endsWith(FISH))!);
  const read = textOf(`${directory}/${FISH}`);
  await pass();
  expect(await read).toBe('fish');
});

test('an update takes the place of a release as a whole', async () => {
  publish({ [SETTINGS]: 'settings', [FISH]: 'fish' });
  const old = await install();
  // The fish was not part of the first install, so the browser has no copy of the old one. The old
  // directory is still open, but its address is gone from the site: the read fails and doesn't
  // hand out the new text.
  publish({ [SETTINGS]: 'settings', [FISH]: 'better fish' });
  await expect(textOf(`${old.directory}/${FISH}`)).rejects.toThrow('游戏资源下载失败，请重试');
  const { directory } = await install();
  expect(await textOf(`${directory}/${FISH}`)).toBe('better fish');
});
