import { hostWindowEvents, type HostKeyEvent } from '../../../client/src/platform/RuntimeHost';
import type { PageHost } from '../hosts/PageHost';

const pressOf =
  (back: () => void) =>
  ({ key }: HostKeyEvent): void => {
    if (key === 'Escape') back();
  };

/** Lets the Escape key do what the button back does. Returns what ends it. */
export function onEscape(back: () => void): () => void {
  const press = pressOf(back);
  hostWindowEvents.addEventListener('keydown', press);
  return () => hostWindowEvents.removeEventListener('keydown', press);
}

/** The same in a hosted page, which has the keyboard once the player has pressed into it. Ends with the page. */
export function onEscapeInPage({ iframe, ready }: Pick<PageHost, 'iframe' | 'ready'>, back: () => void): void {
  const listen = () => iframe.contentWindow?.addEventListener('keydown', pressOf(back));
  // Whoever opened the page hears why it hasn't started.
  ready.then(listen, () => {});
}
