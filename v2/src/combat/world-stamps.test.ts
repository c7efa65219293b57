/*
 * Checks the stamp's fixed version and digest format, leaving the digest's value open.
 */
import { expect, test } from 'vitest';
import { pymWorldStamp } from './world-stamps';

test('a world is named by its version and a digest', () => {
  expect(pymWorldStamp()).toEqual({
    version: 'pym-source-geometry-v1',
    sha256: expect.stringMatching(/^[0-9a-f]{64}$/),
  });
});
