import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { chromiumOptions } from './tools/chromium.ts';

/** The browser may first have to be unpacked, so only its own tests ask for it. */
const runsBrowser = !process.argv.includes('--project') || process.argv.includes('browser');
const launchOptions = runsBrowser ? await chromiumOptions() : {};

/** No folder of real packages: the tests know our own. */
const SAMPLES = { TIDEWYN_PACKAGES: '' };

/** Three kinds of test: pure logic in Node, pieces that need a page in one shared browser, whole flows of the client. */
export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'unit',
          environment: 'node',
          env: SAMPLES,
          // Ends what hangs; a busy machine may take its time.
          testTimeout: 120_000,
          include: ['**/*.test.ts'],
          exclude: ['**/*.browser.test.ts', 'tests/*.test.ts', '**/node_modules/**', 'dist/**'],
        },
      },
      {
        optimizeDeps: { include: ['pixi.js', 'pixi.js/filters', 'pixi-dragonbones-runtime'] },
        test: {
          name: 'browser',
          include: ['**/*.browser.test.ts'],
          exclude: ['**/node_modules/**', 'dist/**'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            viewport: { width: 1280, height: 720 },
            provider: playwright({ launchOptions }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        test: {
          name: 'flows',
          environment: 'node',
          env: SAMPLES,
          include: ['tests/*.test.ts'],
          testTimeout: 60_000,
          hookTimeout: 120_000,
          fileParallelism: false,
        },
      },
    ],
  },
});
