/*
 * Puts the build's version and a few plain settings on the global object; `core` and `plugins`
 * share one record.
 */
import { BUILD_VERSION } from '../client/scripts';

const built = { version: BUILD_VERSION, lastUpdated: '2026-12-30 12:00:00' };

/** What the build says of itself. */
Object.assign(globalThis, {
  version: BUILD_VERSION,
  log: {
    core: built,
    gameID: '21008',
    name: '铁锚远征',
    fishing: { version: '', lastUpdated: '' },
    plugins: built,
    type: 'fishing',
  },
  supportLanguages: ['cn'],
  hasVideoPlayer: false,
});
