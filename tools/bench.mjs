/*
 * Installs first, then runs bench.ts through tsx and ends with its status, or 1 without one.
 */
import { spawnSync } from 'node:child_process';
import path from 'node:path';
import { install, root } from './setup.mjs';

install();
const bench = path.join(root, 'tools/bench.ts');
const { status } = spawnSync(process.execPath, ['--import', 'tsx', bench, ...process.argv.slice(2)], {
  stdio: 'inherit',
});
process.exit(status ?? 1);
