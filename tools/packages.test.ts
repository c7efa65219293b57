import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { lobbyPlaces } from '../v2/client/pym/lobby/lobby-looks';
import { packageFault } from './package-check';
import { publishReleases } from './releases';

let home: string;
beforeEach(() => {
  home = mkdtempSync(path.join(tmpdir(), 'packages-'));
  vi.stubEnv('TIDEWYN_PACKAGES', path.join(home, 'real'));
});
afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(home, { recursive: true });
});

function put(folder: string, files: Readonly<Record<string, unknown>>): void {
  for (const [name, content] of Object.entries(files)) {
    const file = path.join(home, folder, name);
    mkdirSync(path.dirname(file), { recursive: true });
    writeFileSync(file, typeof content === 'string' ? content : JSON.stringify(content));
  }
}

const META = { resources: { fish_png: 'dragon7001/fish.png' }, sheets: [] };
const LOBBY = Object.fromEntries(
  Object.values(lobbyPlaces(7001)).flatMap((places) => places.map((place) => [`dragon7001/assets/${place}`, ''])),
);
const SOUND = { assetTypes: ['cc.AudioClip'], uuids: ['ab-1'], rawAssets: { assets: { 0: ['hit', 0] } } };
const marl = (settings: object) => ({
  'migration/marl/5009/world-contract.json': {},
  'migration/marl/5009/src/settings.js': `window._CCSettings = ${JSON.stringify({ packedAssets: {}, scenes: [], ...settings })};`,
});

test.each<[why: string, game: string, files: Readonly<Record<string, unknown>>, fault: string | undefined]>([
  ['a whole one', '7001', { 'dragon7001/meta.json': META, 'dragon7001/fish.png': '', ...LOBBY }, undefined],
  [
    'no lobby',
    '7001',
    { 'dragon7001/meta.json': META, 'dragon7001/fish.png': '' },
    'lacks dragon7001/assets/lobby/Lobby_ske.json and 10 more files',
  ],
  ['no manifest', '7001', { 'dragon7001/fish.png': '' }, 'lacks dragon7001/meta.json'],
  ['a listed picture that isn’t there', '7001', { 'dragon7001/meta.json': META }, 'lacks dragon7001/fish.png'],
  ['a broken list', '7001', { 'dragon7001/meta.json': '{' }, 'a list that is broken: dragon7001/meta.json'],
  ['a name that clients refuse', '7001', { 'dragon7001/fish#1.png': '' }, 'fish#1.png'],
  ['no such game', '7002', { 'meta.json': '' }, 'belongs to no game'],
  ['a sound that isn’t there', '5009', marl(SOUND), 'lacks migration/marl/5009/res/raw-assets/ab/ab-1.*'],
  ['a sound of any kind', '5009', { ...marl(SOUND), 'migration/marl/5009/res/raw-assets/ab/ab-1.ogg': '' }, undefined],
  [
    'names that tell versions',
    '5009',
    { ...marl(SOUND), 'migration/marl/5009/res/raw-assets/ab/ab-1.0f3c2.mp3': '' },
    undefined,
  ],
])('a real package: %s', (_why, game, files, fault) => {
  put(`real/${game}`, files);
  if (fault === undefined) expect(packageFault()).toBeUndefined();
  else expect(packageFault()).toContain(fault);
});

test('a real package takes the samples’ place, and one with a page of its own gets our script beside it', () => {
  put('samples/7001', { 'dragon7001/meta.json': 'sample' });
  put('samples/14003', { 'vosk/14003/art.png': 'sample' });
  put('samples/38003', { 'vosk/38003/art.png': 'sample' });
  put('real/7001', {
    'dragon7001/meta.json': 'real',
    'subgame-manifests/7001/old.json': '',
    'dragon7001/.DS_Store': '',
  });
  put('real/14003', { 'vosk/14003/index.html': 'theirs', 'vosk/14003/lib/zip.js': 'four' });
  const pages = ['14003', '38003'].map(
    (game) => [`vosk/${game}/index.html`, new Map([[`vosk/${game}/index.html`, 'ours']])] as const,
  );
  const adapters = new Map([
    ['vosk/14003/adapter.js', 'adapter'],
    ['vosk/38003/adapter.js', 'adapter'],
  ]);
  const site = path.join(home, 'site');
  const releases = publishReleases(path.join(home, 'samples'), { pages: new Map(pages), adapters }, site);
  const read = (game: string, file: string) => {
    const released = path.join(site, releases.find(({ gameId }) => gameId === game)!.baseUrl, file);
    return existsSync(released) ? readFileSync(released, 'utf8') : undefined;
  };
  expect([read('7001', 'dragon7001/meta.json'), read('7001', 'dragon7001/.DS_Store')]).toEqual(['real', undefined]);
  expect(['index.html', 'adapter.js', 'art.png'].map((file) => read('14003', `vosk/14003/${file}`))).toEqual([
    'theirs',
    'adapter',
    undefined,
  ]);
  expect(read('14003', 'vosk/14003/page-scripts.json')).toBe('[["lib/zip.js",4]]');
  expect(read('38003', 'vosk/38003/index.html')).toBe('ours');
});
