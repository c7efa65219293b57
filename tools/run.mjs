// node tools/run.mjs <script> [parameters]: installs what is missing, then runs a TypeScript file of this folder.
import { spawn } from 'node:child_process';
import path from 'node:path';
import { install, onKill, root } from './setup.mjs';

const [script, ...parameters] = process.argv.slice(2);
await install();

// The script shares this terminal, so Ctrl-C reaches it and everything that it started.
const child = spawn(process.execPath, ['--import', 'tsx', path.join(root, 'tools', `${script}.ts`), ...parameters], {
  cwd: root,
  stdio: 'inherit',
});
process.on('SIGINT', () => {});
onKill(() => child.kill('SIGTERM'));
child.on('exit', (code) => process.exit(code ?? 1));
