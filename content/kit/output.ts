import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { Canvas } from './picture';
import { wav, type Samples } from './sound';

/** Where a module puts its files. Paths are relative to the assets folder, with "/" between names. */
export interface Output {
  image(file: `${string}.png` | `${string}.webp`, canvas: Canvas): void;
  json(file: string, value: unknown): void;
  sound(file: `${string}.wav`, samples: Samples): void;
}

/** What a file named "*.make.ts" exports. */
export interface ContentModule {
  /** Names of parts that can be made side by side; `make` is then called once for each. */
  readonly jobs?: readonly string[];
  make(output: Output, job: string): void | Promise<void>;
}

/** An output folder that also notes which files were written. */
export function folderOutput(folder: string): Output & { readonly files: string[] } {
  const files: string[] = [];
  const write = (file: string, data: Buffer | string) => {
    const target = path.join(folder, file);
    mkdirSync(path.dirname(target), { recursive: true });
    writeFileSync(target, data);
    files.push(file);
  };
  return {
    files,
    image: (file, canvas) =>
      write(file, file.endsWith('.webp') ? canvas.encodeSync('webp', 88) : canvas.encodeSync('png', { filters: 0x40 })),
    json: (file, value) => write(file, JSON.stringify(value)),
    sound: (file, samples) => write(file, wav(samples)),
  };
}
