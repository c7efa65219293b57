/*
 * Makes the art of two games and checks that wantedTogether() still finds groups of at least five
 * files in their packages.
 */
import path from 'node:path';
import { expect, test } from 'vitest';
import { makeContent } from '../../content/main';
import { packageFiles } from '../../tools/package-files';
import { wantedTogether } from '../../tools/parcels';
import { root } from '../../tools/stamp';

test.each([
  ['7011', 'm7011/'],
  ['21008', 'corvo/'],
])(
  'what the pages of %s ask for together is still called so',
  async (game, art) => {
    await makeContent(art);
    const source = path.join(root, 'dist/assets/games', game);
    const groups = wantedTogether(game, source, packageFiles(source));
    // A failure prints the groups that have shrunk to four files or fewer.
    expect(groups.filter((files) => files.length < 5)).toEqual([]);
  },
  600_000,
);
