/*
 * Checks, on four small files in a temporary folder, that a stamp changes with a file reached
 * through two imports, but not with one that is named only in a type import.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { sourceStamp } from './sources';

test('a stamp follows what the sources import, and nothing else', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'sources-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const put = (name: string, text: string) => writeFileSync(path.join(folder, name), text);
  put('art.make.ts', "import { far } from './near';\nexport const make = far;\n");
  put('near.ts', "import type { other } from './other';\nexport * from './far';\n");
  put('far.ts', 'export const far = 1;\n');
  put('other.ts', '');
  // Called without a `known` map, so that every stamp reads the files afresh.
  const stamp = () => sourceStamp(path.join(folder, 'art.make.ts'));

  const before = stamp();
  put('other.ts', 'export const other = 1;\n');
  expect(stamp()).toBe(before);
  put('far.ts', 'export const far = 2;\n');
  expect(stamp()).not.toBe(before);
});
