/*
 * Computes a stamp that tells whether a source or something it imports has changed. `sourceStamp`
 * follows imports from a stack, `read` digests a file once per `known` map, and `resolve` turns an
 * imported name into a file.
 */
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, statSync } from 'node:fs';
import path from 'node:path';

/**
 * Finds only relative names in single quotes, so packages stay out of the stamp.
 */
const IMPORT = /\b(?:from|import)\s*\(?\s*'(\.[^']+)'/g;
/** Types draw nothing. */
const TYPE_IMPORT = /^(?:import|export) type [^;]*;/gm;

/** A digest over a source file and everything of ours that it imports, however far away, but for types. */
export function sourceStamp(file: string, known = new Map<string, SourceFile>()): string {
  const seen = new Set<string>();
  const waiting = [file];
  for (let next = waiting.pop(); next; next = waiting.pop()) {
    // Ends import cycles and skips files reached twice.
    if (seen.has(next)) continue;
    seen.add(next);
    waiting.push(...read(next, known).imports);
  }
  const hash = createHash('sha256');
  // Sorted, so that the order of imports has no influence.
  for (const source of [...seen].toSorted()) hash.update(read(source, known).digest);
  return hash.digest('hex');
}

interface SourceFile {
  digest: string;
  imports: string[];
}

/**
 * A map shared between calls saves reading, but hides edits made after the first read.
 */
function read(file: string, known: Map<string, SourceFile>): SourceFile {
  const earlier = known.get(file);
  if (earlier) return earlier;
  const text = readFileSync(file, 'utf8');
  // Only the search for imports leaves types out; the digest covers the whole text.
  const code = file.endsWith('.json') ? '' : text.replaceAll(TYPE_IMPORT, '');
  const imports = [...code.matchAll(IMPORT)].flatMap(([, name]) => resolve(file, name!));
  const source = {
    digest: createHash('sha256')
      .update(`${path.relative(import.meta.dirname, file)}\0${text}`)
      .digest('hex'),
    imports,
  };
  known.set(file, source);
  return source;
}

function resolve(from: string, name: string): string[] {
  const target = path.resolve(path.dirname(from), name);
  const found = [target, `${target}.ts`, path.join(target, 'index.ts')].find(
    (file) => existsSync(file) && statSync(file).isFile(),
  );
  // A name that fits no file is left out without an error.
  return found ? [found] : [];
}
