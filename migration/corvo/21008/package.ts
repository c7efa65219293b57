import type { LoadingFrame } from './client/LoadingBackdrop';
import { SCRIPTS, type BuildScripts } from './client/scripts';

const frames: readonly LoadingFrame[] = [
  { name: 'loading', url: 'loading.jpg', rect: [0, 0, 1280, 720], originalSize: [1280, 720] },
];
const scripts: BuildScripts = { ...SCRIPTS, areModules: true };

/** What the page's last script has to know of this build. */
Object.assign(window, { __mirrorCorvoLoadingFrames: frames, __mirrorCorvoScripts: scripts });
