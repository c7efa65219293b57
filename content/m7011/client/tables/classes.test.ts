/*
 * Compares the class names in the finished table rows with the words of the client's sources, so a
 * misspelt or removed class fails here.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { TABLE_VALUES } from './index';

const HOME = 'migration/7011/assets/main';
/**
 * What lies under tables/ is left out, so a name that stands only there doesn't count.
 */
const sources = readdirSync(HOME, { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.ts') && !file.startsWith('tables/'))
  .map((file) => readFileSync(`${HOME}/${file}`, 'utf8'))
  .join('\n');
/**
 * A whole word anywhere is enough, even in a comment. 'null' gets no exception and needs that word
 * too.
 */
const words = new Set(sources.match(/\w+/gu));

test('every class that a row names is one of the game', () => {
  const missing = Object.entries(TABLE_VALUES).flatMap(([table, rows]) =>
    (rows as readonly object[]).flatMap((row) =>
      Object.entries(row).flatMap(([column, value]) =>
        /^(className|componentName|componentNameArray|viewHandle|fortViewHandle|resetContentSizeClassName)$/u.test(
          column,
        )
          ? [value as string | string[]].flat().flatMap((name) => (words.has(name) ? [] : `${table}: ${name}`))
          : [],
      ),
    ),
  );
  expect([...new Set(missing)]).toEqual([]);
});
