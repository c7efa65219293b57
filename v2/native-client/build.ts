/** What this app was built for. */
export const BUILD = {
  /** All game packages ship inside the app. Otherwise each is downloaded when its game is first opened. Set at start. */
  embeddedSubgames: false,
  /** A desktop runtime: it has no shell classes, and the runtime's own HTTP, sound and storage serve. */
  isWindows: import.meta.env?.VITE_DESKTOP_APP === 'true',
  /** Origin of the server, for the API and for every file that isn't on the device. */
  server: String(import.meta.env?.VITE_SERVER_ORIGIN ?? globalThis.location?.origin ?? ''),
};

/** The part of a url below the server's origin; nothing for any other url. */
export function belowServer(url: string): string | undefined {
  const root = `${BUILD.server}/`;
  return url.startsWith(root) ? url.slice(root.length) : undefined;
}
