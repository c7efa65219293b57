import { readFileSync } from 'node:fs';
import path from 'node:path';
import { build, normalizePath, type InlineConfig, type Rollup } from 'vite';
import { filesIn, PAGE_FOLDERS, type PageFiles } from './adapters';
import { root } from './stamp';

/** Holds the scripts that a page fetches by itself, by fixed names. */
const SERVED = '/served/';

/**
 * What several scripts share is a file of its own from so many bytes of source on. Smaller ones are copied into each of them:
 * on a phone's line a file costs a journey.
 */
const SMALL_CHUNK = 12_000;

/**
 * Builds the pages of the hosted games, all at once, so that what they share is one file. Gives the files of each page by
 * the page's path, which is the same in its game's package as here.
 */
export async function buildPages(settings: InlineConfig, adapters: PageFiles): Promise<Map<string, PageFiles>> {
  const pages = PAGE_FOLDERS.flatMap((folder) => filesIn(folder, '.html'));
  const served = PAGE_FOLDERS.flatMap((folder) => filesIn(folder, '.ts')).filter((file) => file.includes(SERVED));
  const input = [...pages, ...served].map((file) => path.join(root, file));
  const entryFileNames = ({ facadeModuleId }: Rollup.PreRenderedChunk) =>
    servedName(facadeModuleId) ?? 'assets/[name]-[hash].js';
  // A page's first script prepares what the shared ones look for as they begin.
  const codeSplitting = { inlineChunks: { maxSize: SMALL_CHUNK } };
  const rollupOptions = {
    input,
    preserveEntrySignatures: 'exports-only',
    output: { strictExecutionOrder: true, entryFileNames, codeSplitting },
  } as const;
  const { output } = (await build({
    ...settings,
    root,
    base: './',
    // The stand-in for browsers that can't preload modules fetches them, which the guards of some pages refuse.
    build: { write: false, modulePreload: { polyfill: false }, rollupOptions },
  })) as Rollup.RollupOutput;
  return new Map(pages.map((page) => [page, filesOf(page, output, adapters)]));
}

/** The page asks for a script of that folder by the script's own name, from the page. */
function servedName(file: string | null): string | undefined {
  const own = file && path.relative(root, file).replaceAll('\\', '/');
  return own && own.includes(SERVED) ? own.replace(SERVED, '/').replace(/\.ts$/, '.js') : undefined;
}

/** The page and all that it loads, now or later. */
function filesOf(page: string, output: Rollup.RollupOutput['output'], adapters: PageFiles): PageFiles {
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
  add('licenses.md');
  for (const script of output) if (isEntry(script)) add(script.fileName);
  for (const { fileName } of output) if (fileName.startsWith(`${folder}/`) && fileName.endsWith('.js')) add(fileName);
  // These come along as they are.
  for (const script of [...filesIn(folder, '.js'), ...readyScriptsOf(page)]) files.set(script, adapters.get(script)!);
  return files;
}

/** The bundler leaves scripts that are built apart, or needn't be, out of what it builds. */
function readyScriptsOf(page: string): string[] {
  const html = readFileSync(path.join(root, page), 'utf8');
  return Array.from(html.matchAll(/<script [^>]*vite-ignore src="([^"]+)"/g), ([, address]) =>
    path.posix.join(path.posix.dirname(page), address!),
  );
}
