/*
 * Builds small packages in a temporary folder and follows them from the check to the published
 * site. Most tests write files with `put`, have `faultsOf` or `checkPackages` judge them, hand the
 * report to `publishReleases` and then read what lies in the site. `home` is shared by all helpers
 * and is new for each test, so within one test a second `put` or publication works on what the
 * first has left. Whether a game's rooms open is answered by `closing`, which `checkPackages`
 * takes as an argument.
 */
import { cpSync, existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { unpackParcel } from '../files/parcel';
import type { SubgameFile } from '../v2/client/SubgameAssets/records';
import { lobbyPlaces } from '../v2/client/pym/lobby/lobby-looks';
import type { ClosedDoors } from './check/closed-doors';
import { lastReport } from './check/last-report';
import { checkPackages } from './check/package-check';
import { faultsOf } from './check/package-faults';
import { publishReleases } from './releases';
import { lostGames } from './site';

let home: string;
beforeEach(() => {
  home = mkdtempSync(path.join(tmpdir(), 'packages-'));
  // The folder `real` doesn't exist yet: the first `put` below it makes it, with one folder for
  // each game's number.
  vi.stubEnv('TIDEWYN_PACKAGES', path.join(home, 'real'));
});
afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(home, { recursive: true });
});

/**
 * Strings and buffers are written byte for byte, so a case can hold cut or malformed JSON.
 * Anything else becomes JSON. Files from an earlier call stay unless they are named again.
 */
function put(folder: string, files: Readonly<Record<string, unknown>>): void {
  for (const [name, content] of Object.entries(files)) {
    const file = path.join(home, folder, name);
    mkdirSync(path.dirname(file), { recursive: true });
    writeFileSync(file, typeof content === 'string' || Buffer.isBuffer(content) ? content : JSON.stringify(content));
  }
}

/** One pixel, as an image editor saves it. */
const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);
/**
 * The paths in `resources` count from the package's root, not from the folder of `meta.json`.
 */
const META = { resources: { fish_png: 'dragon7001/fish.png' }, sheets: [] };
/**
 * `META` doesn't list the lobby's files, so they are looked for under `dragon7001/assets/`, and a
 * whole package has to hold each of them.
 */
const LOBBY = Object.fromEntries(
  Object.values(lobbyPlaces(7001)).flatMap((places) => places.map((place) => [`dragon7001/assets/${place}`, '{}'])),
);
/**
 * Cases spread this first and then name a file again to replace it, since the later key wins.
 */
const WHOLE_7001 = { 'dragon7001/meta.json': META, 'dragon7001/fish.png': PICTURE, ...LOBBY };
/**
 * The key 0 under `assets` is an index into `uuids` and gives `ab-1`. The 0 in `['hit', 0]` is an
 * index into `assetTypes` and gives `cc.AudioClip`, a type that needs a file besides its record.
 */
const SOUND = { assetTypes: ['cc.AudioClip'], uuids: ['ab-1'], rawAssets: { assets: { 0: ['hit', 0] } } };
/**
 * The folder `ab` is the id's first two letters. There is no ending because the settings don't
 * tell one: a missing sound is reported as `ab-1.*`, and any ending will do.
 */
const HIT = 'migration/marl/5009/res/raw-assets/ab/ab-1';
/**
 * The settings are a script that assigns to a global, not plain JSON. `settings` is spread last,
 * so a case can replace the empty `packedAssets` and `scenes`.
 */
const marl = (settings: object) => ({
  'migration/marl/5009/world-contract.json': {},
  'migration/marl/5009/src/settings.js': `window._CCSettings = ${JSON.stringify({ packedAssets: {}, scenes: [], ...settings })};`,
});
/**
 * Without raw assets no sound can be missed, so what these packages lack comes from the page
 * alone. `protocol.json` is there because a room's page in this family is refused without it.
 */
const marlPage = (head: string) => ({
  ...marl({ ...SOUND, rawAssets: { assets: {} } }),
  'migration/marl/5009/protocol.json': {},
  'migration/marl/5009/index.html': head,
});

// A case without `lack` has to come out with nothing missing. In the others the text is only a
// part of the sentence: the first missing name, its reason in brackets, or how many more there
// are. Without its lobby the package lacks eleven files, told as one name "and 10 more".
test.each<[why: string, game: string, files: Readonly<Record<string, unknown>>, lack?: string]>([
  ['is whole', '7001', WHOLE_7001],
  [
    'has no lobby',
    '7001',
    { 'dragon7001/meta.json': META, 'dragon7001/fish.png': PICTURE },
    'lacks dragon7001/assets/lobby/Lobby_ske.json and 10 more',
  ],
  ['has a list of another kind', '7001', { 'dragon7001/meta.json': [] }, 'lacks dragon7001/meta.json ('],
  [
    'has a picture cut short',
    '7001',
    { ...WHOLE_7001, 'dragon7001/fish.png': PICTURE.subarray(0, 60) },
    'lacks dragon7001/fish.png (it ends too early)',
  ],
  [
    'lists a name that clients refuse',
    '7001',
    {
      ...WHOLE_7001,
      'dragon7001/meta.json': { ...META, resources: { fish_png: 'dragon7001/fish#1.png' } },
      'dragon7001/fish#1.png': PICTURE,
    },
    'lacks dragon7001/fish#1.png (no client can ask',
  ],
  ['has notes that no client asks for', '7001', { ...WHOLE_7001, 'read me?.txt': 'notes' }],
  [
    'has a skeleton cut short that no list names',
    '7001',
    { ...WHOLE_7001, 'dragon7001/ray_ske.json': '{"armature":[{"na' },
    'lacks dragon7001/ray_ske.json (',
  ],
  ['lacks a sound', '5009', marl(SOUND), `lacks ${HIT}.*`],
  ['has a sound without a byte', '5009', { ...marl(SOUND), [`${HIT}.mp3`]: '' }, `lacks ${HIT}.mp3 (it is empty)`],
  ['has a sound of any kind', '5009', { ...marl(SOUND), [`${HIT}.ogg`]: 'OggS' }],
  ['has names that tell versions', '5009', { ...marl(SOUND), [`${HIT}.0f3c2.mp3`]: 'ID3' }],
  [
    'lists a sound by its id',
    '5009',
    { ...marl({ ...SOUND, rawAssets: { assets: { 'ab-1': ['hit', 0] } } }), [`${HIT}.mp3`]: 'ID3' },
  ],
  [
    'has a page with links that lead elsewhere',
    '5009',
    marlPage(
      '<link href="data:image/png;base64,AA" /><script src="https://a.b/c.js"></script><script src="//a.b/c.js"></script>' +
        '<!-- <script src="old.js"></script> -->',
    ),
  ],
  [
    'has a page without its icon',
    '5009',
    marlPage('<link rel="icon" href="a.ico" />'),
    'lacks migration/marl/5009/a.ico',
  ],
])('a package that %s', (_why, game, files, lack) => {
  put(`real/${game}`, files);
  const { lacks } = faultsOf(game, path.join(home, 'real', game));
  // Without `lack` this expects `undefined` itself, so any complaint fails the case.
  expect(lacks).toEqual(lack && expect.stringContaining(lack));
});

type Tasks = readonly (readonly [game: string, ...unknown[]])[];
/**
 * Answers in the order of the tasks, one answer for each. Only 5009 gets the doors under test; an
 * empty object closes nothing for the other games.
 */
const closing = (doors: ClosedDoors) => async (tasks: Tasks) => tasks.map(([game]) => (game === '5009' ? doors : {}));

test.each<[why: string, doors: ClosedDoors, page: object, told: string, playedIn: readonly string[]]>([
  ['opens everywhere', {}, marlPage('theirs'), '', ['browser', 'app']],
  [
    'has a page without its script',
    {},
    marlPage('<script src="a.js"></script>'),
    '5009/a.js, so its game plays in the app alone',
    ['app'],
  ],
  [
    'has no page',
    {},
    marl({ ...SOUND, rawAssets: { assets: {} } }),
    'has no page (migration/marl/5009/index.html)',
    ['app'],
  ],
  [
    'has art that the app can’t use',
    { inApp: 'NO_SEA' },
    marlPage('theirs'),
    'in the app (NO_SEA). Its game plays in the browser alone',
    ['browser'],
  ],
  [
    'could not be tried',
    { unknown: 'no memory' },
    marlPage('theirs'),
    'See whether its game opens',
    ['browser', 'app'],
  ],
  ['neither can open', { inApp: 'NO_SEA' }, marlPage('<script src="a.js"></script>'), 'opens no room (NO_SEA)', []],
  ['has a world that nobody shares', { everywhere: 'NO_WORLD' }, marlPage('theirs'), 'opens no room (NO_WORLD)', []],
])('a package that %s is published for whom it opens', async (_why, doors, files, told, playedIn) => {
  put('real/5009', files as Record<string, unknown>);
  // A whole package beside the faulty one shows that a fault of 5009 costs 7001 nothing: it may
  // add no sentence below and may not be among the lost games.
  put('real/7001', WHOLE_7001);
  const report = await checkPackages(closing(doors));
  const { refusals, warnings } = report;
  // The sentence may stand in either list, so both are searched as one text.
  expect([...refusals, ...warnings].join()).toContain(told);
  // A refused package gets no warning on top of its refusal, and one with two closed doors still
  // gets a single sentence.
  expect(refusals.length + warnings.length).toBe(told ? 1 : 0);
  const site = path.join(home, 'site');
  put('site', {
    'subgames.json': { games: publishReleases('', { pages: new Map(), adapters: new Map() }, site, report) },
  });
  // Players of a site that has had both games everywhere lose the rest.
  const games = [5009, 7001].map((sourceId) => ({ sourceId, gameId: `${sourceId}`, entry: 'index.html' }));
  // The site served so far offers both games to every client, so whatever the new list withholds
  // counts as lost.
  put('served', { 'subgames.json': { games } });
  // For a game played in the app alone this leaves `browser`, and the loss reads "5009 in the
  // browser". One that opens nowhere is lost twice, browser first.
  const lost = ['browser', 'app'].filter((client) => !playedIn.includes(client));
  expect(lostGames(site, path.join(home, 'served'), [])).toEqual(lost.map((client) => `5009 in the ${client}`));
});

// The first look can't try the game, so the second checks again under the same stamp. The third
// finds a settled report and makes no call, which leaves the count at 2. The new stamp `b` then
// brings it to 3.
test('the check is made again for packages that have changed, and while one could not be tried', async () => {
  put('real/5009', marlPage('theirs'));
  const file = path.join(home, 'report.json');
  let doors: ClosedDoors = { unknown: 'no memory' };
  // `closing(doors)` is evaluated at each call, so the new value of `doors` reaches the next
  // check.
  const check = vi.fn(() => checkPackages(closing(doors)));
  const look = (stamp: string) => lastReport(file, stamp, check);
  await look('a');
  doors = { inApp: 'NO_SEA' };
  const report = await look('a');
  // The elements are evaluated in order, so the count is read after the third look has ended.
  expect([await look('a'), check.mock.calls.length]).toEqual([report, 2]);
  expect([...report.inBrowserAlone]).toEqual(['5009']);
  await look('b');
  expect(check).toHaveBeenCalledTimes(3);
});

test('clients never see a broken file, nor a folder that belongs to no game', async () => {
  const broken = 'migration/marl/5009/res/import/ab/ab-2.json';
  // The JSON breaks off in the middle, and the settings name no such pack. The file is found
  // broken because all files are read, not just the listed ones.
  put('real/5009', { ...marl(SOUND), [broken]: '[{"__ty' });
  put('real/7002', { 'meta.json': '' });
  const site = path.join(home, 'site');
  const report = await checkPackages(closing({}));
  expect(report.refusals).toEqual([expect.stringContaining('7002 belongs to no game')]);
  const releases = publishReleases('', { pages: new Map(), adapters: new Map() }, site, report);
  // The package of 5009 lacks its sound and has a broken file, yet is published; only the refused
  // folder yields no release.
  expect(releases.map(({ gameId }) => gameId)).toEqual(['5009']);
  const published = (file: string) => existsSync(path.join(site, releases[0]!.baseUrl, file));
  // The settings are looked for as well, to show that the release has its files and that the
  // broken one alone was left out.
  expect([broken, 'migration/marl/5009/src/settings.js'].map(published)).toEqual([false, true]);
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
  // `four` is four bytes long, which is the 4 expected beside `lib/zip.js` below.
  put('real/14003', { 'vosk/14003/index.html': 'theirs', 'vosk/14003/lib/zip.js': 'four' });
  // Each page is paired with the files that come with it, by path; here that is just the page
  // itself.
  const pages = ['14003', '38003'].map(
    (game) => [`vosk/${game}/index.html`, new Map([[`vosk/${game}/index.html`, 'ours']])] as const,
  );
  const adapters = new Map([
    ['vosk/14003/adapter.js', 'adapter'],
    ['vosk/38003/adapter.js', 'adapter'],
  ]);
  const site = path.join(home, 'site');
  const releases = publishReleases(path.join(home, 'samples'), { pages: new Map(pages), adapters }, site);
  // Gives `undefined` for a file that wasn't released, so absence can be compared like any
  // content.
  const read = (game: string, file: string) => {
    const released = path.join(site, releases.find(({ gameId }) => gameId === game)!.baseUrl, file);
    return existsSync(released) ? readFileSync(released, 'utf8') : undefined;
  };
  expect([read('7001', 'dragon7001/meta.json'), read('7001', 'dragon7001/.DS_Store')]).toEqual(['real', undefined]);
  // Samples and real files are never mixed within a game: `art.png` exists only in the sample of
  // 14003 and so is absent. The package's own page wins over ours, while the adapter is added to
  // it.
  expect(['index.html', 'adapter.js', 'art.png'].map((file) => read('14003', `vosk/14003/${file}`))).toEqual([
    'theirs',
    'adapter',
    undefined,
  ]);
  // Paths in this list count from the page's folder.
  expect(read('14003', 'vosk/14003/page-scripts.json')).toBe('[["lib/zip.js",4]]');
  expect(read('38003', 'vosk/38003/index.html')).toBe('ours');
});

test('the hall waits for what a game’s first page begins with, and for nothing that a package’s own page may never read', () => {
  // The first name is the page, the others its scripts. The page is among its own files too.
  const page = (name: string, ...scripts: string[]) => {
    const files = [name, ...scripts].map((file) => `vosk/14003/${file}`);
    return [files[0]!, new Map(files.map((file) => [file, '']))] as const;
  };
  const pages = new Map([page('lobby.html', 'both.js', 'lobby.js'), page('index.html', 'both.js', 'room.js')]);
  // Long enough that `large.json` stays out of the parcel, while `small.json` and `tiny.json` go
  // into it.
  const large = 'x'.repeat(5000);
  const art = Object.fromEntries(['small', 'tiny'].map((name) => [`vosk/14003/assets/main/import/${name}.json`, {}]));
  const files = { ...art, 'vosk/14003/assets/main/import/large.json': { large }, 'vosk/14003/art.png': PICTURE };
  // The second call adds to the folder that the first has filled, so its package holds the same
  // art and, besides, a page and a script of its own.
  const waitedFor = (own: object) => {
    put('real/14003', { ...files, ...own });
    const site = path.join(home, 'site');
    const [release] = publishReleases('', { pages, adapters: new Map() }, site);
    const manifest = JSON.parse(readFileSync(path.join(site, release!.manifestUrl), 'utf8')) as {
      files: SubgameFile[];
    };
    return ['lobby', 'room'].map((asker) =>
      manifest.files.filter((file) => file.page === asker).map((file) => path.basename(file.path)),
    );
  };
  // `both.js` belongs to both pages and counts for the lobby, which comes first. The two small
  // files are waited for as `parcel.bin`, and `art.png` for neither page.
  expect(waitedFor({})).toEqual([['large.json', 'both.js', 'lobby.js', 'parcel.bin'], ['room.js']]);
  // With the package's own page just its script is waited for. Which data that page reads isn't
  // known, so even `large.json` is left out.
  expect(waitedFor({ 'vosk/14003/index.html': 'theirs', 'vosk/14003/lib/engine.js': '' })).toEqual([['engine.js'], []]);
});

test.each([
  {
    whose: 'ours where it can read the bundles',
    told: { suffixes: { import: {}, native: {} } },
    settings: {},
    page: true,
  },
  {
    whose: 'none that would find no settings',
    told: { suffixes: { import: {}, native: {} } },
    settings: undefined,
    page: false,
  },
  { whose: 'none where the bundles tell no endings', told: {}, settings: {}, page: false },
])('a package without a page gets $whose', async ({ told, settings, page }) => {
  const config = { uuids: [], paths: {}, types: [], packs: {}, versions: { import: [], native: [] } };
  // An empty settings object is truthy and is written as `{}`; `undefined` spreads to nothing, so
  // that case has no settings file at all.
  put('real/14003', {
    'vosk/14003/remote/Quillvane/config.5e6f7.json': { ...config, ...told },
    ...(settings && { 'vosk/14003/src/settings.0c1d2.json': settings }),
  });
  const pages = new Map([['vosk/14003/index.html', new Map([['vosk/14003/index.html', 'ours']])]]);
  const report = await checkPackages(closing({}));
  const [release] = publishReleases('', { pages, adapters: new Map() }, path.join(home, 'site'), report);
  // With our page there is no warning and the entry is that page. Without it there is exactly one
  // warning, and the entry is no HTML file.
  expect([report.warnings.length, release!.entry.endsWith('.html')]).toEqual([page ? 0 : 1, page]);
});

// The released folder becomes the package again, with the `parcel.bin` made for it. One file in it
// then changes, so a parcel taken over from the copy would give `carp` instead of `pike`.
test('a release that is copied, changed and published again has a new parcel, and its game keeps a file of that name', () => {
  const publish = () => {
    const site = path.join(home, 'site');
    const [release] = publishReleases('', { pages: new Map(), adapters: new Map() }, site);
    return path.join(site, release!.baseUrl);
  };
  // `parcel-1.bin` is a file of the game's own that happens to be named like a parcel, and it has
  // to come through both publications unchanged.
  put('real/7001', { 'dragon7001/meta.json': META, 'dragon7001/fish.json': 'carp', 'dragon7001/parcel-1.bin': 'own' });
  const released = publish();
  // Copying merges into a folder that exists, so the first package is removed to leave nothing but
  // released files.
  rmSync(path.join(home, 'real/7001'), { recursive: true });
  cpSync(released, path.join(home, 'real/7001'), { recursive: true });
  put('real/7001', { 'dragon7001/fish.json': 'pike' });
  const again = path.join(publish(), 'dragon7001');
  const { files } = unpackParcel(new Uint8Array(readFileSync(path.join(again, 'parcel.bin'))));
  expect(Buffer.from(files.get('fish.json')!).toString()).toBe('pike');
  // The old parcel must not be packed into the new one as if it were one of the game's files.
  expect([files.has('parcel.bin'), readFileSync(path.join(again, 'parcel-1.bin'), 'utf8')]).toEqual([false, 'own']);
});
