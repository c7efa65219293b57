/*
 * Plays three of the WAYS up to the first shot in a page that lacks newer browser functions, and
 * expects no uncaught error. The function growOld is run by the browser and not by the test, so it
 * can use nothing else from this module. The order counts: the page opens blank, gets its error
 * listener and the init script, and only then loads the client.
 */
import { expect, test } from 'vitest';
import { newPlayer, SCREEN, useClient } from './client';
import { addressOf, enterRoom, findGame, fireOnce, WAYS } from './first-shot';

const own = useClient();

/** Runs before a page's own scripts, in its frames too, and leaves what all browsers have that README.md names. */
function growOld(): void {
  // Pairs of an owner and the name to be taken from it. All typed arrays share one parent
  // prototype, so taking a method from the parent of Int8Array's takes it from each of them.
  const lacking: readonly (readonly [object, string])[] = [
    ...['toReversed', 'toSorted', 'toSpliced', 'with'].map((name) => [Array.prototype, name] as const),
    ...['toReversed', 'toSorted', 'with'].map((name) => [Object.getPrototypeOf(Int8Array.prototype), name] as const),
    [AbortSignal, 'any'],
    [AbortSignal, 'timeout'],
    [Array, 'fromAsync'],
    [Document.prototype, 'adoptedStyleSheets'],
    [Element.prototype, 'checkVisibility'],
    [Intl, 'Segmenter'],
    [Map, 'groupBy'],
    [Object, 'groupBy'],
    [Promise, 'withResolvers'],
    [URL, 'canParse'],
    ...['CompressionStream', 'DecompressionStream', 'Iterator', 'OffscreenCanvas', 'requestIdleCallback'].map(
      (name) => [window, name] as const,
    ),
  ];
  // A name that the browser doesn't have anyway does no harm here.
  for (const [home, name] of lacking) Reflect.deleteProperty(home, name);
  // They have the class, and can't make one.
  Object.assign(window, { CSSStyleSheet: () => {} });
  // Some hide from trackers how a page has come.
  performance.getEntriesByType = () => [];
}

test.each([
  { game: 7001, client: 'browser' },
  { game: 14003, client: 'browser' },
  { game: 38001, client: 'app' },
])('an older browser plays $game, $client', { timeout: 240_000 }, async ({ game, client }) => {
  // Each pair in the table above needs its entry in WAYS, or way is undefined.
  const way = WAYS.find((each) => each.game === game && each.client === client)!;
  const player = newPlayer();
  await own.client.enrol(player);
  const page = await own.client.open(SCREEN, 'about:blank');
  const faults: string[] = [];
  page.on('pageerror', ({ message }) => faults.push(message));
  await page.addInitScript(growOld);
  await page.goto(addressOf(way, own.client.authority.url));
  await findGame(page, way, player);
  await enterRoom(page, way);
  await fireOnce(page);
  expect(faults).toEqual([]);
});
