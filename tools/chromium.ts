import { execFileSync } from 'node:child_process';
import { accessSync, constants, existsSync, mkdirSync, mkdtempSync, readFileSync, renameSync, rmSync } from 'node:fs';
import path from 'node:path';
import type { LaunchOptions } from 'playwright-core';
import { root } from './stamp.ts';

/** Draws WebGL on the processor, so that a machine without a graphics card shows the same picture. */
const CHROMIUM_FLAGS = [
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--ignore-gpu-blocklist',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-quic',
  '--autoplay-policy=no-user-gesture-required',
];

/** What players' browsers have on and a plain build has not. A frame's document, for one, lies in a part of the cache of its own. */
const PLAYERS_FEATURES = [
  'SplitCacheByNetworkIsolationKey',
  'PartitionConnectionsByNetworkIsolationKey',
  'ThirdPartyStoragePartitioning',
  'PlzDedicatedWorker',
  'PaintHolding',
];

/** Of lists of features the last one counts: these take the place of Playwright's, which switches off some of the above. */
const FEATURE_FLAGS = [
  `--enable-features=${[...PLAYERS_FEATURES, 'CDPScreenshotNewSurface'].join()}`,
  '--disable-features=HttpsUpgrades,MediaRouter,OptimizationHints,SuppressFullscreenFromUnfocusedView,Translate',
];

/** By which Playwright lets a hidden tab go on as if it were seen. */
const WAKEFUL_FLAGS = [
  '--disable-background-timer-throttling',
  '--disable-backgrounding-occluded-windows',
  '--disable-renderer-backgrounding',
];

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

/**
 * How to start the browser as players have it: the one that TIDEWYN_CHROMIUM names, else the first on the PATH, else the one inside the npm package. That
 * one is made for Linux on x86-64; elsewhere Chrome is taken from its usual place.
 */
export async function chromiumOptions(): Promise<LaunchOptions> {
  const options = { args: [...CHROMIUM_FLAGS, ...FEATURE_FLAGS], ignoreDefaultArgs: WAKEFUL_FLAGS };
  const named = process.env.TIDEWYN_CHROMIUM;
  if (named) return { ...options, executablePath: named };
  for (const folder of (process.env.PATH ?? '').split(path.delimiter)) {
    for (const name of NAMES) {
      const file = path.join(folder, name);
      if (runnable(file)) return { ...options, executablePath: file };
    }
  }
  if (process.platform !== 'linux' || process.arch !== 'x64') return { ...options, channel: 'chrome' };
  return { ...options, executablePath: unpackedChromium() };
}

/** Unpacks the package's browser once. It gets its name when it is whole: others may look for it, and a start may be cut off. */
function unpackedChromium(): string {
  const about = path.join(root, 'node_modules/@sparticuz/chromium/package.json');
  const { version } = JSON.parse(readFileSync(about, 'utf8')) as { version: string };
  const home = path.join(root, `.cache/chromium-${version}`);
  if (!existsSync(home)) {
    mkdirSync(path.dirname(home), { recursive: true });
    const draft = mkdtempSync(`${home}-`);
    // The package unpacks into the folder for temporary files, and takes whatever lies there for its browser.
    const unpack = `import('@sparticuz/chromium').then(({ default: packed }) => packed.executablePath())`;
    try {
      execFileSync(process.execPath, ['-e', unpack], { cwd: root, env: { ...process.env, TMPDIR: draft } });
      renameSync(draft, home);
    } catch (error) {
      // Another process may have been faster.
      if (!existsSync(home)) throw error;
    } finally {
      rmSync(draft, { recursive: true, force: true });
    }
  }
  return path.join(home, 'chromium');
}

function runnable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
