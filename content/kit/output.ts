import { mkdirSync, renameSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { imageFile } from './image-file';
import type { Canvas } from './picture';
import type { Samples } from './sound';
import { soundFile, type Level } from './sound-file';

/**
 * Where a module puts its files. Paths are relative to the assets folder, with "/" between names; the ending chooses
 * the format.
 */
export interface Output {
  image(file: `${string}.${'png' | 'webp' | 'jpg'}`, canvas: Canvas): void;
  sound(file: `${string}.${'wav' | 'mp3'}`, samples: Samples, level?: Level): void;
  json(file: string, value: unknown): void;
  text(file: string, text: string): void;
}

/** What a file named "*.make.ts" exports. */
export interface ContentModule {
  /** The games whose packages it draws. Whoever has the real ones needs no samples (`real-packages.ts`). */
  readonly games?: readonly number[];
  /** Names of parts that can be made side by side; `make` is then called once for each. */
  readonly jobs?: readonly string[];
  make(output: Output, job: string): unknown;
  /** Writes what needs all jobs done. It gets what `make` gave back for each, which has to be plain data. */
  finish?(output: Output, made: ReadonlyMap<string, unknown>): void;
}

/** An output folder that also notes which files were written. */
export function folderOutput(folder: string): Output & { readonly files: string[] } {
  const files: string[] = [];
  const write = (file: string, data: Buffer | string) => {
    const target = path.join(folder, file);
    mkdirSync(path.dirname(target), { recursive: true });
    // A server may be reading the old file: it is replaced whole.
    const draft = `${target}.${process.pid}.part`;
    writeFileSync(draft, data);
    renameSync(draft, target);
    files.push(file);
  };
  return {
    files,
    image: (file, canvas) => write(file, imageFile(file, canvas)),
    sound: (file, samples, level) => write(file, soundFile(file, samples, level)),
    json: (file, value) => write(file, JSON.stringify(value)),
    text: write,
  };
}
