/*
 * Follows package files from path to address and back, for games packed in the app and for
 * downloaded ones. The packed cases put an index into a FakeShell, which is read when the first
 * address is asked for; the downloaded cases register a record before asking. The rest shows what
 * is refused: bad paths, indexes, directories and manifests.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { PRODUCTS } from '../../config/products';
import { FakeShell } from '../testing/FakeShell';
import { LEFT_OUT } from './embedded-games';
import { subgameFiles } from './package-files';
import { registerPreparedGame } from './prepared-games';
import { embeddedSubgameAsset, localSubgamePath, subgameAssetCacheKey, subgameUrl } from './SceneAssets';

/**
 * 2 × 32 gives the 64 lower-case hex digits that isVersion demands.
 */
const VERSION = 'ab'.repeat(32);
const WAVE = 'cd'.repeat(32);
const WAVE_FILE = 'vosk/14003/remote/fishCommon/config.2f57b.json';

/**
 * One row for each product, because an index with fewer or more is refused.
 */
const rows = () =>
  PRODUCTS.map(({ sourceId }) => ({ sourceId, version: VERSION, files: ['art/小鱼 1@2x.png', 'art/sea.json'] }));

function packed(games: unknown[] = rows()): FakeShell {
  const shell = new FakeShell({ embeddedSubgames: true });
  shell.texts['tidewyn-games/index.json'] = JSON.stringify({ schema: 'tidewyn-native-embedded-v1', games });
  return shell;
}

/**
 * The fields come last, so a case can spoil a single one of an otherwise valid record.
 */
const prepared = (gameId: string, fields: object = {}) => ({
  gameId,
  version: VERSION,
  directory: `/data/tidewyn-v2-games/${gameId}/${VERSION}`,
  ...fields,
});

test('a packed file is found again behind its address', () => {
  packed();
  const url = subgameUrl(7001, 'art/小鱼 1@2x.png');
  expect(url).toBe(`file:///tidewyn-embedded/7001/art/${encodeURIComponent('小鱼')}%201@2x.png`);
  expect(embeddedSubgameAsset(url)).toBe('tidewyn-games/files/art/小鱼 1@2x.png');
  // The closing slash is taken off before the path is checked, since the empty part after it would
  // be refused, but it stays in the address.
  expect(subgameUrl(7001, 'art/')).toBe('file:///tidewyn-embedded/7001/art/');
  expect(subgameAssetCacheKey(7001)).toBe(`7001:${VERSION}`);
  // Building an address checks only the form of the path; whether the package holds the file comes
  // out when the asset is looked up.
  expect(() => embeddedSubgameAsset(subgameUrl(7001, 'art/other.png'))).toThrow('安装包中没有此游戏资源');
  expect(() => subgameUrl(7002, 'art/')).toThrow('安装包中没有此游戏的资源');
});

test('a game that the app doesn’t hold isn’t open', () => {
  // The row stays in the index, so the count still fits and only this game is refused.
  packed([...rows().slice(1), { ...rows()[0], files: [LEFT_OUT] }]);
  expect(() => subgameUrl(PRODUCTS[0].sourceId, 'art/')).toThrow('暂未开放');
});

// A percent sign is refused outright, so a%2fb can't become a/b when the address is decoded.
test.each([['../7003/a'], ['a//b'], ['a%2fb'], ['/a'], ['a\\b'], ['']])(
  'the path "%s" leads nowhere, in either kind of app',
  (path) => {
    packed();
    expect(() => subgameUrl(7001, path)).toThrow('游戏资源路径无效');
    new FakeShell();
    // The directory is looked up before the path is checked, so without a registered game another
    // error would come first.
    registerPreparedGame(prepared('7001'));
    expect(() => subgameUrl(7001, path)).toThrow('游戏资源路径无效');
  },
);

// Naming a game twice keeps the number of rows right, but the map by id ends up one short of it.
test.each<[string, unknown[]]>([
  ['lacks a game', rows().slice(1)],
  ['names a game twice', [...rows().slice(1), rows()[1]]],
  ['has a broken version', rows().map((row) => ({ ...row, version: VERSION.toUpperCase() }))],
  ['has a path that leads out', rows().map((row) => ({ ...row, files: ['../a'] }))],
])('an index that %s is refused as a whole, and read again later', (_, games) => {
  const shell = packed(games);
  expect(() => subgameUrl(7004, 'art/')).toThrow('包内子游戏清单无效');
  // The failed reading threw before anything was stored, so the next question reads the corrected
  // index from the same shell.
  shell.texts['tidewyn-games/index.json'] = JSON.stringify({ schema: 'tidewyn-native-embedded-v1', games: rows() });
  expect(subgameUrl(7004, 'art/')).toContain('7004');
});

// The relative folder has the right ending and fails only for want of a leading slash.
test.each([
  ['another folder', prepared('7001', { directory: '/data/7001' })],
  ['a relative folder', prepared('7001', { directory: `tidewyn-v2-games/7001/${VERSION}` })],
  ['wave files that it has no use for', prepared('14003', { voskWaveVersion: WAVE })],
])('a download with %s is refused', (_, record) => {
  expect(() => registerPreparedGame(record)).toThrow('TIDEWYN_NATIVE_ASSET_DIRECTORY_INVALID');
});

describe('a game that shares files with another', () => {
  const shared = `/data/tidewyn-v2-games/38001/${VERSION}/.shared/14003/${WAVE}`;
  let shell: FakeShell;
  beforeEach(() => {
    shell = new FakeShell();
    registerPreparedGame(prepared('38001', { voskWaveVersion: WAVE }));
  });

  test('a downloaded game takes three files from a shared folder, and nothing else', () => {
    const url = subgameUrl(38001, WAVE_FILE);
    expect(localSubgamePath(url)).toBe(`${shared}/${WAVE_FILE}`);
    // The renamed file still lies under .shared/, inside the game's own directory, but isn't one
    // of the listed wave files.
    expect(() => localSubgamePath(url.replace('config.2f57b', 'other'))).toThrow('子游戏资源路径无效');
    expect(() => localSubgamePath('file:///etc/passwd')).toThrow('子游戏资源路径无效');
  });

  test('its list of files names each shared file once', async () => {
    const manifest = {
      schema: 'tidewyn-subgame-v1',
      sourceId: 38001,
      version: VERSION,
      files: [{ path: 'vosk/index.html' }, { path: WAVE_FILE }],
    };
    const file = `/data/tidewyn-v2-games/38001/${VERSION}/subgame-manifests/38001/${VERSION}.json`;
    // JSON.parse accepts no leading byte-order mark, so the decoding has to drop it.
    shell.files[file] = `\uFEFF${JSON.stringify(manifest)}`;
    const files = await subgameFiles(38001);
    // Two listed files and three wave files make five, less the one named in both.
    expect([files.length, files[0], files.filter((path) => path === WAVE_FILE).length]).toEqual([
      4,
      'vosk/index.html',
      1,
    ]);
    // The manifest is well formed and lies at the expected place, but it names another version
    // than the registered game.
    shell.files[file] = JSON.stringify({ ...manifest, version: WAVE });
    await expect(subgameFiles(38001)).rejects.toThrow('子游戏资源清单无效');
  });
});
