import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assetNames } from '../../content/asset-names';
import { checkPackages } from '../../tools/check/package-check';
import { closedGames } from '../../tools/check/closed-games';
import { screen } from '../crossing/screen';
import { Table } from '../crossing/table';
import { useVirtualPage } from '../crossing/virtual-page';
import { drawnGame } from '../installed-game';
import { writePackage, type PackageFiles } from './package-files';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

let home: string;
beforeEach(() => {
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
  const files = drawnGame(game);
  const names = assetNames(`dist/assets/games/${game}`, [...files.keys()]);
  const left = Array.from(files).flatMap(([file, bytes]): [string, Uint8Array][] => {
    if (typeof gone !== 'string') return gone.test(file) || gone.test(names.get(file) ?? '') ? [] : [[file, bytes]];
    return [[file, LIST.test(file) ? Buffer.from(String(bytes).replaceAll(gone, 'other')) : bytes]];
  });
  return new Map(left);
}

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
  const { refusals, warnings } = await checkPackages(closedGames);
  const told = [...refusals, ...warnings].join('\n');
  expect(Object.entries(TOLD).findLast(([, words]) => words.test(told))?.[0], told).toBe(plays);

  const entry = await Table.open({ sourceId: game, seed: 1, oneWayMs: 5, files }).catch((error: unknown) => error);
  expect(entry instanceof Table, String(entry)).toBe(plays === 'everywhere' || plays === 'in the app');
});

test('the build tries packages in a process of its own, and has nothing to say of a whole one', async () => {
  writePackage(path.join(home, '38003'), drawnGame(38003));
  expect(await checkPackages()).toEqual({ refusals: [], warnings: [], unusable: new Set() });
});
