declare global {
  interface Window {
    /** Written into the page when the site is built. */
    readonly __TIDEWYN_BUILD__?: { readonly id?: string };
  }
}

/** The build that this page runs; nothing where the page doesn't say. */
export const buildId = (): string | undefined => globalThis.window?.__TIDEWYN_BUILD__?.id;
