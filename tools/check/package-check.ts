import { execFileSync } from 'node:child_process';
import path from 'node:path';
import { realPackage, realPackages } from '../../content/real-packages';
import { familyOf } from '../../v2/src/primitives/sources';
import { entranceOf, isPage } from '../game-pages';
import { root } from '../stamp';
import type { ClosedGames, closedGames } from './closed-games';
import { faultsOf } from './package-faults';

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
}

type TryGames = typeof closedGames;

const tryGames: TryGames = async (broken) => {
  if (Object.keys(broken).length === 0) return {};
  const script = path.join(import.meta.dirname, 'try-games.ts');
  const options = { cwd: root, input: JSON.stringify(broken) };
  try {
    return JSON.parse(String(execFileSync(process.execPath, ['--import', 'tsx', script], options))) as ClosedGames;
  } catch (error) {
    // One that takes all memory, for instance, must not keep the others from players.
    console.error('The games of the real packages could not be tried: only their lists are checked.', error);
    return {};
  }
};

/** Looks through the real packages. One that is refused keeps out its own game alone. */
export async function checkPackages(closedOf: TryGames = tryGames): Promise<PackageReport> {
  const refusals: string[] = [];
  const warnings: string[] = [];
  const unusable = new Set<string>();
  const games = realPackages().filter((game) => {
    if (familyOf(Number(game))) return true;
    refusals.push(`${subjectOf(game)} belongs to no game: its folder has to be named by the number of one.`);
    unusable.add(realPackage(game)!);
    return false;
  });
  const faults = new Map(games.map((game) => [game, faultsOf(game, realPackage(game)!)]));
  const closed = await closedOf(Object.fromEntries(Array.from(faults, ([game, { broken }]) => [game, broken])));
  for (const [game, { lacks, broken, pages }] of faults) {
    const folder = realPackage(game)!;
    const subject = subjectOf(game);
    const { everywhere, inApp, halls } = closed[game] ?? {};
    const { entry, halls: hallsPage } = entranceOf(game);
    // The second family's rooms are the same in both clients.
    const inBrowser = isPage(entry) ? pages.get(entry) : inApp;
    const why = lacks ? `: it ${lacks}` : '';
    if (everywhere || (inApp && inBrowser)) {
      refusals.push(`${subject} opens no room (${everywhere ?? inApp})${why}.`);
      unusable.add(folder);
      continue;
    }
    if (inApp)
      warnings.push(`${subject} opens no room in the app (${inApp})${why}. Its game plays in the browser alone.`);
    else if (lacks) warnings.push(`${subject} ${lacks}. Its game opens without.`);
    if (halls) {
      warnings.push(`${subject} opens no choice of halls (${halls}). Its game opens without.`);
      unusable.add(path.join(folder, hallsPage!));
    }
    if (inBrowser) warnings.push(`${subject} ${inBrowser}, so its game plays in the app alone.`);
    for (const file of [...broken, ...pages.keys()]) unusable.add(path.join(folder, file));
  }
  return { refusals, warnings, unusable };
}

const subjectOf = (game: string) => `The package in ${path.relative(root, realPackage(game)!)}`;
