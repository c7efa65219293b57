declare global {
  interface Window {
    /** A page may say so by itself what build it runs. */
    __TIDEWYN_BUILD__?: { readonly id?: string };
  }
}

/** The build that this page runs; nothing where the page doesn't say. */
export const buildId = (): string | undefined => globalThis.window?.__TIDEWYN_BUILD__?.id;

/** Reads what the site's build has written into the page. */
export function adoptBuildId(page: Document): void {
  const id = page.querySelector<HTMLMetaElement>('meta[name="build"]')?.content;
  if (id) window.__TIDEWYN_BUILD__ ??= { id };
}
