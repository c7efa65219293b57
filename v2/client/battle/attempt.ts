const reported = new Set<string>();

/**
 * Runs one part of the picture. Art that fails must not cost the player the rest of the screen, nor a balance that the
 * caller has yet to apply: the error is reported once, and the result is absent.
 */
export function attempt<T>(draw: () => T): T | undefined {
  try {
    return draw();
  } catch (error) {
    const text = String(error);
    if (!reported.has(text)) console.error('[battleView]', error);
    reported.add(text);
    return undefined;
  }
}
