import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { BrowserContext } from 'playwright-core';
import { build, transformWithOxc, type InlineConfig, type Rollup } from 'vite';
import { buildAdapters } from '../../tools/adapters';
import { root } from '../../tools/stamp';
import type { Members } from './foreign-engine';
import { membersOf } from './members-of';

const SETTINGS: InlineConfig = { configFile: path.join(root, 'vite.config.ts'), logLevel: 'warn' };

/** Components that packages of the game have, and that its pages never ask for anything. */
const LOOKS = ['SkeletalAnimation', 'SkinnedMeshRenderer', 'Widget', 'Layout'];

/** The engine of a real package, as far as the game's pages know it. Whatever only ours has is missing. */
function engineOf7011(): Members {
  const members = membersOf(
    'migration/7011/page/engine/members.ts',
    'Engine',
    {
      Component: 'Component',
      Bundle: 'Bundle',
      AnimationState: 'AnimationState',
      Tween: 'Tween',
      Size: 'Size',
      Rect: 'Size',
      Vec2: 'Place',
      Vec3: 'Place',
      Quat: 'Turn',
    },
    ['cc.Layers', 'Canvas.camera', 'Camera.color'],
  );
  return { ...members, cc: [...members.cc!, ...LOOKS] };
}

async function packageScript(): Promise<string> {
  const input = path.join(import.meta.dirname, 'package-7011.ts');
  const rollupOptions = { input, output: { codeSplitting: false } };
  const { output } = (await build({
    ...SETTINGS,
    root,
    base: './',
    build: { write: false, modulePreload: { polyfill: false }, rollupOptions },
  })) as Rollup.RollupOutput;
  return output[0].code;
}

const pageOf = (mode: string) => `<!doctype html>
  <style>html, body { margin: 0; height: 100% } #GameShell { position: fixed; inset: 0 } #GameCanvas { width: 100%; height: 100% }</style>
  <script src="./guard/core.js"></script>
  <script src="./guard/guard-${mode}.js"></script>
  <div id="GameShell"><canvas id="GameCanvas"></canvas></div>
  <script type="module" src="./package.js"></script>
  <script type="module" src="./mirror7011-${mode}.js"></script>`;

const PAGES = { 'room.html': 'room', 'selector.html': 'selector', 'index.html': 'preview' } as const;

/**
 * Puts the pages of a real package in the place of the sample's: with the client's scripts as they come to it, and an engine
 * that has no other members than those by which they know it. What they ask of it in vain is told.
 */
export async function useRealPages(context: BrowserContext, tell: (member: string) => void): Promise<void> {
  const core = path.join(import.meta.dirname, 'foreign-engine.ts');
  const [adapters, theirs, foreign] = await Promise.all([
    buildAdapters(SETTINGS),
    packageScript(),
    transformWithOxc(readFileSync(core, 'utf8'), core),
  ]);
  await context.exposeFunction('toldOf7011', tell);
  const serve = (name: string, contentType: string, body: string) =>
    // The client looks at the sample's own pages before it opens one.
    context.route(`**/migration/7011/${name}`, (route) =>
      route.request().resourceType() === 'fetch' ? route.continue() : route.fulfill({ contentType, body }),
    );
  await serve('foreign-engine.js', 'text/javascript', foreign.code);
  await serve('package.js', 'text/javascript', theirs);
  for (const [name, mode] of Object.entries(PAGES)) {
    const script = `mirror7011-${mode}.js`;
    const before = `
      import { foreignEngine } from './foreign-engine.js';
      const window = foreignEngine(${JSON.stringify(engineOf7011())}, self.toldOf7011).page(), globalThis = window;`;
    await serve(name, 'text/html', pageOf(mode));
    await serve(script, 'text/javascript', `${before}\n${String(adapters.get(`migration/7011/${script}`))}`);
  }
}
