import { readFileSync, readdirSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { gzipSync } from 'node:zlib';
import { chromium, type Browser } from 'playwright-core';
import { createServer } from 'vite';
import { makeSite, SITE } from './build';
import { measureBytes } from './bytes';
import { chromiumOptions } from './chromium';
import { measureFirstShots } from './first-shots';
import { root } from './stamp';

/** What was measured against what it may be at most; both are taken in the same run. */
interface Figure {
  ratio: number;
  limit: number;
}
type Figures = Record<string, Figure>;

/** Every "*.bench.ts" runs in Node and every "*.bench.browser.ts" in a page; what they export as `measure…` is called. */
const modules = (ending: string) =>
  ['engine', 'v2', 'client', 'hosted', 'authority', 'tests']
    .flatMap((folder) =>
      readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' }).map((file) =>
        path.join(folder, file),
      ),
    )
    .filter((file) => file.endsWith(ending) && !path.basename(file).startsWith('_'))
    .sort();

async function inNode(): Promise<Figures> {
  const figures: Figures = {};
  for (const file of modules('.bench.ts')) {
    const module = (await import(pathToFileURL(path.join(root, file)).href)) as Record<string, unknown>;
    for (const [name, measure] of Object.entries(module)) {
      if (name.startsWith('measure')) Object.assign(figures, await (measure as () => Promise<Figures>)());
    }
  }
  return figures;
}

async function inPages(): Promise<Figures> {
  const server = await createServer({
    configFile: false,
    root,
    logLevel: 'error',
    server: { port: 0, hmr: false, watch: null },
    // The pages of the hosted games are none of what is measured.
    optimizeDeps: {
      include: ['pixi.js', 'pixi.js/filters', 'pixi.js/unsafe-eval', 'pixi-dragonbones-runtime', '@msgpack/msgpack'],
      entries: [],
    },
    appType: 'custom',
    plugins: [{ name: 'blank-page', configureServer: ({ middlewares }) => void middlewares.use('/blank', blankPage) }],
  });
  await server.listen();
  const browser = await chromium.launch(await chromiumOptions());
  const figures: Figures = {};
  try {
    for (const file of modules('.bench.browser.ts')) {
      const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
      await page.goto(new URL('/blank', server.resolvedUrls!.local[0]).href);
      const measured = await page.evaluate(async (url) => {
        const module = (await import(url)) as Record<
          string,
          () => Promise<Record<string, { ratio: number; limit: number }>>
        >;
        const results = {};
        for (const [name, measure] of Object.entries(module)) {
          if (name.startsWith('measure')) Object.assign(results, await measure());
        }
        return results;
      }, `/${file}`);
      Object.assign(figures, measured);
      await page.close();
    }
  } finally {
    await browser.close();
    await server.close();
  }
  return figures;
}

function blankPage(
  _request: unknown,
  response: { setHeader(name: string, value: string): void; end(text: string): void },
) {
  response.setHeader('content-type', 'text/html');
  // A page that shares nothing with others has a clock of five microseconds instead of a hundred.
  response.setHeader('cross-origin-opener-policy', 'same-origin');
  response.setHeader('cross-origin-embedder-policy', 'require-corp');
  response.end('<!doctype html><title>Bench</title><body></body>');
}

/** The compressed script that the page loads before a player can type, in kB against 280. */
function pageScript(): Figures {
  const html = readFileSync(path.join(SITE, 'index.html'), 'utf8');
  const scripts = [...html.matchAll(/(?:src|href)="([^"]+\.js)"/g)].map((match) => match[1]!);
  const bytes = scripts.reduce((sum, file) => sum + gzipSync(readFileSync(path.join(SITE, file))).length, 0);
  return { 'page script before typing (of 280 kB)': { ratio: bytes / 280_000, limit: 1 } };
}

async function inBrowser(measure: (browser: Browser) => Promise<Figures>): Promise<Figures> {
  const browser = await chromium.launch(await chromiumOptions());
  try {
    return await measure(browser);
  } finally {
    await browser.close();
  }
}

/** `npm run bench 7011` only follows that game's way to the first shot, and tells what was fetched when. */
const game = Number(process.argv.find((word) => /^\d+$/.test(word)));
const json = process.argv.includes('--json');
if (json) console.log = () => {};
// Its limits are those of the samples.
process.env.TIDEWYN_PACKAGES = '';
const { id: buildId } = await makeSite();
const figures = game
  ? await inBrowser((browser) => measureFirstShots(browser, buildId, game))
  : {
      ...pageScript(),
      ...(await inBrowser((browser) => measureBytes(browser, buildId))),
      ...(await inBrowser((browser) => measureFirstShots(browser, buildId))),
      ...(await inPages()),
      ...(await inNode()),
    };
if (json) {
  process.stdout.write(`${JSON.stringify(figures)}\n`);
} else {
  console.table(
    Object.entries(figures).map(([figure, { ratio, limit }]) => ({
      figure,
      ratio: Number(ratio.toFixed(3)),
      limit,
      holds: ratio <= limit ? 'yes' : 'NO',
    })),
  );
}
process.exit(Object.values(figures).every(({ ratio, limit }) => ratio <= limit) ? 0 : 1);
