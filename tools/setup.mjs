// Runs before anything is installed, so it is plain JavaScript and imports only Node.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';

export const root = path.resolve(import.meta.dirname, '..');
const starter = process.ppid;

/** Ends the process with one sentence that says what to do. */
export function giveUp(sentence) {
  console.error(sentence);
  process.exit(1);
}

/** Installs the packages where they are missing or older than the lock file says. */
export async function install() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    giveUp(`Node ${process.versions.node} is too old: install Node 20.19 or newer.`);
  }
  const installed = path.join(root, 'node_modules/.package-lock.json');
  if (existsSync(installed) && sameVersions(installed)) return;
  console.log('Installing packages …');
  const npm = spawn('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  // Ctrl-C reaches npm, too, which may take a while to end. A new start must not come between.
  let isStopped = false;
  const stop = (signal) => {
    isStopped = true;
    if (signal === 'SIGTERM') npm.kill(signal);
  };
  process.on('SIGINT', stop).on('SIGTERM', stop);
  const [status] = await once(npm, 'exit');
  process.off('SIGINT', stop).off('SIGTERM', stop);
  if (isStopped) process.exit(130);
  if (status !== 0) giveUp('The packages could not be installed: npm says above why. Then run the command again.');
}

function sameVersions(installed) {
  const versions = (file) =>
    Object.entries(JSON.parse(readFileSync(file, 'utf8')).packages)
      .filter(([name, entry]) => name && !entry.optional)
      .map(([name, entry]) => `${name}@${entry.version}`)
      .sort()
      .join();
  return versions(installed) === versions(path.join(root, 'package-lock.json'));
}

/**
 * Has a `kill` end what we have started. Many shells that npm starts us with die of its SIGTERM, and don't pass it on. A
 * container ends half a second later.
 */
export function onKill(end) {
  process.on('SIGTERM', end);
  if (process.env.npm_lifecycle_event && process.platform !== 'win32')
    setInterval(() => process.ppid === starter || end(), 50).unref();
}
