import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Plugin } from 'vite';
import { root } from './stamp';

/** What each of our engine's modules becomes in a script that runs on another one. */
const MODULES: Readonly<Record<string, () => string>> = {
  // The client around the page halts the engine by this name.
  'hosted/engine/index.ts': () => `
    const engine = (globalThis.cc ??= await System.import('cc'));
    ${engineNames()
      .map((name) => `export const ${name} = engine.${name};`)
      .join('\n')}`,
  'hosted/engine/module-loader.ts': () => `
    export const modules = globalThis.System;
    export const gameScripts = [];`,
  // The pages of 7011 know any engine by what they ask of it.
  'migration/7011/page/engine/cc.ts': () => `export * from './cc-of-package';`,
  // The game's own client comes with its engine.
  'migration/7011/assets/main/framework/Main.ts': () => '',
};

/** All values that the module "cc" has. */
function engineNames(): string[] {
  const index = readFileSync(path.join(root, 'hosted/engine/index.ts'), 'utf8');
  return Array.from(index.matchAll(/^export (?:\{([^}]+)\}|\* as (\w+)) from/gm), ([, names, space]) =>
    (names ?? space!).split(',').flatMap((name) => name.trim() || []),
  ).flat();
}

/** Has a script find the engine through the module system of its page, as a real package's page has one. */
export const engineOfPage: Plugin = {
  name: 'engine of the page',
  enforce: 'pre',
  load(id) {
    return MODULES[path.relative(root, id).replaceAll('\\', '/')]?.();
  },
};
