import type { LoadingFrame } from './LoadingBackdrop';
import { MirrorCorvoRoom } from './MirrorCorvoRoom';
import type { CorvoPage } from './page';

const frames: readonly LoadingFrame[] = [
  { name: 'loading', url: 'loading.jpg', rect: [0, 0, 1280, 720], originalSize: [1280, 720] },
];
Object.assign(window, { __mirrorCorvoLoadingFrames: frames });
// The client calls once, as soon as the page has loaded.
void new MirrorCorvoRoom(window as CorvoPage);
