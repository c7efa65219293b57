/*
 * Checks how a build's own scripts are picked out of a folder's list, and how a script is struck
 * off a list that names it in another version.
 */
import { expect, test } from 'vitest';
import { scriptsIn, without } from './scripts';

test('a build’s own names are found by where its scripts lie, and how large they are', () => {
  const list = [
    ['src/settings.b5097.js', 900],
    ['lib/zip.3.js', 90],
    ['lib/console.1.js', 80],
    ['main.46d87.js', 9],
    ['config.42dffe3.js', 1],
    ['exit.js', 1],
    ['theirs.7.js', 800],
    ['physics-min.33925.js', 950],
    ['their-page.js', 999],
  ] as const;
  // `theirs.7.js` comes first though the physics script is larger, 950 to 800, as physics is told
  // by its name.
  expect(scriptsIn(list, (path) => path === 'their-page.js')).toEqual({
    libraries: ['lib/zip.3.js'],
    engine: ['theirs.7.js', 'physics-min.33925.js'],
  });
  expect(scriptsIn([], () => false)).toEqual({ libraries: [] });
});

test.each([
  ['src/plugins/line.1.0.js', ['plugins/sound.js', 'plugins/line.1.0.4.min.js'], ['plugins/sound.js']],
  ['src/plugins/line.min.js', ['plugins/line.js', 'plugins/mvc.js'], ['plugins/mvc.js']],
  ['src/plugins/line-2a.js', ['plugins/mvc.js'], ['plugins/mvc.js']],
])('%s isn’t loaded twice', (script, list, left) => {
  expect(without(list, script)).toEqual(left);
});
