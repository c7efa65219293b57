import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { CHROMIUM_FLAGS, findChromium } from './tools/chromium.ts';

const executablePath = await findChromium();

/** Three kinds of test: pure logic in Node, pieces that need a page in one shared browser, whole flows of the client. */
export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'unit',
          environment: 'node',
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
            provider: playwright({ launchOptions: { executablePath, args: CHROMIUM_FLAGS } }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        test: {
          name: 'flows',
          environment: 'node',
          include: ['tests/*.test.ts'],
          testTimeout: 60_000,
          hookTimeout: 120_000,
          fileParallelism: false,
        },
      },
    ],
  },
});
