/*
 * Runs `followFingers` and `takeAway` on a real iframe with made-up touch events, since removal
 * depends on which document each touch target belongs to. `openGame` builds a frame inside a
 * holder and waits for its page. The tests then put a finger down, ask for removal, and check when
 * the holder leaves the document.
 */
import { expect, test, vi } from 'vitest';
import { followFingers, takeAway } from './take-away';

type Page = Window & typeof globalThis;

/** A touch event of a page, with the elements under all fingers that are down now. */
const touch = (page: Page, type: string, ...under: Element[]) =>
  page.dispatchEvent(
    new page.TouchEvent(type, { touches: under.map((target, identifier) => new page.Touch({ identifier, target })) }),
  );

async function openGame() {
  const root = document.createElement('div');
  root.id = 'game';
  const frame = document.createElement('iframe');
  followFingers(frame);
  expect(frame.style.pointerEvents).toBe('none');
  // Registered after the listener in `followFingers`, so that one has already given the frame its
  // pointer events back when this resolves.
  const loaded = new Promise((resolve) => frame.addEventListener('load', resolve));
  frame.srcdoc = '<button>';
  root.append(frame);
  document.body.append(root);
  await loaded;
  expect(frame.style.pointerEvents).toBe('');
  const page = frame.contentWindow as Page;
  return { root, frame, page, sea: page.document.querySelector('button')! };
}

test.each([
  { end: 'is lifted', tell: (page: Page) => touch(page, 'touchend') },
  { end: 'is taken by the system', tell: (page: Page) => touch(page, 'touchcancel') },
  { end: 'has gone unnoticed', tell: () => touch(window, 'touchstart', document.body) },
])('a frame under a finger goes once the finger $end, and is still until then', async ({ tell }) => {
  const { root, frame, page, sea } = await openGame();
  const gone = vi.fn();
  page.addEventListener('pagehide', gone);
  touch(page, 'touchstart', sea);
  takeAway(frame);
  // The second call finds the same held frame inside `root`: it only swaps what will be removed,
  // so the page hears `pagehide` once.
  takeAway(root);
  expect([root.isConnected, root.style.visibility, document.getElementById('game')]).toEqual([true, 'hidden', null]);
  expect([page.document.hidden, gone.mock.calls.length]).toEqual([true, 1]);
  const drawn = vi.fn();
  page.requestAnimationFrame(drawn);

  // Another thumb, on the hall.
  touch(window, 'touchstart', sea, document.body);
  // Long enough for a pending removal or animation frame to show itself.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect([root.isConnected, drawn.mock.calls]).toEqual([true, []]);
  tell(page);
  // Removal runs in a timeout after the lift, so it can't be expected at once.
  await vi.waitFor(() => expect(root.isConnected).toBe(false));
});

test('a frame that nobody touches any more goes at once', async () => {
  const { root, page, sea } = await openGame();
  touch(page, 'touchstart', sea);
  touch(page, 'touchend');
  takeAway(root);
  expect(root.isConnected).toBe(false);
});
