import { existsSync, mkdirSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { folderOutput, type ContentModule } from './kit/output';
import { runAll } from './pool';
import { sourceStamp } from './sources';

const home = import.meta.dirname;
const assets = path.resolve(home, '../dist/assets');
const recordFile = path.join(assets, '.stamp');

/** What each module made the last time, and from which sources. */
type MadeBefore = Record<string, { stamp: string; files: string[] }>;

/** Draws everything that a "*.make.ts" file below this folder makes, where its sources have changed. */
export async function makeContent(only = ''): Promise<void> {
  const before: MadeBefore = existsSync(recordFile) ? JSON.parse(readFileSync(recordFile, 'utf8')) : {};
  const known = new Map();
  const modules = readdirSync(home, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.make.ts'))
    .toSorted()
    .map((file) => ({ name: file.replaceAll('\\', '/'), stamp: sourceStamp(path.join(home, file), known) }));
  const isFresh = (name: string, stamp: string) =>
    before[name]?.stamp === stamp && before[name].files.every((file) => existsSync(path.join(assets, file)));
  const stale = modules.filter(({ name, stamp }) => name.includes(only) && !isFresh(name, stamp));

  const loaded = await Promise.all(
    stale.map(async ({ name }) => {
      const file = path.join(home, name);
      return { name, file, module: (await import(pathToFileURL(file).href)) as ContentModule };
    }),
  );
  const results = await runAll(
    loaded.flatMap(({ name, file, module: { jobs = [''] } }) =>
      jobs.map((job, place) => ({ name, file, job, place, folder: assets })),
    ),
  );
  for (const { name, file, module } of loaded) {
    const own = results.filter(({ task }) => task.name === name);
    if (!module.finish || own.some(({ error }) => error)) continue;
    const task = { name, file, job: 'finish', place: 0, folder: assets };
    const output = folderOutput(assets);
    try {
      module.finish(output, new Map(own.map(({ task: { job }, made }) => [job, made])));
      results.push({ task, files: output.files });
    } catch (error) {
      results.push({ task, files: [], error: error instanceof Error ? error.stack : String(error) });
    }
  }

  const now: MadeBefore = Object.fromEntries(
    modules.flatMap(({ name }) => (before[name] ? [[name, before[name]]] : [])),
  );
  const failures = results.filter(({ error }) => error);
  for (const { name, stamp } of stale) {
    if (failures.some(({ task }) => task.name === name)) continue;
    now[name] = { stamp, files: results.filter(({ task }) => task.name === name).flatMap(({ files }) => files) };
  }
  const kept = new Set(Object.values(now).flatMap(({ files }) => files));
  for (const file of Object.values(before).flatMap(({ files }) => files)) {
    if (!kept.has(file)) rmSync(path.join(assets, file), { force: true });
  }
  if (stale.length > 0) {
    mkdirSync(assets, { recursive: true });
    writeFileSync(recordFile, JSON.stringify(now));
  }
  if (failures.length > 0) {
    const reasons = failures.map(({ task, error }) => `${task.name} ${task.job}: ${error}`);
    throw new Error(`Some content could not be made.\n${reasons.join('\n')}`);
  }
}

// Run as a script; a word narrows it to the modules whose path holds it.
if (process.argv[1] === import.meta.filename) await makeContent(process.argv[2]);
