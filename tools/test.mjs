import { install, run } from './setup.mjs';

await install();
// The tests know our own packages: those are drawn, whatever real ones lie here.
process.env.TIDEWYN_PACKAGES = '';
const checks = [
  ['types', () => run('tsc')],
  ['lint', () => run('oxlint')],
  ['format', () => run('oxfmt', '--check', '.')],
  // Here it is told how far it is, and no two tests draw the same.
  ['sample art', () => run('tsx', 'content/main.ts')],
  // One kind after the other: each already uses every core.
  ['unit tests', () => run('vitest', 'run', '--project', 'unit*')],
  ['browser tests', () => run('vitest', 'run', '--project', 'browser')],
  ['flows', () => run('vitest', 'run', '--project', 'flows')],
];
const failed = checks.filter(([, check]) => !check()).map(([name]) => name);
if (failed.length > 0) {
  console.error(`Failed: ${failed.join(', ')}.`);
  process.exit(1);
}
