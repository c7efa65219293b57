import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { build, type InlineConfig, type Rollup } from 'vite';
import { engineOfPage } from './engine-of-page';
import { root } from './stamp';

/** Files by their paths in a game's package. */
export type PageFiles = Map<string, string | Uint8Array>;

/** Where the pages of the hosted games have their sources, each in the folder that it has in its package. */
export const PAGE_FOLDERS = ['vosk', 'migration'];

const TOLMO = 'v2/client/vosk-tolmo-adapter/index.ts';
const PELKO = 'v2/client/vosk-pelko-adapter/index.ts';
const LOBBY = 'v2/client/vosk-lobby-renderer/index.ts';

/**
 * By which the client takes part in a hosted game's page: the page's last script. Each is one module that finds the game's
 * engine and scripts through the page, so it serves our samples and a real package alike.
 */
const ADAPTERS: Readonly<Record<string, string>> = {
  'vosk/14003/vosk-tolmo-adapter.js': TOLMO,
  'vosk/14003/vosk-lobby-renderer.js': LOBBY,
  'vosk/brann/vosk-tolmo-adapter.js': TOLMO,
  'vosk/brann/vosk-lobby-renderer.js': LOBBY,
  'vosk/38003/vosk-pelko-adapter.js': PELKO,
  'vosk/38003/vosk-lobby-renderer.js': LOBBY,
  'migration/corvo/21008/mirror-corvo-room.js': 'migration/corvo/21008/client/index.ts',
  'migration/7011/mirror7011-room.js': 'migration/7011/room.ts',
  'migration/7011/mirror7011-selector.js': 'migration/7011/selector.ts',
  'migration/7011/mirror7011-preview.js': 'migration/7011/preview.ts',
  'migration/7011/mirror7011-authority.js': 'migration/7011/authority.ts',
};

/** Where the exit of game 21008 leads. */
const PLAIN_PAGES = ['migration/corvo/21008/exit.html'];

/** What needs no building. */
const plainFiles = () => [...PLAIN_PAGES, ...PAGE_FOLDERS.flatMap((folder) => filesIn(folder, '.js'))];

/** Where the adapters lie in the games' packages. */
export const adapterNames = () => [...plainFiles(), ...Object.keys(ADAPTERS)];

/** The adapters by their places, with the plain scripts and pages that go with them. */
export async function buildAdapters(settings: InlineConfig): Promise<PageFiles> {
  const sources = [...new Set(Object.values(ADAPTERS))];
  const built = new Map(
    await Promise.all(sources.map(async (source) => [source, await buildModule(settings, source)] as const)),
  );
  return new Map([
    ...plainFiles().map((file) => [file, readFileSync(path.join(root, file), 'utf8')] as const),
    ...Object.entries(ADAPTERS).map(([file, source]) => [file, built.get(source)!] as const),
  ]);
}

/** Our own files below a folder, from the root on. */
export function filesIn(folder: string, ending: string): string[] {
  if (!existsSync(path.join(root, folder))) return [];
  return readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' })
    .map((file) => `${folder}/${file.replaceAll('\\', '/')}`)
    .filter((file) => file.endsWith(ending));
}

async function buildModule(settings: InlineConfig, source: string): Promise<string> {
  const rollupOptions: Rollup.RollupOptions = {
    input: source,
    preserveEntrySignatures: 'strict',
    output: { codeSplitting: false },
  };
  const { output } = (await build({
    ...settings,
    root,
    base: './',
    build: { write: false, modulePreload: { polyfill: false }, rollupOptions },
    plugins: [engineOfPage],
  })) as Rollup.RollupOutput;
  return output[0].code;
}
