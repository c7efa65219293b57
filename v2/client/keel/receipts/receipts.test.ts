/*
 * Pins down what the three kinds of receipts have in common and where they differ. All must run a
 * request once and refuse a repeat whose signature has changed. The later tests cover a full cache
 * and then the main contrast: a failed shot may be sent again under its number, a failed native
 * request may not.
 */
import { expect, test, vi } from 'vitest';
import { KeelFireReceipts, KeelNativeReceipts, KeelPresentationReceipts } from '.';

const answers = (reply: unknown) => vi.fn(async () => reply);

test.each([
  ['presentation', () => new KeelPresentationReceipts('SEQ_REUSED'), '5'],
  ['fire', () => new KeelFireReceipts(), 5],
  ['native', () => new KeelNativeReceipts(), 5],
])('%s receipts run a request once and refuse a changed repeat', async (_, make, key) => {
  const receipts = make() as {
    execute(key: unknown, signature: string, run: () => Promise<unknown>): Promise<unknown>;
  };
  const run = answers('reply');
  const first = receipts.execute(key, 'a', run);
  // The repeat gets the very same promise while the first is still waiting, not just an equal
  // reply.
  expect(receipts.execute(key, 'a', run)).toBe(first);
  expect(await first).toBe('reply');
  expect(await receipts.execute(key, 'a', run)).toBe('reply');
  expect(run).toHaveBeenCalledOnce();
  // The refusal is thrown at once and not as a rejected promise, so the call needs a function
  // around it.
  expect(() => receipts.execute(key, 'b', run)).toThrow('SEQ_REUSED');
});

test('a full cache gives up its oldest answered request, never a waiting one', async () => {
  const receipts = new KeelPresentationReceipts('REUSED', 2);
  // This one never settles and holds one of the two places to the end.
  void receipts.execute('waiting', '', () => new Promise(() => {}));
  let answer = (_reply: string) => {};
  const answered = receipts.execute('answered', '', () => new Promise<string>((resolve) => (answer = resolve)));
  expect(() => receipts.execute('new', '', answers(1))).toThrow('CLIENT_BACKPRESSURE');
  answer('done');
  // Waiting here lets the receipt lose its pending mark; before that it could not be given up.
  await answered;
  await receipts.execute('new', '', answers(1));
  expect([receipts.has('waiting'), receipts.has('answered'), receipts.has('new')]).toEqual([true, false, true]);
});

test('a failed shot may be fired again, an old number may not', async () => {
  const receipts = new KeelFireReceipts();
  // The failure drops the reply and leaves the highest accepted number at 0, so 5 is still open.
  await expect(receipts.execute(5, '', () => Promise.reject(new Error('LOST')))).rejects.toThrow('LOST');
  expect(await receipts.execute(5, '', answers('hit'))).toBe('hit');
  expect(() => receipts.execute(3, '', answers('late'))).toThrow('SEQ_TOO_OLD');
  expect(() => receipts.execute(1.5, '', answers('odd'))).toThrow('INVALID_SEQUENCE');
});

test('a page command never runs twice, even after it failed or its reply was forgotten', async () => {
  const receipts = new KeelNativeReceipts();
  // Even though it fails, 2000 counts as seen and moves the window, which now begins at 977.
  await expect(receipts.execute(2000, '', () => Promise.reject(new Error('LOST')))).rejects.toThrow('LOST');
  expect(() => receipts.execute(2000, '', answers(1))).toThrow('SEQ_TOO_OLD');
  expect(() => receipts.execute(976, '', answers(1))).toThrow('SEQ_TOO_OLD');
  expect(await receipts.execute(977, '', answers(1))).toBe(1);
  // These 256 requests fill the cache and push out the reply to 977, while the window moves on to
  // begin at 1233.
  for (let seq = 2001; seq <= 2256; seq += 1) await receipts.execute(seq, '', answers(1));
  expect(() => receipts.execute(977, '', answers(1))).toThrow('SEQ_TOO_OLD');
});
