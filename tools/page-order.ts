import { FIRST_PARCEL, fitsParcel, isFurtherParcel, PARCEL } from '../files/parcel';
import type { HostedPage } from '../v2/client/SubgameAssets/records';
import type { PageFiles } from './adapters';

type Contents = ReadonlyMap<string, Uint8Array>;
/** By file. What isn't in it pages fetch later, or never. */
type PageOrder = Map<string, HostedPage | undefined>;
type Page = readonly [path: string, files: PageFiles];

/** A page that no player opens says so. */
const FOR_DEVELOPERS = '<meta name="audience" content="developers"';
const LOBBY = /\/(?:lobby|selector)\.html$/;
const SCRIPT = /\.(?:js|css)$/;

/** What our pages, and the art of 7011, have with them and don't begin with. */
const OTHERWISE: readonly (readonly [RegExp, HostedPage | undefined])[] = [
  // Parts of the drawing library for pages unlike ours.
  [/^assets\/(?:browserAll|webworkerAll)-/, undefined],
  // Letters for machines that have none.
  [/^assets\/400-/, 'room'],
  // For the game's own client.
  [/^migration\/7011\/assets\/preload\//, undefined],
  [/^migration\/7011\/(?:room-art\.json$|assets\/(?!batch[01]).*\.json$)/, 'room'],
];

/** Tells which of a game's pages asks for a file first, where our pages show the game: they say what they load. */
export function orderOfOurPages(home: string, contents: Contents, pages: readonly Page[]): PageOrder {
  const played = pages.filter(([page, files]) => !String(files.get(page)).includes(FOR_DEVELOPERS));
  const lobbies = played.filter(([page]) => LOBBY.test(page));
  const scriptsOf = (some: readonly Page[]) =>
    new Set(some.flatMap(([, files]) => Array.from(files.keys()).filter((file) => SCRIPT.test(file))));
  const all = scriptsOf(played);
  // A game without a page for its lobby has it on the room's.
  const first = lobbies.length > 0 ? scriptsOf(lobbies) : all;
  const pageOf = (file: string, bytes: number): HostedPage | undefined => {
    if (all.has(file)) return first.has(file) ? 'lobby' : 'room';
    if (isFurtherParcel(file)) return file === home + FIRST_PARCEL ? 'lobby' : 'room';
    const isData = file.startsWith(home) && file.endsWith('.json') && !fitsParcel(file, bytes);
    return isData || file === home + PARCEL ? 'lobby' : undefined;
  };
  const order = new Map(Array.from(contents, ([file, { length }]) => [file, pageOf(file, length)]));
  for (const [file, page] of order) {
    const other = OTHERWISE.find(([pattern]) => pattern.test(file));
    if (page && other) order.set(file, other[1]);
  }
  return order;
}

/** All that is known of the pages that come with a package: they ask for each script once. The rest they fetch as they like. */
export const orderOfTheirPages = (contents: Contents): PageOrder =>
  new Map(Array.from(contents.keys(), (file) => [file, SCRIPT.test(file) ? 'lobby' : undefined]));
