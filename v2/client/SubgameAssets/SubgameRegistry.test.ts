import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { FileError } from '../../../files/file-fate';
import { SubgameRegistry } from './SubgameRegistry';

const sha256 = (text: string) => createHash('sha256').update(text).digest('hex');

/** A site with one released game, whose files a case may change before they are served. */
function siteWith(sourceId: number, contents: Record<string, string>) {
  const gameId = String(sourceId);
  const version = sha256(gameId);
  const baseUrl = `/__games/${gameId}/${version}/`;
  // The registry compares sizes in bytes while this counts UTF-16 units, so contents must be plain
  // ASCII.
  const files = Object.entries(contents).map(([path, text]) => ({ path, bytes: text.length, sha256: sha256(text) }));
  // The first path given becomes the entry, so the order of the contents matters.
  const identity = { gameId, sourceId, version, entry: files[0]!.path };
  const manifest = JSON.stringify({ schema: 'tidewyn-subgame-v1', ...identity, files });
  const manifestUrl = `${baseUrl}subgame-manifests/${gameId}/${version}.json`;
  // The index holds this same object, so a case that changes the record changes the index too.
  const record = { ...identity, baseUrl, manifestUrl, manifestSha256: sha256(manifest) };
  const served: Record<string, string> = { [manifestUrl]: manifest };
  for (const [path, text] of Object.entries(contents)) served[baseUrl + path] = text;
  const index = { schema: 'tidewyn-subgames-v1', releaseId: 'build_1', games: [record] };
  return { record, served, index };
}

type Site = ReturnType<typeof siteWith>;

/**
 * Only undefined brings in the default, so a page without a build has to be given as an empty
 * string.
 */
function registryOf({ served, index }: Site, build: string | undefined = 'build_1') {
  const asked: string[] = [];
  const registry = new SubgameRegistry(
    () => build,
    async (url, { isWhole } = {}) => {
      asked.push(url);
      // The index is turned into text at each request, so changes made after the site was built
      // still count.
      const text = url === '/subgames.json' ? JSON.stringify(index) : served[url];
      if (text === undefined) throw new FileError('FILE_REFUSED', url);
      const bytes = new TextEncoder().encode(text);
      // A failed check must differ from a missing file: the registry answers FILE_BROKEN with the
      // refusal of that step and other failures with the one for downloads.
      if (isWhole && !(await isWhole(bytes))) throw new FileError('FILE_BROKEN', url);
      return bytes;
    },
  );
  return { registry, asked };
}

const META = JSON.stringify({ resources: { fish_png: 'dragon7001/fish.png' }, sheets: [], tables: {} });
const game7001 = () => siteWith(7001, { 'dragon7001/meta.json': META, 'dragon7001/fish.png': 'pixels' });

test('a verified game hands out addresses inside its release, and is asked for once', async () => {
  const site = game7001();
  const { registry, asked } = registryOf(site);
  expect(() => registry.url(7001, 'vosk/')).toThrow('请先加载所选游戏');
  await registry.prepare(7001);
  await registry.prepare(7001);
  // Three requests for two calls: the second is answered from what is loaded. The picture is
  // listed but not fetched, as only required files are checked before opening.
  expect(asked).toEqual(['/subgames.json', site.record.manifestUrl, `${site.record.baseUrl}dragon7001/meta.json`]);
  expect(registry.url(7001, 'vosk/')).toBe(`${site.record.baseUrl}vosk/`);
  expect(() => registry.url(7001, 'vosk/../../7003/')).toThrow('游戏资源路径无效');
  expect(registry.meta(7001).resources.fish_png).toBe(`${site.record.baseUrl}dragon7001/fish.png`);
});

// Each refusal is the beginning of the full message, which toThrow finds as a part of it. The
// space added to the manifest leaves it valid JSON, so the digest alone gives it away.
test.each<[string, (site: Site) => void, string]>([
  ['an index of another build', ({ index }) => (index.releaseId = 'build_2'), '游戏版本已更新'],
  ['a release outside its folder', ({ record }) => (record.baseUrl = '/elsewhere/'), '游戏资源清单不完整'],
  ['the same game twice', ({ index, record }) => index.games.push(record), '游戏资源清单不完整'],
  ['no such game', ({ index }) => (index.games = []), '该游戏资源尚未发布'],
  ['a changed manifest', ({ served, record }) => (served[record.manifestUrl] += ' '), '游戏资源校验失败'],
  ['a changed entry', ({ served, record }) => (served[record.baseUrl + record.entry] += ' '), '游戏入口校验失败'],
  ['a missing entry', ({ served, record }) => delete served[record.baseUrl + record.entry], '游戏资源下载失败'],
])('%s is refused, and the game stays closed', async (_, spoil, refusal) => {
  const site = game7001();
  spoil(site);
  const { registry } = registryOf(site);
  await expect(registry.prepare(7001)).rejects.toThrow(refusal);
  // A game is entered only after its last required file has passed, so a failure at an earlier
  // step must leave this list empty.
  expect(registry.evidence().games).toEqual([]);
});

test('a hosted game needs its protocol, and a page without a build opens nothing', async () => {
  // Both files listed here are in order. What 5009 lacks is its world-contract.json, which is
  // refused with the same words as a missing protocol.
  const site = siteWith(5009, { 'migration/marl/5009/index.html': '', 'migration/marl/5009/protocol.json': '{}' });
  await expect(registryOf(site).registry.prepare(5009)).rejects.toThrow('游戏协议尚未准备好');
  await expect(registryOf(site, '').registry.prepare(5009)).rejects.toThrow('游戏版本已更新');
});

test.each([
  [5001, 'migration/marl/5001/src/settings.js'],
  [14003, 'vosk/14003/src/settings.0c1d2.json'],
])('game %i without a page is for the app, and the hall knows it', async (game, entry) => {
  const { registry } = registryOf(siteWith(game, { [entry]: '' }));
  expect([...(await registry.published())]).toEqual([[game, 'in-app']]);
  await expect(registry.prepare(game)).rejects.toThrow('只在手机应用中开放');
  // The entry of 7001 is no page either, but its family needs none, so it can be played here.
  expect([...(await registryOf(game7001()).registry.published())]).toEqual([[7001, 'here']]);
});

test('a cancelled load ends as such, whatever the download does', async () => {
  const site = game7001();
  const load = new AbortController();
  const registry = new SubgameRegistry(
    () => 'build_1',
    async () => {
      // The index arrives whole despite the abort. Checking the error's name tells a cancellation
      // from the registry's refusals, which are plain errors.
      load.abort();
      return new TextEncoder().encode(JSON.stringify(site.index));
    },
  );
  await expect(registry.prepare(7001, load.signal)).rejects.toMatchObject({ name: 'AbortError' });
});
