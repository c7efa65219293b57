import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { sha256 } from './sha256';
import { pymWorldStamp } from './world-stamps';

// Around the lengths where the padding takes another block, and more bytes than characters.
test.each(['', 'abc', 'x'.repeat(55), 'x'.repeat(56), 'x'.repeat(64), '小丑鱼'.repeat(99)])(
  'the digest of "%s"',
  (text) => {
    expect(sha256(text)).toBe(createHash('sha256').update(text).digest('hex'));
  },
);

test('a world is named by its version and a digest', () => {
  expect(pymWorldStamp()).toEqual({
    version: 'pym-source-geometry-v1',
    sha256: expect.stringMatching(/^[0-9a-f]{64}$/),
  });
});
