let page: Document | undefined;

/** Called by the page that starts the client. The app has none, and what is meant for it goes nowhere there. */
export function usePage(document: Document): void {
  page = document;
}

export const pageElement = (id: string): HTMLElement | undefined => page?.getElementById(id) ?? undefined;

/** Runs `work` when the player next touches the page or presses a key. */
export function onceInUse(work: () => void): void {
  for (const sign of ['pointerdown', 'keydown']) page?.addEventListener(sign, work, { once: true, capture: true });
}

export function addToPage(id: string): HTMLElement | undefined {
  const element = page?.createElement('div');
  if (!element) return undefined;
  element.id = id;
  page?.body.append(element);
  return element;
}

/** Tells the page's style sheet what is on the canvas, so that what lies over it fits. */
export function showPageFor(screen: 'login' | 'hall' | 'lobby' | 'room'): void {
  if (page) page.body.dataset.screen = screen;
}
