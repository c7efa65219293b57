/*
 * Starts the game on its page. Loading the script only puts its functions there; the work begins
 * when `boot` is called, which hands a failure to the page's `notifyError`. The start takes the
 * build settings, loads scripts and bundles, registers the game, starts the engine and opens the
 * first scene. The engine, `gameSetting` and the build settings must be on the page by then.
 */
import type * as Engine from '../../../../hosted/engine';
import { CORVO_PLANE } from '../../../../v2/src/mirror-corvo/geometry';
import type { GamePage } from '../game/page';
import type { BuildSettings } from './src/settings.b5097';

/** What the start finds on the page, and puts there. */
interface BootPage extends GamePage {
  readonly cc: typeof Engine;
  _CCSettings?: BuildSettings;
  enableLog?: boolean;
  cdnResUrl: string;
  callLog?(record: string): void;
}

const page = globalThis as unknown as BootPage;
const SOURCE = 'main.46d87';
const logBeginTime = Date.now();

function callbackLog(src: string, msg: string, errorCode = Number.NaN): void {
  const { gameId, version } = page.gameSetting;
  const timeConsuming = `${(Date.now() - logBeginTime) / 1000} s`;
  // JSON has no NaN, so a record without an error code carries null.
  page.callLog?.(JSON.stringify({ src, msg, errorCode, version: version[gameId] ?? 'unknown', timeConsuming }));
}

function mainlog(msg: string, isCalllog = false): void {
  if (page.enableLog) console.log(`[${SOURCE}] ${msg}`);
  if (isCalllog) callbackLog(SOURCE, msg);
}

function getBundleRootUrl(): string {
  const { cdnResUrl } = page;
  const { protocol, host } = location;
  return cdnResUrl.includes('http') ? `${cdnResUrl}assets/` : `${protocol}//${host}${cdnResUrl}assets/`;
}

/** Loads what the game is made of and runs its first scene. */
function boot(): void {
  mainlog('boot', true);
  run().catch((error: unknown) => {
    mainlog(`boot failed: ${String(error)}`, true);
    // Nothing goes on without what is missing, so nobody is kept waiting.
    page.notifyError(error);
  });
}

async function run(): Promise<void> {
  const settings = page._CCSettings!;
  delete page._CCSettings;
  const { assetManager, director, game, macro, view } = page.cc;
  const root = getBundleRootUrl();
  const { cdnLibsUrl } = page.gameSetting;
  // With a library address only the file name is kept, "gsx.1.0.js" of
  // "assets/script/libs/plugins/gsx.1.0.js"; without one the whole path stays, below "src/".
  const addressOf = (script: string) =>
    cdnLibsUrl ? `${cdnLibsUrl}${script.split(/[/\\]/).at(-1)}` : `${page.cdnResUrl}src/${script}`;
  const load = (bundle: string) => {
    mainlog(`bundle ${bundle}`, true);
    return assetManager.openBundle(root + bundle);
  };
  // Set before the first bundle is opened, so that no bundle is asked for without its version.
  assetManager.versions = settings.bundleVers;
  // The browser shares its connections out by itself; these are the game's own limits.
  const limit = /Android/.test(navigator.userAgent) ? { maxConcurrency: 4, maxRequestsPerFrame: 3 } : {};
  Object.assign(assetManager.downloader, limit);
  const roots = ['internal', ...(settings.hasResourcesBundle ? ['resources'] : [])];
  // These load side by side; "main" waits until all of them are there.
  await Promise.all([assetManager.loadScripts(settings.jsList.map(addressOf)), ...roots.map(load)]);
  await load('main');
  // Imported here and not at the top, so that this script doesn't evaluate the game's modules
  // before the bundles are open.
  const { registerGame } = await import('../game/modules');
  registerGame();

  const screen = { designResolution: CORVO_PLANE, orientation: 'auto' };
  await game.init({ overrideSettings: { screen, profiling: { showFPS: settings.debug === true } } });
  view.setOrientation(macro.ORIENTATION_AUTO);
  game.run();
  const scene = settings.launchScene.replace(/^db:\/\/assets\/|\.fire$/g, '');
  mainlog(`scene ${scene}`, true);
  // The scene answers through its callback and isn't awaited, so its error wouldn't reach the
  // catch in `boot` and is reported here.
  director.loadScene(scene, (error) => (error ? page.notifyError(error) : mainlog('running', true)));
}

Object.assign(page, {
  callbackLog,
  mainlog,
  getBundleRootUrl,
  boot,
  logBeginTime,
  cdnResUrl: page.gameSetting.cdnResUrl,
});
mainlog('loaded', true);
