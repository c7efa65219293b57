import { createHash } from 'node:crypto';
import { cpSync, existsSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { build } from 'vite';
import { publishReleases } from './releases';
import { root, stampOf, unlessStamped } from './stamp';

export const SITE = path.join(root, 'dist/web');
const ASSETS = path.join(root, 'dist/assets');
const BUILD_ID = '__BUILD_ID__';
const SOURCES = ['engine', 'v2', 'client', 'vosk', 'migration', 'tools', 'vite.config.ts', 'package-lock.json'];

/** Builds the page, publishes the art and the game packages beside it, and gives all of them one build id. */
export async function buildSite(): Promise<void> {
  const stamp = stampOf([...SOURCES, 'dist/assets/.stamp']);
  await unlessStamped(path.join(SITE, '.stamp'), stamp, async () => {
    for (const entry of existsSync(SITE) ? readdirSync(SITE) : []) {
      if (entry !== '__games') rmSync(path.join(SITE, entry), { recursive: true });
    }
    await build({ configFile: path.join(root, 'vite.config.ts'), logLevel: 'warn' });
    for (const entry of existsSync(ASSETS) ? readdirSync(ASSETS) : []) {
      if (entry !== 'games' && entry !== '.stamp') {
        cpSync(path.join(ASSETS, entry), path.join(SITE, entry), { recursive: true });
      }
    }
    const games = publishReleases(path.join(ASSETS, 'games'), SITE);

    const page = path.join(SITE, 'index.html');
    const html = readFileSync(page, 'utf8');
    const id = createHash('sha256').update(html).update(JSON.stringify(games)).digest('hex').slice(0, 20);
    writeFileSync(page, html.replaceAll(BUILD_ID, id));
    writeFileSync(
      path.join(SITE, 'subgames.json'),
      JSON.stringify({ schema: 'tidewyn-subgames-v1', releaseId: id, games }),
    );
    writeFileSync(path.join(SITE, 'build.json'), JSON.stringify({ id }));
  });
}

export const builtId = (): string =>
  (JSON.parse(readFileSync(path.join(SITE, 'build.json'), 'utf8')) as { id: string }).id;
