/*
 * Holds the package check to its word: where it says that a game plays, a table must open, and
 * where it says otherwise, opening must fail. A test writes packages into a folder of its own,
 * runs the check on it and reads the verdict from the refusals and warnings. The first test then
 * opens a table from the very same files. The other two run the check in its usual way, once with
 * packages that should pass and once on a machine that fails at some of them.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assetNames } from '../../content/asset-names';
import { checkPackages } from '../../tools/check/package-check';
import { closedDoors } from '../../tools/check/closed-doors';
import { screen } from '../crossing/screen';
import { Table } from '../crossing/table';
import { useVirtualPage } from '../crossing/virtual-page';
import { drawnGame } from '../installed-game';
import { bare21008 } from './corvo';
import { bare7011 } from './m7011';
import { disguiseMarl } from './marl';
import { writePackage, type Disguise, type PackageFiles } from './package-files';
import { disguisePym } from './pym';
import { bareVosk } from './vosk';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

let home: string;
beforeEach(() => {
  // A new folder for each test, so that the check finds only what that test wrote.
  home = mkdtempSync(path.join(tmpdir(), 'lacks-'));
  vi.stubEnv('TIDEWYN_PACKAGES', home);
});
afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(home, { recursive: true });
});

/** Where the game plays, as the check tells it. */
const TOLD = {
  everywhere: /opens without/,
  'in the app': /plays in the app alone/,
  'in the browser': /plays in the browser alone/,
  nowhere: /opens no room \(/,
};

/** They say what is called how. */
const LIST = /\/(?:meta|config(?:\.\w+)?)\.json$/;

/** Leaves out files, by their paths or the names of what they hold, or a name from all lists. */
function leaveOut(game: number, gone: RegExp | string): PackageFiles {
  // A pattern drops whole files, by path or by the name of what they hold; a file without a known
  // name is judged by its path. A string drops no file: it only becomes "other" in the lists, also
  // inside longer names. That needs Buffers, since String of a plain Uint8Array gives numbers with
  // commas.
  const files = drawnGame(game);
  const names = assetNames(`dist/assets/games/${game}`, [...files.keys()]);
  const left = Array.from(files).flatMap(([file, bytes]): [string, Uint8Array][] => {
    if (typeof gone !== 'string') return gone.test(file) || gone.test(names.get(file) ?? '') ? [] : [[file, bytes]];
    return [[file, LIST.test(file) ? Buffer.from(String(bytes).replaceAll(gone, 'other')) : bytes]];
  });
  return new Map(left);
}

// The last column is both the verdict expected from the check and, through it, whether a table
// opens.
test.each<[game: number, lack: string, gone: RegExp | string, plays: keyof typeof TOLD]>([
  [7001, 'sounds', /\.mp3$/, 'everywhere'],
  [7003, 'the name of the cannons’ seat', 'Battle_UI_GunSeat_png', 'nowhere'],
  [7004, 'the lobby', /\/lobby\//, 'nowhere'],
  [14003, 'the engine’s settings', /\/settings\./, 'in the app'],
  [14003, 'the name of a button', 'btn_speedUp_no', 'in the browser'],
  [14003, 'a bundle of several games', /\/common\/config/, 'nowhere'],
  [14003, 'sounds', /\.mp3$/, 'everywhere'],
  [38002, 'the game’s own bundle', /\/Wendlow\/config/, 'nowhere'],
  [5009, 'a sound', /HuntSounds/, 'in the app'],
  [5009, 'the pack with the battle’s scene', /import\/03\//, 'nowhere'],
  [5001, 'the world', /world-contract/, 'nowhere'],
  [21008, 'the world', /world-contract/, 'nowhere'],
  [21008, 'a skeleton', /bear_Bomb/, 'in the browser'],
  [21008, 'sounds', /\.mp3$/, 'everywhere'],
  [7011, 'the engine’s settings', /settings-preview/, 'in the app'],
  [7011, 'a way to move', /CriticalHit\/Hit_Crab_10X/, 'in the browser'],
  [7011, 'the table of its art', /room-art/, 'nowhere'],
])('game %i without %s plays where the check says', async (game, _lack, gone, plays) => {
  const files = leaveOut(game, gone);
  writePackage(path.join(home, String(game)), files);
  // The runner given here tries the tasks in this process, where the stage is the mocked screen.
  const { refusals, warnings } = await checkPackages((tasks) => Promise.all(tasks.map((task) => closedDoors(...task))));
  const told = [...refusals, ...warnings].join('\n');
  // The order of TOLD matters: if several phrases occur, the later one counts. Words that tell
  // both "opens without" and "plays in the app alone" give "in the app". If none fits, the result
  // is undefined, and the message shows what was told.
  expect(Object.entries(TOLD).findLast(([, words]) => words.test(told))?.[0], told).toBe(plays);

  // A failure becomes a value, so that one check covers both outcomes. The table stands for the
  // app, so a game that plays in the browser alone has to fail here.
  const entry = await Table.open({ sourceId: game, seed: 1, oneWayMs: 5, files }).catch((error: unknown) => error);
  expect(entry instanceof Table, String(entry)).toBe(plays === 'everywhere' || plays === 'in the app');
});

test('packages of another make open, in the process that the build tries them in', async () => {
  const made: readonly [game: number, disguise: Disguise][] = [
    [7003, disguisePym],
    [38003, bareVosk],
    [5009, disguiseMarl],
    [21008, bare21008],
    [7011, bare7011],
  ];
  // All are written before the one check, which so has to cope with them side by side.
  for (const [game, disguise] of made) writePackage(path.join(home, String(game)), disguise(drawnGame(game)));
  const { refusals, warnings, inBrowserAlone } = await checkPackages();
  // Warnings may say that a game plays in the app alone or opens without something; any other
  // words fail.
  expect([refusals, warnings.filter((words) => !/ in the app alone|opens without/.test(words))]).toEqual([[], []]);
  expect(inBrowserAlone.size).toBe(0);
});

/** It has no memory for 7001, and lacks a class for 7003 and the lobby of 7011. What 7003 leaves behind ends the next game, too. */
const POOR_MACHINE = `
  import fs from 'node:fs';
  import { syncBuiltinESMExports } from 'node:module';
  const { readFileSync } = fs;
  let isSpoilt = false;
  fs.readFileSync = (file, ...how) => {
    const reads = (part) => String(file).includes(part);
    if (reads('/7001/') || (isSpoilt && reads('/7004/'))) process.exit();
    isSpoilt ||= reads('/7003/');
    if (reads('/7003/') || reads('/7011/assets/batch1/import/')) throw new TypeError('No such class');
    return readFileSync(file, ...how);
  };
  syncBuiltinESMExports();`;

test('what the machine can’t try is published with a warning, and hides no refusal', async () => {
  // Node reads this variable when it starts, so it spoils the processes started from here on and
  // not this one. Encoding keeps the script whole inside the URL.
  vi.stubEnv('NODE_OPTIONS', `--import=data:text/javascript,${encodeURIComponent(POOR_MACHINE)}`);
  // These two are complete, so whatever is said of them comes from the machine. The next two lack
  // something and have to be refused.
  for (const game of [7001, 7003]) writePackage(path.join(home, String(game)), drawnGame(game));
  writePackage(path.join(home, '7004'), leaveOut(7004, /\/lobby\//));
  writePackage(path.join(home, '7011'), leaveOut(7011, /room-art/));
  const { refusals, warnings, untried } = await checkPackages();
  // 7001 ends its process without a word, so no reason is expected. 7003 throws, and its warning
  // has to carry the error.
  expect(warnings).toEqual([
    expect.stringContaining('7001 could not be tried'),
    expect.stringContaining('7003 could not be tried to the end (TypeError: No such class)'),
  ]);
  expect(untried).toEqual(['7001', '7003']);
  // A process that has read 7003 exits on reading 7004, so the refusal of 7004 can't hang on that
  // process.
  expect(refusals).toEqual(['7004', '7011'].map((game) => expect.stringContaining(`${game} opens no room`)));
});
