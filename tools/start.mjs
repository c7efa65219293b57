import { spawn } from 'node:child_process';
import path from 'node:path';
import { install, root } from './setup.mjs';

install();

// The rest is TypeScript. It shares this terminal, so Ctrl-C reaches it and everything that it started.
const child = spawn(process.execPath, ['--import', 'tsx', path.join(root, 'tools/serve.ts')], {
  cwd: root,
  stdio: 'inherit',
});
process.on('SIGINT', () => {});
process.on('SIGTERM', () => child.kill('SIGTERM'));
child.on('exit', (code) => process.exit(code ?? 0));
