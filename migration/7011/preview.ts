import { isGuardedAs } from './page/mode';

// A failure stands on the page, and in its diagnostics.
if (isGuardedAs('preview'))
  void import('./hall/preview').then(({ startMirror7011Preview }) => startMirror7011Preview()).catch(() => {});
