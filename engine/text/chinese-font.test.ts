/*
 * Maps Chinese letters to the font files that hold them, and checks that every Han letter in the
 * texts.ts files it finds shares a file with a letter of COMMON or IN_GAMES.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { expect, test } from 'vitest';
import { COMMON, IN_GAMES } from './chinese-font';
import { fontSubsets } from './fallback-font';

const css = readFileSync(createRequire(import.meta.url).resolve('@fontsource/noto-sans-sc/400.css'), 'utf8');
const files = fontSubsets(css).map(({ unicodeRange }) =>
  unicodeRange.split(',').map((range) => {
    // A single code such as U+9c7c has no dash, so it becomes the range from 0x9c7c to itself.
    const [first, last = first] = range.trim().slice(2).split('-');
    return [Number.parseInt(first!, 16), Number.parseInt(last!, 16)] as const;
  }),
);
const fileOf = (letter: string) => {
  const code = letter.codePointAt(0)!;
  return files.findIndex((ranges) => ranges.some(([first, last]) => first <= code && code <= last));
};

test("the client's own words are legible when they are first said", () => {
  const fetched = new Set(Array.from(COMMON + IN_GAMES, fileOf));
  const words = import.meta.glob<string>('/{client,migration,v2,vosk}/**/texts.ts', {
    eager: true,
    query: '?raw',
    import: 'default',
  });
  const letters = new Set(
    Object.values(words)
      .join('')
      .match(/\p{Script=Han}/gu),
  );
  // Were the glob to find nothing, the next check would pass on an empty set.
  expect(letters.size).toBeGreaterThan(300);
  expect(Array.from(letters).filter((letter) => !fetched.has(fileOf(letter)))).toEqual([]);
});
