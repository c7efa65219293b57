/** Frames with a finger on them. */
const held = new WeakSet<Element>();
/** What goes once the finger on a frame is lifted: the frame, or what holds it. */
const leaving = new WeakMap<HTMLIFrameElement, HTMLElement>();
const TOUCHES = ['touchstart', 'touchend', 'touchcancel'] as const;

/** Follows the fingers on a frame that `takeAway` will remove. Until its page is there, the frame can't be touched. */
export function followFingers(frame: HTMLIFrameElement): void {
  frame.style.pointerEvents = 'none';
  frame.addEventListener('load', () => {
    held.delete(frame);
    // The browser's own page for an address that can't be reached belongs to nobody.
    if (!frame.contentDocument) return;
    listen(frame.contentWindow!, (event) => lookFor(frame, event));
    frame.style.pointerEvents = '';
  });
}

/**
 * Takes a frame, or what holds one, off the screen at once, and out of the page as soon as no finger lies on it. Chromium
 * sends a page no pointer events of touches any more once it has lost a frame under a finger.
 */
export function takeAway(element: HTMLElement): void {
  const frame = [element, ...element.querySelectorAll('iframe')].find((each) => held.has(each));
  if (!frame) return element.remove();
  element.style.visibility = 'hidden';
  // The next page may want it.
  element.removeAttribute('id');
  waitForLift(frame as HTMLIFrameElement, element);
}

function waitForLift(frame: HTMLIFrameElement, element: HTMLElement): void {
  const isWaiting = leaving.has(frame);
  leaving.set(frame, element);
  if (isWaiting) return;
  silence(frame);
  const life = new AbortController();
  const hear = (event: TouchEvent) => {
    lookFor(frame, event);
    if (held.has(frame)) return;
    life.abort();
    // Others in the frame still hear of the same touch, and want their page.
    setTimeout(() => takeAway(leaving.get(frame)!));
  };
  // If the frame isn't told of the end, the next touch here shows it.
  for (const page of [window, frame.contentWindow!]) listen(page, hear, life.signal);
}

/** The page hears what it would hear if it went: that nobody sees it any more. It gets no more frames. */
function silence({ contentWindow }: HTMLIFrameElement): void {
  const page = contentWindow!;
  page.requestAnimationFrame = () => 0;
  Object.defineProperty(page.document, 'hidden', { value: true });
  page.document.dispatchEvent(new Event('visibilitychange'));
  page.dispatchEvent(new Event('pagehide'));
}

function listen(page: Window, hear: (event: TouchEvent) => void, signal?: AbortSignal): void {
  for (const type of TOUCHES) page.addEventListener(type, hear, { capture: true, passive: true, signal });
}

/** Looks whether any finger of a touch event, from this page or the frame's, lies on the frame. */
function lookFor(frame: HTMLIFrameElement, { touches }: TouchEvent): void {
  const isHeld = Array.from(touches).some(({ target }) => (target as Node).ownerDocument === frame.contentDocument);
  if (isHeld) held.add(frame);
  else held.delete(frame);
}
