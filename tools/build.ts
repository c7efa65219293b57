import { cpSync, existsSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { build } from 'vite';
import { packApp } from './app-package';
import { DEVELOP_PAGE, publishDevelopPage } from './develop-page';
import { publishLoadingArt } from './loading-art';
import { buildPages, type PageFiles } from './pages';
import { publishReleases, sha256 } from './releases';
import { root, stampOf, unlessStamped } from './stamp';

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

/** Builds the page and publishes art and game packages beside it, unless nothing has changed. Returns the build's id. */
export async function buildSite(site = SITE): Promise<string> {
  const idFile = path.join(site, 'build.json');
  await unlessStamped(path.join(site, '.stamp'), stampOf([...SOURCES, 'dist/assets/.stamp']), async () => {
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
    writeFileSync(idFile, JSON.stringify({ id: stampBuild(site, await buildPages(settings)) }));
  });
  return (JSON.parse(readFileSync(idFile, 'utf8')) as { id: string }).id;
}

const namesIn = (folder: string) => (existsSync(folder) ? readdirSync(folder) : []);

/** Game packages stay: they are named by their content and take longest to copy. */
function clear(site: string): void {
  for (const entry of namesIn(site)) if (entry !== '__games') rmSync(path.join(site, entry), { recursive: true });
}

/** Page, release index and server must name the same build, or the page would reload for ever and open no game. */
function stampBuild(site: string, pages: ReadonlyMap<string, PageFiles>): string {
  const players = new Map([...pages].filter(([page]) => page !== DEVELOP_PAGE));
  const games = publishReleases(path.join(ASSETS, 'games'), players, site);
  publishDevelopPage(pages.get(DEVELOP_PAGE), games, site);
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
