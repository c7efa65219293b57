import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { chromiumOptions } from './tools/chromium.ts';

/** The browser may first have to be unpacked, so only its own tests ask for it. */
const runsBrowser = !process.argv.includes('--project') || process.argv.includes('browser');
const launchOptions = runsBrowser ? await chromiumOptions() : {};

/** No folder of real packages: the tests know our own. */
const SAMPLES = { TIDEWYN_PACKAGES: '' };

/** They replace modules (`vi.mock`) or play on an engine of which a page has one: whoever shared their process would get it too. */
const ALONE = [
  '{hosted,migration,vosk}/**/*.test.ts',
  'tests/{art,disguised}/*.test.ts',
  'tests/matches/uneven-line.test.ts',
  'v2/client/battle-driver/hits/show-award.test.ts',
  'v2/client/pym/accumulator/OmbrelAccumulatorView.test.ts',
  'v2/client/pym/aim/aim.test.ts',
  'v2/client/pym/chains/OmbrelChainEffects.test.ts',
  'v2/client/pym/scene/tide/world-transition-renderer.test.ts',
  'v2/native-client/marl/room/extras/extras.test.ts',
  'v2/native-client/vosk/features/envelope/envelopes.test.ts',
  'v2/native-client/vosk/features/inventory/backpack.test.ts',
];

const NODE = {
  environment: 'node',
  env: SAMPLES,
  // Ends what hangs; a busy machine may take its time.
  testTimeout: 120_000,
} as const;

/** Three kinds of test: pure logic in Node, pieces that need a page in one shared browser, whole flows of the client. */
export default defineConfig({
  test: {
    projects: [
      {
        test: {
          ...NODE,
          name: 'unit',
          // Most of their time would go into importing the same files again.
          isolate: false,
          setupFiles: 'tests/leave-clean.ts',
          include: ['**/*.test.ts'],
          exclude: ['**/*.browser.test.ts', 'tests/*.test.ts', ...ALONE, '**/node_modules/**', 'dist/**'],
        },
      },
      { test: { ...NODE, name: 'unit-alone', include: ALONE, exclude: ['**/*.browser.test.ts'] } },
      {
        optimizeDeps: { include: ['pixi.js', 'pixi.js/filters', 'pixi.js/unsafe-eval', 'pixi-dragonbones-runtime'] },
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
          // Pages that play at the same time.
          maxConcurrency: 3,
        },
      },
    ],
  },
});
