import { fork, type ChildProcess } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import path from 'node:path';
import { sourceStamp } from './sources';

const home = import.meta.dirname;
const assets = path.resolve(home, '../dist/assets');
const recordFile = path.join(assets, '.stamp');

/** What each module made the last time, and from which sources. */
type Record_ = { [module: string]: { stamp: string; files: string[] } };

interface Result {
  files?: string[];
  ms?: number;
  error?: string;
}

/** Draws everything that a "*.make.ts" file below this folder makes, where its sources have changed. */
export async function makeContent(only = ''): Promise<void> {
  const before: Record_ = existsSync(recordFile) ? JSON.parse(readFileSync(recordFile, 'utf8')) : {};
  const known = new Map();
  const modules = readdirSync(home, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.make.ts'))
    .toSorted()
    .map((file) => ({ name: file.replaceAll('\\', '/'), stamp: sourceStamp(path.join(home, file), known) }));
  const now: Record_ = {};
  const stale = modules.filter(({ name, stamp }) => {
    const made = before[name];
    if (made) now[name] = made;
    const fresh = made?.stamp === stamp && made.files.every((file) => existsSync(path.join(assets, file)));
    return !fresh && name.includes(only);
  });

  const failures: string[] = [];
  const queue = [...stale];
  const workers = Array.from({ length: Math.min(queue.length, availableParallelism()) }, async () => {
    const worker = fork(path.join(home, 'worker.ts'), { execArgv: ['--import', 'tsx'] });
    for (let next = queue.shift(); next; next = queue.shift()) {
      const { files, ms = 0, error } = await run(worker, path.join(home, next.name));
      if (!files) {
        failures.push(`${next.name}: ${error}`);
        continue;
      }
      now[next.name] = { stamp: next.stamp, files };
      console.log(`  ${next.name} ${(ms / 1000).toFixed(1)} s`);
    }
    worker.disconnect();
  });
  await Promise.all(workers);

  const kept = new Set(Object.values(now).flatMap(({ files }) => files));
  for (const file of Object.values(before).flatMap(({ files }) => files)) {
    if (!kept.has(file)) rmSync(path.join(assets, file), { force: true });
  }
  if (stale.length > 0) {
    mkdirSync(path.dirname(recordFile), { recursive: true });
    writeFileSync(recordFile, JSON.stringify(now));
  }
  if (failures.length > 0) throw new Error(`Some content could not be made.\n${failures.join('\n')}`);
}

function run(worker: ChildProcess, file: string): Promise<Result> {
  return new Promise((resolve, reject) => {
    const lost = (code: number | null) => reject(new Error(`CONTENT_WORKER_LOST ${file} ${code}`));
    worker.once('exit', lost);
    worker.once('message', (result) => {
      worker.off('exit', lost);
      resolve(result as Result);
    });
    worker.send({ file, folder: assets });
  });
}

// Run as a script; a name narrows it to the modules that hold it.
if (process.argv[1] === import.meta.filename) await makeContent(process.argv[2]);
