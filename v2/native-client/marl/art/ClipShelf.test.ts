/*
 * Checks that `ClipShelf.prepare` skips an optional clip with a warning when its file was refused,
 * but rejects when the file was lost.
 */
import { expect, test, vi } from 'vitest';
import { FileError, type FileFate } from '../../../../files/file-fate';
import { ClipShelf } from './ClipShelf';

test.each<{ fate: FileFate; isBlamed: boolean }>([
  { fate: 'FILE_REFUSED', isBlamed: true },
  { fate: 'FILE_LOST', isBlamed: false },
])('a clip that a game can do without is blamed after $fate: $isBlamed', async ({ fate, isBlamed }) => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const spriteClip = () => Promise.reject(new FileError(fate, 'clip.json'));
  const id = '0'.repeat(32);
  const shelf = new ClipShelf({ assets: { named: () => id, uuid: () => id, spriteClip } } as never);
  const reading = shelf.prepare(['fish1'], false);
  await (isBlamed ? reading : expect(reading).rejects.toThrow(fate));
  // After a loss the name keeps its id, so `has` stays true; after a refusal the id is dropped.
  expect([warn.mock.calls.length > 0, shelf.has('fish1')]).toEqual([isBlamed, !isBlamed]);
  warn.mockRestore();
});
