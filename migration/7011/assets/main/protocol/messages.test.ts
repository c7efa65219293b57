/*
 * Encodes the same JSON as UTF-8, as UTF-8 with signed values and as one byte for each character,
 * and checks that the name comes out of messages.jackpotHit unchanged each time.
 */
import { expect, test } from 'vitest';
import { mirror7011GsxFields } from '../../../bridge/gsx-fields';
import { messages } from './messages';

const hit = (uid: string) => JSON.stringify({ uid });

test.each([
  { who: 'in any letters', uid: '小海 José', entity: [...new TextEncoder().encode(hit('小海 José'))] },
  { who: 'in bytes with a sign', uid: '小海', entity: [...new Int8Array(new TextEncoder().encode(hit('小海')))] },
  { who: 'in a byte for each letter', uid: 'José', entity: Array.from(hit('José'), (each) => each.charCodeAt(0)) },
])('a winner’s name is told $who', ({ uid, entity }) => {
  expect(messages.jackpotHit(mirror7011GsxFields({ entity }) as never).uid).toBe(uid);
});
