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

/** For the builds of web client and app. The bundler leaves out the module itself where it needs no others. */
export const WHOLE_MODULES = {
  plugins: [wholeModules],
  build: {
    modulePreload: {
      resolveDependencies: (file, files, { hostType }) => (hostType === 'js' ? [...new Set([file, ...files])] : files),
    },
  },
} satisfies UserConfig;
