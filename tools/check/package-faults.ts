/*
 * Reads the files of one game's package and tells which are damaged, which names lead nowhere and
 * which pages can't start for it. One pass gathers the damages, the names that lists hold and what
 * each page loads. Names are looked up only after it, since a list may name a file that is read
 * later. Two finders then answer: one knows whatever is there, the other leaves damaged files out.
 */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { pathOK } from '../../v2/client/SubgameAssets/records';
import { adapterNames } from '../adapters';
import { entranceOf, hasOurPage, isPage } from '../game-pages';
import { isBundleConfig, packageFiles } from '../package-files';
import { damageOf } from './damage';
import { finder, listedIn, loadedBy } from './listed-files';

export interface PackageFaults {
  /** What its lists name and it doesn't have, or has broken. */
  readonly lacks: string | undefined;
  readonly broken: readonly string[];
  /** Pages that don't start, with the reason. */
  readonly pages: ReadonlyMap<string, string>;
}

const reasonOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** What can be seen of a package without opening its game. */
export function faultsOf(game: string, folder: string): PackageFaults {
  const { entry, begins, checkWorld } = entranceOf(game);
  const files = packageFiles(folder);
  const read = (file: string) => readFileSync(path.join(folder, file));
  const damages = new Map<string, string>();
  const listed: string[] = [];
  /** What each page begins with. */
  const pages = new Map<string, readonly string[]>();
  for (const file of files) {
    const bytes = read(file);
    try {
      const damage = damageOf(file, bytes);
      // Thrown to end in the same catch as a list that can't be read: either way the file counts
      // as damaged, with its reason.
      if (damage) throw new Error(damage);
      const text = () => new TextDecoder().decode(bytes);
      listed.push(...listedIn(game, file, text));
      if (isPage(file)) pages.set(file, loadedBy(file, text(), 'script'));
    } catch (error) {
      damages.set(file, reasonOf(error));
    }
  }
  if (pages.has(entry)) pages.set(entry, [...pages.get(entry)!, ...begins]);
  // It opens all bundles at once.
  else if (hasOurPage(entry, folder)) pages.set(entry, [...begins, ...listed.filter(isBundleConfig)]);

  const added = adapterNames();
  const isThere = finder([...files, ...added]);
  const isWhole = finder([...files.filter((file) => !damages.has(file)), ...added]);
  const lack = (names: readonly string[]) => {
    // The set drops repeated names: a, a, b gives "lacks a and 1 more". No names give undefined,
    // which means no fault.
    const [first, ...others] = new Set(names);
    if (!first) return undefined;
    const file = [...damages.keys()].find((each) => finder([each])(first));
    const why = file ? damages.get(file) : !pathOK(first) && 'no client can ask for a file of this name';
    return `lacks ${first}${why ? ` (${why})` : ''}${others.length > 0 ? ` and ${others.length} more` : ''}`;
  };
  const stopped = new Map<string, string>();
  for (const [page, needs] of pages) {
    // A damaged file counts as lacking here, though it is there.
    const reason = lack(needs.filter((name) => !isWhole(name)));
    if (reason) stopped.set(page, reason);
  }
  if (isPage(entry) && !pages.has(entry)) stopped.set(entry, `has no page (${entry})`);
  const world = files.find((file) => file.endsWith('/world-contract.json'));
  try {
    if (world && !damages.has(world)) checkWorld?.(JSON.parse(String(read(world))));
  } catch (error) {
    // Takes the place of a reason already noted for the entry page.
    stopped.set(entry, `has a world that its page refuses (${reasonOf(error)})`);
  }
  // What the entry page needs stays out of this: it shows under pages, and in lacks only if a list
  // names it too.
  const scripts = [...pages].flatMap(([page, needs]) => (page === entry ? [] : needs));
  return {
    lacks: lack([...damages.keys(), ...[...listed, ...scripts].filter((name) => !isThere(name))]),
    broken: [...damages.keys()],
    pages: stopped,
  };
}
