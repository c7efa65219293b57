import { spawn } from 'node:child_process';
import { once } from 'node:events';
import path from 'node:path';
import { install, onKill, root } from './setup.mjs';

await install();
// The tests know our own packages: those are drawn, whatever real ones lie here.
process.env.TIDEWYN_PACKAGES = '';

let running;
onKill(() => {
  running?.kill('SIGTERM');
  process.exit(1);
});

/** Runs one of the installed tools and answers whether it succeeded. */
async function run(tool, ...parameters) {
  const isWindows = process.platform === 'win32';
  const bin = path.join(root, 'node_modules/.bin', isWindows ? `${tool}.cmd` : tool);
  running = spawn(bin, parameters, { cwd: root, stdio: 'inherit', shell: isWindows });
  const [status] = await once(running, 'exit');
  return status === 0;
}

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
const failed = [];
for (const [name, check] of checks) if (!(await check())) failed.push(name);
if (failed.length > 0) {
  console.error(`Failed: ${failed.join(', ')}.`);
  process.exit(1);
}
