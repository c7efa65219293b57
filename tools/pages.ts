import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { build, normalizePath, type InlineConfig, type Rollup } from 'vite';
import { root } from './stamp';

/** Files by their paths in a game's package. */
export type PageFiles = Map<string, string | Uint8Array>;

const FOLDERS = ['vosk', 'migration'];
/** Holds the scripts that a page fetches by itself, by fixed names. */
const SERVED = '/served/';

/**
 * Builds the pages of the hosted games, all at once, so that what they share is one file. Gives the files of each page by
 * the page's path, which is the same in its game's package as here.
 */
export async function buildPages(settings: InlineConfig): Promise<Map<string, PageFiles>> {
  const pages = FOLDERS.flatMap((folder) => filesIn(folder, '.html'));
  const served = FOLDERS.flatMap((folder) => filesIn(folder, '.ts')).filter((file) => file.includes(SERVED));
  const input = [...pages, ...served].map((file) => path.join(root, file));
  const entryFileNames = ({ facadeModuleId }: Rollup.PreRenderedChunk) =>
    servedName(facadeModuleId) ?? 'assets/[name]-[hash].js';
  // A page's first script prepares what the shared ones look for as they begin.
  const rollupOptions = { input, output: { strictExecutionOrder: true, entryFileNames } };
  const { output } = (await build({
    ...settings,
    root,
    base: './',
    // The stand-in for browsers that can't preload modules fetches them, which the guards of some pages refuse.
    build: { write: false, modulePreload: { polyfill: false }, rollupOptions },
  })) as Rollup.RollupOutput;
  return new Map(pages.map((page) => [page, filesOf(page, output)]));
}

function filesIn(folder: string, ending: string): string[] {
  if (!existsSync(path.join(root, folder))) return [];
  return readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' })
    .map((file) => `${folder}/${file.replaceAll('\\', '/')}`)
    .filter((file) => file.endsWith(ending));
}

/** The page asks for a script of that folder by the script's own name, from the page. */
function servedName(file: string | null): string | undefined {
  const own = file && path.relative(root, file).replaceAll('\\', '/');
  return own && own.includes(SERVED) ? own.replace(SERVED, '/').replace(/\.ts$/, '.js') : undefined;
}

/** The page and all that it loads, now or later. */
function filesOf(page: string, output: Rollup.RollupOutput['output']): PageFiles {
  const built = new Map(output.map((file) => [file.fileName, file]));
  const files: PageFiles = new Map();
  const add = (name: string) => {
    const file = built.get(name);
    // The older kind of font files, which no browser asks for that reads the newer one.
    if (!file || files.has(name) || name.endsWith('.woff')) return;
    files.set(name, file.type === 'chunk' ? file.code : file.source);
    const { importedAssets = [], importedCss = [] } = file.viteMetadata ?? {};
    const scripts = file.type === 'chunk' ? [...file.imports, ...file.dynamicImports] : [];
    for (const each of [...scripts, ...importedAssets, ...importedCss]) add(each);
  };
  const isEntry = (file: Rollup.OutputChunk | Rollup.OutputAsset) =>
    file.type === 'chunk' && file.facadeModuleId === normalizePath(path.join(root, page));
  const folder = path.posix.dirname(page);
  add(page);
  for (const script of output) if (isEntry(script)) add(script.fileName);
  for (const { fileName } of output) if (fileName.startsWith(`${folder}/`) && fileName.endsWith('.js')) add(fileName);
  // Plain scripts come along as they are.
  for (const script of [...filesIn(folder, '.js'), ...plainScriptsOf(page)])
    files.set(script, readFileSync(path.join(root, script)));
  return files;
}

/** The bundler leaves scripts that are no modules where they are, and out of what it builds. */
function plainScriptsOf(page: string): string[] {
  const html = readFileSync(path.join(root, page), 'utf8');
  return Array.from(html.matchAll(/<script vite-ignore src="([^"]+)"/g), ([, address]) =>
    path.posix.join(path.posix.dirname(page), address!),
  );
}
