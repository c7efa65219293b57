let wish: { matches: boolean } | undefined;

/**
 * Whether the player has asked his device for less motion. It tells when that changes: to ask it takes longer than all the
 * rest of a frame.
 */
export function prefersStillness(): boolean {
  if (!wish) {
    // A shell without a page may not know of it.
    const query = globalThis.matchMedia?.('(prefers-reduced-motion: reduce)');
    const known = (wish = { matches: query?.matches === true });
    query?.addEventListener('change', ({ matches }) => (known.matches = matches));
  }
  return wish.matches;
}
