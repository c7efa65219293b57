/*
 * Checks where `Bundle.record` finds an asset's record, given one fixed configuration and
 * differing lists of package files.
 */
import { expect, test } from 'vitest';
import { readBundleConfig } from '../../../src/packages';
import { Bundle } from './Bundle';

/**
 * Asset 0 is second in `bb1`, hence position 1. No case has a file for `gone`, so that pack is
 * passed over though it comes first.
 */
const CONFIG = { uuids: ['aa1', 'aa2'], paths: {}, types: [], packs: { gone: [0, 1], bb1: [1, 0] } };

test.each([
  { what: 'in its own file', files: ['aa/aa1', 'bb/bb1'], place: { file: 'p/import/aa/aa1.json', group: 'aa1' } },
  {
    what: 'in a pack that is there',
    files: ['bb/bb1'],
    place: { file: 'p/import/bb/bb1.json', group: 'bb1', position: 1 },
  },
  {
    what: 'in the first of two files',
    files: ['aa/aa1', 'aa/aa1.12345'],
    place: { file: 'p/import/aa/aa1.json', group: 'aa1' },
  },
  { what: 'in another bundle', files: [], place: undefined },
])('an asset’s record lies $what', ({ files, place }) => {
  const paths = files.map((file) => `p/import/${file}.json`);
  expect(new Bundle('p/', readBundleConfig(CONFIG), paths).record(0)).toEqual(place);
});
