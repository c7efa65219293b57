import path from 'node:path';
import { realPackage, realPackages } from '../../content/real-packages';
import { familyOf } from '../../v2/src/primitives/sources';
import { entranceOf, isPage } from '../game-pages';
import { root } from '../stamp';
import { faultsOf } from './package-faults';
import { tryGames } from './try-games';

export interface PackageReport {
  /** A sentence for each package that no room opens with. */
  readonly refusals: readonly string[];
  /** What the others lack, and which of them play in one client alone. */
  readonly warnings: readonly string[];
  /**
   * Folders of refused packages; of others the broken files, for clients know how to do without a file and not how to read it,
   * and pages that don't start.
   */
  readonly unusable: ReadonlySet<string>;
  /** Games that the app can't open. */
  readonly inBrowserAlone: ReadonlySet<string>;
  /** Games of which nobody knows yet whether they open. */
  readonly untried: readonly string[];
}

/**
 * Looks through the real packages. One that is refused keeps out its own game alone, and only what the client itself refuses
 * is: a package of another make that plays must never be taken away for what this machine lacks.
 */
export async function checkPackages(tryAll = tryGames): Promise<PackageReport> {
  const refusals: string[] = [];
  const warnings: string[] = [];
  const unusable = new Set<string>();
  const inBrowserAlone = new Set<string>();
  const untried: string[] = [];
  const games = realPackages().filter((game) => {
    if (familyOf(Number(game))) return true;
    refusals.push(`${subjectOf(game)} belongs to no game: its folder has to be named by the number of one.`);
    unusable.add(realPackage(game)!);
    return false;
  });
  const faults = games.map((game) => faultsOf(game, realPackage(game)!));
  const closed = await tryAll(games.map((game, i) => [game, faults[i]!.broken]));
  for (const [i, game] of games.entries()) {
    const { lacks, broken, pages } = faults[i]!;
    const { everywhere, inApp, halls, unknown } = closed[i]!;
    const folder = realPackage(game)!;
    const subject = subjectOf(game);
    const { entry, halls: hallsPage } = entranceOf(game);
    // The second family's rooms are the same in both clients.
    const inBrowser = isPage(entry) ? pages.get(entry) : inApp;
    const why = lacks ? `: it ${lacks}` : '';
    if (everywhere || (inApp && inBrowser)) {
      refusals.push(`${subject} opens no room (${everywhere ?? inApp})${why}.`);
      unusable.add(folder);
      continue;
    }
    if (inApp) {
      warnings.push(`${subject} opens no room in the app (${inApp})${why}. Its game plays in the browser alone.`);
      inBrowserAlone.add(game);
    } else if (unknown) {
      warnings.push(`${subject} could not be tried to the end (${unknown})${why}. See whether its game opens.`);
      untried.push(game);
    } else if (lacks) warnings.push(`${subject} ${lacks}. Its game opens without.`);
    if (halls) {
      warnings.push(`${subject} opens no choice of halls (${halls}). Its game opens without.`);
      unusable.add(path.join(folder, hallsPage!));
    }
    if (inBrowser) warnings.push(`${subject} ${inBrowser}, so its game plays in the app alone.`);
    for (const file of [...broken, ...pages.keys()]) unusable.add(path.join(folder, file));
  }
  return { refusals, warnings, unusable, inBrowserAlone, untried };
}

const subjectOf = (game: string) => `The package in ${path.relative(root, realPackage(game)!)}`;
