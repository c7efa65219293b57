import { cpSync, existsSync, mkdirSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { build } from 'vite';
import { claimFile } from '../authority/accounts/claim-file';
import { makeContent } from '../content/main';
import { realPackage, realPackages } from '../content/real-packages';
import { codeOf } from '../v2/src/primitives';
import { buildAdapters } from './adapters';
import { packApp } from './app-package';
import { DEVELOP_PAGE, publishDevelopPage } from './develop-page';
import { publishLoadingArt } from './loading-art';
import { packageFault } from './package-check';
import { buildPages } from './pages';
import { publishReleases, sha256, type HostedPages } from './releases';
import { root, stampOf, unlessStamped } from './stamp';
import { stopWith } from './stop-with';

export const SITE = path.join(root, 'dist/web');
const ASSETS = path.join(root, 'dist/assets');
const SOURCES = [
  'engine',
  'models',
  'v2',
  'client',
  'hosted',
  'vosk',
  'migration',
  'tools',
  'vite.config.ts',
  'package-lock.json',
];

/** Draws and builds what has changed, and returns the build's id. Of several processes one works, and the others wait. */
export async function makeSite(site = SITE): Promise<string> {
  const fault = packageFault();
  if (fault) stopWith(fault);
  const release = await claimBuild();
  try {
    await makeContent();
    return await buildSite(site);
  } finally {
    await release();
  }
}

async function claimBuild(): Promise<() => Promise<void>> {
  mkdirSync(path.join(root, 'dist'), { recursive: true });
  for (let isWaiting = false; ; isWaiting = true) {
    try {
      return await claimFile(path.join(root, 'dist/build'));
    } catch (error) {
      if (codeOf(error) !== 'DATA_FILE_IN_USE') throw error;
      if (!isWaiting) console.error('Waiting for another process that builds the client …');
      await setTimeout(500);
    }
  }
}

/** Builds the page and publishes art and game packages beside it. */
async function buildSite(site: string): Promise<string> {
  const idFile = path.join(site, 'build.json');
  const packages = realPackages().map((game) => realPackage(game)!);
  await unlessStamped(path.join(site, '.stamp'), stampOf([...SOURCES, 'dist/assets/.stamp', ...packages]), async () => {
    console.error('Building the client …');
    clear(site);
    const settings = { configFile: path.join(root, 'vite.config.ts'), logLevel: 'warn' } as const;
    await build({ ...settings, build: { outDir: site, emptyOutDir: false } });
    const app = { root: path.join(root, 'v2/native-client/page'), base: '/app/' };
    await build({ ...settings, ...app, build: { outDir: path.join(site, 'app'), emptyOutDir: false } });
    for (const entry of namesIn(ASSETS)) {
      if (entry !== 'games' && entry !== 'loading' && entry !== '.stamp') {
        cpSync(path.join(ASSETS, entry), path.join(site, entry), { recursive: true });
      }
    }
    publishLoadingArt(ASSETS, site);
    const adapters = await buildAdapters(settings);
    const pages = await buildPages(settings, adapters);
    writeFileSync(idFile, JSON.stringify({ id: stampBuild(site, { pages, adapters }) }));
  });
  return (JSON.parse(readFileSync(idFile, 'utf8')) as { id: string }).id;
}

const namesIn = (folder: string) => (existsSync(folder) ? readdirSync(folder) : []);

/** Game packages stay: they are named by their content and take longest to copy. */
function clear(site: string): void {
  for (const entry of namesIn(site)) if (entry !== '__games') rmSync(path.join(site, entry), { recursive: true });
}

/** Page, release index and server must name the same build, or the page would reload for ever and open no game. */
function stampBuild(site: string, { pages, adapters }: HostedPages): string {
  const players = new Map([...pages].filter(([page]) => page !== DEVELOP_PAGE));
  const games = publishReleases(path.join(ASSETS, 'games'), { pages: players, adapters }, site);
  if (!realPackage(7011)) publishDevelopPage(pages.get(DEVELOP_PAGE), games, site);
  packApp(games, site);
  const page = path.join(site, 'index.html');
  const html = readFileSync(page, 'utf8');
  const id = sha256(html + JSON.stringify(games)).slice(0, 20);
  const build = `<script>window.__TIDEWYN_BUILD__ = ${JSON.stringify({ id })};</script>`;
  writeFileSync(page, html.replace('<head>', `<head>\n    ${build}`));
  writeFileSync(
    path.join(site, 'subgames.json'),
    JSON.stringify({ schema: 'tidewyn-subgames-v1', releaseId: id, games }),
  );
  return id;
}
