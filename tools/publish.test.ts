/*
 * Runs the publish script as a command would, against small sites in a temporary folder, and
 * checks how it ends and which build the served folder then names. Only the build step is
 * replaced; comparing and copying are the real ones. The script does its work while it is
 * imported, so each case sets up both sites, the build's result and the arguments first.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Site } from './build';
import { buildOf } from './site';

/**
 * `vi.mock` is lifted above the imports, so what its factory returns has to be hoisted, too. Each
 * case fills in the fields.
 */
const built = vi.hoisted(() => ({ SITE: '', makeSite: async (): Promise<Partial<Site>> => ({}) }));
vi.mock('./build', () => built);

let home: string;
beforeEach(() => {
  home = mkdtempSync(path.join(tmpdir(), 'publish-'));
  // Otherwise a second import would give the module already loaded, and the script wouldn't run
  // again.
  vi.resetModules();
});
afterEach(() => {
  // The test reads this as its result, so a code left over would count in the next case.
  process.exitCode = undefined;
  vi.restoreAllMocks();
  rmSync(home, { recursive: true });
});

type Games = Readonly<Record<string, string>>;

/** A site with these versions of games. */
function putSite(id: string, versions: Games): string {
  const site = path.join(home, id);
  const games = Object.entries(versions).map(([gameId, version]) => ({ gameId, sourceId: Number(gameId), version }));
  mkdirSync(path.join(site, 'app'), { recursive: true });
  // Laying a site over another reads these by name and would throw if one were missing.
  for (const page of ['app/packed-texts.json', 'app/index.html', 'index.html'])
    writeFileSync(path.join(site, page), '');
  writeFileSync(path.join(site, 'subgames.json'), JSON.stringify({ games }));
  writeFileSync(path.join(site, 'build.json'), JSON.stringify({ id }));
  return site;
}

const REFUSED = { refusals: ['7003 opens no room'], untried: [] };
const UNTRIED = { refusals: [], untried: ['7003'] };
const BOTH = { 7001: 'a', 7003: 'a' };

// In the fourth row 7003 comes untried as "b" while players have "a", so it counts as lost and the
// folder stays. In the fifth it is "a" on both sides, so it is kept, and 7001 may move to "b".
test.each<
  [what: string, check: Omit<Site, 'id'>, next: Games, served: Games, word: string[], serves: 'next' | 'served']
>([
  ['a refused package, where players have its game', REFUSED, { 7001: 'a' }, BOTH, [], 'served'],
  ['the same, as it is meant', REFUSED, { 7001: 'a' }, BOTH, ['anyway'], 'next'],
  ['a refused package, where nobody has its game', REFUSED, { 7001: 'b' }, { 7001: 'a' }, [], 'next'],
  ['an untried package, where players have another', UNTRIED, { ...BOTH, 7003: 'b' }, BOTH, [], 'served'],
  ['an untried package that players have already', UNTRIED, { ...BOTH, 7001: 'b' }, BOTH, [], 'next'],
])('%s: the command fails only if it changes nothing', async (_what, check, next, served, word, serves) => {
  built.SITE = putSite('next', next);
  built.makeSite = async () => ({ id: 'next', ...check });
  const folder = putSite('served', served);
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  // Has to throw: if it returned, the script would go on and lay the site over the folder it had
  // just refused.
  vi.spyOn(process, 'exit').mockImplementation((code) => {
    throw new Error(`exit ${code}`);
  });
  process.argv.splice(2, Infinity, folder, ...word);
  const end = await import('./publish').then(
    () => process.exitCode ?? 0,
    (error: Error) => error.message,
  );
  // Compared as a pair, so a failure that changed the folder fails the test, and so does a success
  // that didn't.
  expect([end, buildOf(folder)]).toEqual([serves === 'next' ? 0 : 'exit 1', serves]);
});
