import type { HostedEngine } from './game-engine';

/** The package of 38001 and 38002 names a file in this folder and doesn't hold it. */
const MISSING = '/assets/Brannock/native/38/3833a380-39d8-48e2-b851-d77bf2ca39bb.2d106/';

const installed = new WeakSet<object>();

/** Answers every request for the missing font with a system font. Tells whether it did so now. */
export function installBrannFontFallback(engine: HostedEngine, sourceIds: readonly number[]): boolean {
  if (!sourceIds.includes(38001)) return false;
  const downloader = engine.assetManager?.downloader;
  const previous = downloader?._downloaders?.['.ttf'];
  if (!previous || typeof downloader.register !== 'function' || installed.has(downloader)) return false;
  downloader.register('.ttf', (url, options, done) => {
    const [path] = url.split(/[?#]/, 1);
    if (`/${path}`.includes(MISSING)) done(null, 'sans-serif');
    else previous(url, options, done);
  });
  installed.add(downloader);
  return true;
}
