import type { Page } from 'playwright-core';

/** Does the work in every page and frame that is opened from now on, before its own scripts. It can't use anything from outside. */
export const inEachPage = (page: Page, work: () => void): Promise<unknown> =>
  // The compiler wraps what has a name in a function that the page doesn't have.
  page.addInitScript({ content: `{ const __name = (named) => named; (${work})(); }` });
