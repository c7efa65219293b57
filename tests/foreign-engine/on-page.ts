import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { BrowserContext } from 'playwright-core';
import { transformWithOxc } from 'vite';
import type { Members } from './foreign-engine';

const CORE = path.join(import.meta.dirname, 'foreign-engine.ts');

/**
 * Shows a page's engine to the page's script of that file name as `foreignEngine` makes it, and tells what the script asks of
 * it in vain. `complete` runs in the page: it can use nothing from outside.
 */
export async function useForeignEngine(
  context: BrowserContext,
  script: string,
  members: Members,
  tell: (member: string) => void,
  complete: (engine: never) => object | void = () => {},
): Promise<void> {
  const { code } = await transformWithOxc(readFileSync(CORE, 'utf8'), CORE);
  const contentType = 'text/javascript';
  const told = `told_${script.replaceAll(/\W/g, '_')}`;
  await context.exposeFunction(told, tell);
  await context.route('**/foreign-engine.js', (route) => route.fulfill({ contentType, body: code }));
  await context.route(`**/${script}*`, async (route) => {
    const response = await route.fetch();
    const body = `
      import { foreignEngine } from './foreign-engine.js';
      const { page } = foreignEngine(${JSON.stringify(members)}, self.${told}, ${complete});
      const window = page(), globalThis = window;
      ${await response.text()}`;
    await route.fulfill({ response, contentType, body });
  });
}
