/**
 * What a plain Node process lacks of a page: PixiJS reads `navigator` while it is being imported, and listeners'
 * errors go to `reportError`. Whoever imports PixiJS outside a page imports this first; `index.ts` does.
 */
const globals = globalThis as { navigator?: unknown; reportError?: (error: unknown) => void };

globals.navigator ??= { userAgent: '', platform: '', maxTouchPoints: 0 };
globals.reportError ??= (error) => console.error(error);
