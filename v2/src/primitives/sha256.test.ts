import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { sha256 } from './sha256';

// Around the lengths where the padding takes another block, and more bytes than characters.
test.each(['', 'abc', 'x'.repeat(55), 'x'.repeat(56), 'x'.repeat(64), '小丑鱼'.repeat(99)])(
  'the digest of "%s"',
  (text) => {
    expect(sha256(text)).toBe(createHash('sha256').update(text).digest('hex'));
  },
);
