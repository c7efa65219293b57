import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Plugin, UserConfig } from 'vite';
import { root } from './stamp';

/** What the bundler puts around each `import()` of the client. */
const HELPER = '\0vite/preload-helper.js';
const ENTRANCE = 'export const __vitePreload =';

/** Has each `import()` wait until all of its files have come: see `files/bring-files.ts`. */
const wholeModules: Plugin = {
  name: 'whole modules',
  transform: {
    filter: { id: /vite\/preload-helper\.js$/ },
    handler(code, id) {
      if (id !== HELPER) return undefined;
      if (!code.includes(ENTRANCE)) this.error('The bundler wraps import() in another way now.');
      return `
        import { bringFiles } from ${JSON.stringify(path.join(root, 'files/bring-files.ts'))};
        ${code.replace(ENTRANCE, 'const preload =')}
        export const __vitePreload = (load, files = [], importer) => {
          const styles = files.filter((file) => file.endsWith('.css'));
          const bring = () => bringFiles(files.map((file) => assetsURL(file, importer)));
          return preload(() => bring().then(load), styles, importer);
        };`;
    },
  },
};

const BEGIN_AGAIN = 'begin-again.js';

/** A page's own scripts have nobody before them who could ask again: `files/begin-again.js` does it. */
function wholePage(): Plugin {
  let base = '';
  return {
    name: 'whole page',
    configResolved: (config) => void ({ base } = config),
    buildStart() {
      const source = readFileSync(path.join(root, 'files', BEGIN_AGAIN));
      this.emitFile({ type: 'asset', name: BEGIN_AGAIN, source });
    },
    transformIndexHtml: {
      order: 'post',
      handler(_, { bundle = {} }) {
        const file = Object.values(bundle).find((each) => each.type === 'asset' && each.names.includes(BEGIN_AGAIN));
        const tag = { tag: 'script', attrs: { src: base + file!.fileName }, injectTo: 'head-prepend' } as const;
        return [tag, tag];
      },
    },
  };
}

/** For the builds of web client and app: whatever their pages begin with or import comes whole. */
export const wholeFiles = (): UserConfig => ({
  plugins: [wholeModules, wholePage()],
  build: {
    modulePreload: {
      // The bundler leaves out the module itself where it needs no others.
      resolveDependencies: (file, files, { hostType }) => (hostType === 'js' ? [...new Set([file, ...files])] : files),
    },
  },
});
