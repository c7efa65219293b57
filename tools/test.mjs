import { install, run } from './setup.mjs';

install();
const checks = [
  ['types', () => run('tsc')],
  ['lint', () => run('oxlint')],
  ['format', () => run('oxfmt', '--check', '.')],
  // One kind after the other: each already uses every core.
  ['unit tests', () => run('vitest', 'run', '--project', 'unit')],
  ['browser tests', () => run('vitest', 'run', '--project', 'browser')],
  ['flows', () => run('vitest', 'run', '--project', 'flows')],
];
const failed = checks.filter(([, check]) => !check()).map(([name]) => name);
if (failed.length > 0) {
  console.error(`Failed: ${failed.join(', ')}.`);
  process.exit(1);
}
