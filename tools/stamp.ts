import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';

export const root = path.resolve(import.meta.dirname, '..');

/** A digest over the names, sizes and times of all files in the folders: it changes when any source does. */
export function stampOf(folders: readonly string[]): string {
  const hash = createHash('sha256');
  for (const folder of folders) add(hash, path.resolve(root, folder), folder);
  return hash.digest('hex');
}

function add(hash: ReturnType<typeof createHash>, file: string, name: string): void {
  if (!existsSync(file)) return;
  const info = statSync(file);
  if (!info.isDirectory()) {
    hash.update(`${name}\0${info.size}\0${info.mtimeMs}\n`);
    return;
  }
  for (const entry of readdirSync(file).sort()) add(hash, path.join(file, entry), `${name}/${entry}`);
}

/** Runs `work` unless the stamp beside its output already has this value. */
export async function unlessStamped(stampFile: string, stamp: string, work: () => Promise<void>): Promise<void> {
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp) return;
  await work();
  mkdirSync(path.dirname(stampFile), { recursive: true });
  writeFileSync(stampFile, stamp);
}
