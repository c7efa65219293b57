/*
 * Fires hand-made events at the installed listeners and counts how often the audio context is
 * asked to resume.
 */
import { expect, test } from 'vitest';
import { installPymAudioGesture } from './PymAudioGesture';

test("only the player's own gestures wake the sound, one request at a time", async () => {
  const context = {
    state: 'suspended',
    asked: 0,
    // Refuses each time, so the state stays suspended and every new gesture has a reason to ask
    // again.
    resume: () => (context.asked++, Promise.reject(new Error('not yet'))),
  };
  const listeners = new Map<string, (event: Event) => void>();
  const page = {
    addEventListener: (type: string, listener: never) => listeners.set(type, listener),
    removeEventListener: (type: string) => listeners.delete(type),
  } as unknown as EventTarget;
  const remove = installPymAudioGesture(page, () => ({ context }));
  const fire = (type: string, more: object = {}) => listeners.get(type)!({ type, isTrusted: true, ...more } as Event);

  fire('pointerdown', { isTrusted: false });
  fire('keydown', { key: 'a' });
  expect(context.asked).toBe(0);
  fire('pointerdown');
  // The first request is still open, so this key press adds none.
  fire('keydown', { key: ' ' });
  expect(context.asked).toBe(1);
  // One turn of the promise queue is enough for the refusal to arrive and free the way.
  await Promise.resolve();
  fire('touchend');
  expect(context.asked).toBe(2);
  remove();
  expect(listeners.size).toBe(0);
});
