import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { build, normalizePath, type InlineConfig, type Rollup } from 'vite';
import { root } from './stamp';

/** Files by their paths in a game's package. */
export type PageFiles = Map<string, string | Uint8Array>;

const FOLDERS = ['vosk', 'migration'];

/**
 * Builds the pages of the hosted games, all at once, so that what they share is one file. Gives the files of each page by
 * the page's path, which is the same in its game's package as here.
 */
export async function buildPages(settings: InlineConfig): Promise<Map<string, PageFiles>> {
  const pages = FOLDERS.flatMap(pagesIn);
  const input = pages.map((page) => path.join(root, page));
  // A page's first script prepares what the shared ones look for as they begin.
  const rollupOptions = { input, output: { strictExecutionOrder: true } };
  const { output } = (await build({
    ...settings,
    root,
    base: './',
    // The stand-in for browsers that can't preload modules fetches them, which the guards of some pages refuse.
    build: { write: false, modulePreload: { polyfill: false }, rollupOptions },
  })) as Rollup.RollupOutput;
  return new Map(pages.map((page) => [page, filesOf(page, output)]));
}

function pagesIn(folder: string): string[] {
  if (!existsSync(path.join(root, folder))) return [];
  return readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.html'))
    .map((file) => `${folder}/${file.replaceAll('\\', '/')}`);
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
  add(page);
  add(output.find(isEntry)!.fileName);
  for (const script of plainScriptsOf(page)) files.set(script, readFileSync(path.join(root, script), 'utf8'));
  return files;
}

/** The bundler leaves scripts that are no modules where they are, and out of what it builds. */
function plainScriptsOf(page: string): string[] {
  const html = readFileSync(path.join(root, page), 'utf8');
  return Array.from(html.matchAll(/<script vite-ignore src="([^"]+)"/g), ([, address]) =>
    path.posix.join(path.posix.dirname(page), address!),
  );
}
