// node tools/run.mjs <script> [parameters]: installs what is missing, then runs a TypeScript file of this folder.
import { spawn } from 'node:child_process';
import path from 'node:path';
import { install, root } from './setup.mjs';

const [script, ...parameters] = process.argv.slice(2);
const starter = process.ppid;
await install();

// The script shares this terminal, so Ctrl-C reaches it and everything that it started.
const child = spawn(process.execPath, ['--import', 'tsx', path.join(root, 'tools', `${script}.ts`), ...parameters], {
  cwd: root,
  stdio: 'inherit',
});
process.on('SIGINT', () => {});
process.on('SIGTERM', () => child.kill('SIGTERM'));
// Many shells that npm starts us with die of its SIGTERM, and don't pass it on. A container ends half a second later.
if (process.env.npm_lifecycle_event && process.platform !== 'win32')
  setInterval(() => process.ppid === starter || child.kill('SIGTERM'), 50).unref();
child.on('exit', (code) => process.exit(code ?? 1));
