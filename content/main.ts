/*
 * Runs the *.make.ts modules whose results are out of date and puts their files into dist/assets.
 * A record beside the files holds the stamp of each module's sources and the files it made; it
 * decides what is drawn again and which old files are removed. Failures are gathered, so the other
 * modules still finish and are recorded before the error is thrown.
 */
import { existsSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { folderOutput, type ContentModule } from './kit/output';
import { writeLateLists } from './late-pictures';
import { runAll } from './pool';
import { progressOf } from './progress';
import { realPackage } from './real-packages';
import { sourceStamp } from './sources';

const home = import.meta.dirname;
const assets = path.resolve(home, '../dist/assets');
const recordFile = path.join(assets, '.stamp');

/** Lists what may come late in the packages. It comes after them. */
const LISTS = 'late-pictures.ts';

/** What each module made the last time, from which sources, and the games that it left out for their real packages. */
type MadeBefore = Record<string, { stamp: string; files: string[]; without?: readonly number[] }>;

/** Draws everything that a "*.make.ts" file below this folder makes, where its sources have changed. */
export async function makeContent(only = ''): Promise<void> {
  const before: MadeBefore = existsSync(recordFile) ? JSON.parse(readFileSync(recordFile, 'utf8')) : {};
  const known = new Map();
  const modules = readdirSync(home, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.make.ts'))
    .toSorted()
    .map((file) => ({ name: file.replaceAll('\\', '/'), stamp: sourceStamp(path.join(home, file), known) }));
  const isFresh = (name: string, stamp: string) => {
    const made = before[name];
    // A file that has been deleted makes its module stale, just as a changed stamp does.
    const isWhole = made?.stamp === stamp && made.files.every((file) => existsSync(path.join(assets, file)));
    // A game left out for its real package must be drawn once that package is gone.
    return isWhole && (made.without ?? []).every(realPackage);
  };
  const stale = modules.filter(({ name, stamp }) => name.includes(only) && !isFresh(name, stamp));

  // Promise.all keeps the order of `stale`, and loaded[i] below counts on it.
  const loaded = await Promise.all(
    stale.map(async ({ name }) => {
      const file = path.join(home, name);
      const module = (await import(pathToFileURL(file).href)) as ContentModule;
      return { name, file, module, without: (module.games ?? []).filter(realPackage) };
    }),
  );
  // Drops a module when none of its listed games still needs drawing; it is recorded below all the
  // same, with no files.
  const wanted = loaded.filter(({ module: { games }, without }) => !games || without.length < games.length);
  const tasks = wanted.flatMap(({ name, file, module: { jobs = [''] } }) =>
    jobs.map((job, place) => ({ name, file, job, place, folder: assets })),
  );
  const results = await runAll(tasks, progressOf('Drawing the sample art', tasks.length));
  for (const { name, file, module } of wanted) {
    // `finish` works on what the jobs made, so it comes after them and is skipped if one of them
    // failed.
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

  // Starts from the old entries of modules that still exist. A failed module keeps its entry and
  // so its old files; a vanished one loses both.
  const now: MadeBefore = Object.fromEntries(
    [...modules.map(({ name }) => name), LISTS].flatMap((name) => (before[name] ? [[name, before[name]]] : [])),
  );
  const failures = results.filter(({ error }) => error);
  for (const [i, { name, stamp }] of stale.entries()) {
    if (failures.some(({ task }) => task.name === name)) continue;
    const files = results.filter(({ task }) => task.name === name).flatMap((result) => result.files);
    now[name] = { stamp, files, without: loaded[i]!.without };
  }
  // Gathered over all modules, so a file that has moved from one to another survives.
  const kept = new Set(Object.values(now).flatMap(({ files }) => files));
  for (const file of Object.values(before).flatMap(({ files }) => files)) {
    if (!kept.has(file)) rmSync(path.join(assets, file), { force: true });
  }
  const lists = sourceStamp(path.join(home, LISTS), known);
  // The old files are gone by now, so the lists are made from the folder as it will stay.
  if (stale.length > 0 || now[LISTS]?.stamp !== lists) {
    const output = folderOutput(assets);
    writeLateLists(output, assets);
    now[LISTS] = { stamp: lists, files: output.files };
  }
  // A rebuilt list is a new object, and a stale module forces a rebuild. Saving comes before the
  // throw, so finished work is not repeated.
  if (now[LISTS] !== before[LISTS]) writeFileSync(recordFile, JSON.stringify(now));
  if (failures.length > 0) {
    const reasons = failures.map(({ task, error }) => `${task.name} ${task.job}: ${error}`);
    throw new Error(`Some content could not be made.\n${reasons.join('\n')}`);
  }
}

// Run as a script; a word narrows it to the modules whose path holds it.
if (process.argv[1] === import.meta.filename) await makeContent(process.argv[2]);
