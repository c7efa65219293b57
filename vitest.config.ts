import { availableParallelism } from 'node:os';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { chromiumOptions } from './tools/chromium.ts';

/** The browser may first have to be unpacked, so only its own tests ask for it. */
const runsBrowser = !process.argv.includes('--project') || process.argv.includes('browser');
const launchOptions = runsBrowser ? await chromiumOptions() : {};

// No folder of real packages: the tests know our own. Whatever they start is told, too.
process.env.TIDEWYN_PACKAGES = '';

/**
 * They replace modules (`vi.mock`), play on an engine of which a page has one, or choose a game: whoever shared their process
 * would get it too.
 */
const ALONE = [
  'files/stay.test.ts',
  '{hosted,migration,vosk}/**/*.test.ts',
  'tests/{art,crossing,disguised}/*.test.ts',
  'tests/matches/uneven-line.test.ts',
  'tools/publish.test.ts',
  'v2/client/battle-driver/hits/show-award.test.ts',
  'v2/client/pym/accumulator/OmbrelAccumulatorView.test.ts',
  'v2/client/pym/aim/aim.test.ts',
  'v2/client/pym/chains/OmbrelChainEffects.test.ts',
  'v2/client/pym/scene/tide/world-transition-renderer.test.ts',
  'v2/native-client/marl/room/extras/extras.test.ts',
  'v2/native-client/vosk/features/envelope/envelopes.test.ts',
  'v2/native-client/vosk/features/inventory/backpack.test.ts',
];

/** Each flow has a browser of its own, which draws on the processor: more of them at once would take longer, and time out. */
const BROWSERS = Math.max(1, availableParallelism() >> 1);

/** Small files with long tests. */
const LONG =
  /tests\/(?:poor-line-\w+|real-pages|second-visit-\w+|art\/room|crossing\/(?:crossing|habits|lost-line)|disguised\/(?:bonus-games|lacks)|matches\/(?:habits|m7011|pym|untold|vosk))\.test\.ts$/;

/** The first run takes large files first, as it knows no times yet: what is long would be left over, and run alone. */
class LongFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const rank = ({ moduleId }: TestSpecification) => (LONG.test(moduleId) ? 0 : 1);
    return (await super.sort(files)).toSorted((a, b) => rank(a) - rank(b));
  }
}

/** Ends what hangs; a busy machine may take its time. */
const LIMIT_MS = 120_000;

const PATIENCE = 'tests/patience.ts';

const NODE = { environment: 'node', testTimeout: LIMIT_MS, setupFiles: PATIENCE } as const;

/** Three kinds of test: pure logic in Node, pieces that need a page in one shared browser, whole flows of the client. */
export default defineConfig({
  test: {
    sequence: { sequencer: LongFirst },
    projects: [
      {
        test: {
          ...NODE,
          name: 'unit',
          // Most of their time would go into importing the same files again.
          isolate: false,
          setupFiles: [PATIENCE, 'tests/leave-clean.ts'],
          include: ['**/*.test.ts'],
          exclude: ['**/*.browser.test.ts', 'tests/*.test.ts', ...ALONE, '**/node_modules/**', 'dist/**'],
        },
      },
      { test: { ...NODE, name: 'unit-alone', include: ALONE, exclude: ['**/*.browser.test.ts'] } },
      {
        optimizeDeps: { include: ['pixi.js', 'pixi.js/filters', 'pixi.js/unsafe-eval', 'pixi-dragonbones-runtime'] },
        test: {
          name: 'browser',
          testTimeout: LIMIT_MS,
          setupFiles: PATIENCE,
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
          include: ['tests/*.test.ts'],
          globalSetup: 'tests/site.ts',
          setupFiles: PATIENCE,
          testTimeout: 60_000,
          hookTimeout: 120_000,
          maxWorkers: BROWSERS,
          // Vitest asks for an order where the numbers of workers differ.
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
});
