/*
 * Builds the client's site: it has the content drawn, the real packages checked, the pages built
 * with Vite, and the art and games laid beside them. One claim covers the whole run, so a second
 * process waits and can then find the work done. The check's report comes before the site, because
 * its findings enter the site's stamp and go on to the publishing of the games.
 */
import { cpSync, existsSync, mkdirSync, readdirSync, rmSync } from 'node:fs';
import path from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { build, mergeConfig } from 'vite';
import { claimFile } from '../authority/accounts/claim-file';
import { makeContent } from '../content/main';
import { realPackage, realPackages } from '../content/real-packages';
import { codeOf } from '../v2/src/primitives';
import { buildAdapters } from './adapters';
import { packApp } from './app-package';
import { DEVELOP_PAGE, publishDevelopPage } from './develop-page';
import { publishLoadingArt } from './loading-art';
import { lastReport } from './check/last-report';
import type { PackageReport } from './check/package-check';
import { buildPages } from './pages';
import { publishReleases, type HostedPages } from './releases';
import { buildOf, nameBuild, replaceSite } from './site';
import { root, stampOf, unlessStamped } from './stamp';
import { wholeFiles } from './whole-files';

export const SITE = path.join(root, 'dist/web');
const ASSETS = path.join(root, 'dist/assets');
/**
 * Both stamps, the report's and the site's, are made from these and the package folders.
 */
const SOURCES = [
  'authority/published-worlds.ts',
  'files',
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

export interface Site extends Pick<PackageReport, 'refusals' | 'untried'> {
  /** The build's. */
  readonly id: string;
}

/** Draws and builds what has changed. Of several processes one works, and the others wait. */
export async function makeSite(site = SITE): Promise<Site> {
  const release = await claimBuild();
  try {
    // Has to be over before buildSite, which copies from dist/assets and counts the stamp there in
    // its own.
    await makeContent();
    const packages = realPackages().map((game) => realPackage(game)!);
    const report = await lastReport(`${site}.packages.json`, stampOf([...SOURCES, ...packages]));
    await buildSite(site, packages, report);
    // Last, where it is read, and each time.
    const { refusals, warnings, untried } = report;
    for (const warning of warnings) console.error(warning);
    for (const refusal of refusals) console.error(`${refusal} It is left out.`);
    // Read from the site itself, so there is an id also when the stamp matched and nothing was
    // built.
    return { id: buildOf(site), refusals, untried };
  } finally {
    await release();
  }
}

async function claimBuild(): Promise<() => Promise<void>> {
  mkdirSync(path.join(root, 'dist'), { recursive: true });
  for (let isWaiting = false; ; isWaiting = true) {
    try {
      // The await matters: without it a rejected claim would pass by this catch, and nobody would
      // wait.
      return await claimFile(path.join(root, 'dist/build'));
    } catch (error) {
      // Only a claim that another holds is worth another try; any other error would come back for
      // ever.
      if (codeOf(error) !== 'DATA_FILE_IN_USE') throw error;
      if (!isWaiting) console.error('Waiting for another process that builds the client …');
      await setTimeout(500);
    }
  }
}

/** Builds the pages with art and game packages beside them. Until all of it is there, the folder holds the site before. */
async function buildSite(site: string, packages: readonly string[], report: PackageReport): Promise<void> {
  const { TIDEWYN_7011_LAYER_DIAGNOSTIC: panel, VITE_DESKTOP_APP: desktop, VITE_SERVER_ORIGIN: server } = process.env;
  const sources = stampOf([...SOURCES, 'dist/assets/.stamp', ...packages]);
  // A package that could not be tried is checked again, so these may change while the sources stay
  // the same.
  const found = [...report.unusable, ...report.inBrowserAlone];
  // An unset variable leaves its place empty: with only desktop set to 1, two spaces and the 1
  // follow the sources.
  const stamp = [sources, panel, desktop, server, ...found].join(' ');
  await unlessStamped(path.join(site, '.stamp'), stamp, async () => {
    console.error('Building the client …');
    const next = `${site}.next`;
    // A build that was stopped may have left files here, and Vite is told not to empty the folder.
    rmSync(next, { recursive: true, force: true });
    const settings = { configFile: path.join(root, 'vite.config.ts'), logLevel: 'warn' } as const;
    const client = (outDir: string) =>
      mergeConfig(wholeFiles(), { ...settings, build: { outDir, emptyOutDir: false } });
    await build(client(next));
    await build({ ...client(path.join(next, 'app')), root: path.join(root, 'v2/native-client/page'), base: '/app/' });
    for (const entry of existsSync(ASSETS) ? readdirSync(ASSETS) : []) {
      // Games and loading art are published by steps of their own, and the site gets its own
      // .stamp.
      if (entry !== 'games' && entry !== 'loading' && entry !== '.stamp') {
        cpSync(path.join(ASSETS, entry), path.join(next, entry), { recursive: true });
      }
    }
    publishLoadingArt(ASSETS, next);
    const adapters = await buildAdapters(settings);
    publishGames(next, { pages: await buildPages(settings, adapters), adapters }, report);
    replaceSite(next, site);
  });
}

function publishGames(site: string, { pages, adapters }: HostedPages, report: PackageReport): void {
  // The develop page is kept from the releases; it is published below, only while 7011 has no real
  // package.
  const players = new Map([...pages].filter(([page]) => page !== DEVELOP_PAGE));
  const games = publishReleases(path.join(ASSETS, 'games'), { pages: players, adapters }, site, report);
  if (!realPackage(7011)) publishDevelopPage(pages.get(DEVELOP_PAGE), games, site);
  packApp(games, site);
  nameBuild(site, games);
}
