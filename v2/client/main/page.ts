import { browserDocument } from '../../../client/src/platform/RuntimeHost';

/** An element of the page by its id; nothing in the app, which has no page. */
export const pageElement = (id: string): HTMLElement | undefined =>
  browserDocument()?.getElementById(id) ?? undefined;

/** Tells the page's style sheet what is on the canvas, so that what lies over it fits. */
export function showPageFor(screen: 'login' | 'hall' | 'room'): void {
  const page = browserDocument();
  if (page) page.body.dataset.screen = screen;
}
