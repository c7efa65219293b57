import { install, run } from './setup.mjs';

install();
const checks = [
  ['types', () => run('tsc')],
  ['lint', () => run('oxlint')],
  ['format', () => run('oxfmt', '--check', '.')],
  ['tests', () => run('vitest', 'run')],
];
const failed = checks.filter(([, check]) => !check()).map(([name]) => name);
if (failed.length > 0) {
  console.error(`Failed: ${failed.join(', ')}.`);
  process.exit(1);
}
