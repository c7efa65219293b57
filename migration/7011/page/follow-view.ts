import { mirror7011PreviewFit, type Mirror7011Fit } from '../../../v2/src/mirror7011/screen';
import { shell } from './document';
import type { Camera } from './engine/members';

/** How the design lies on the page, in the page's pixels. */
export interface Layout {
  readonly width: number;
  readonly height: number;
  readonly dpr: number;
  readonly fit: Mirror7011Fit;
}

/**
 * Keeps the whole design in sight. The engine's picture fills the page by itself; a page that is hidden has no size, and
 * waits for one. Gives what ends it.
 */
export function followView(camera: Camera, laid: (layout: Layout) => void): () => void {
  const frame = shell();
  let last = '';
  const follow = () => {
    const { clientWidth: width, clientHeight: height } = frame;
    const dpr = window.devicePixelRatio || 1;
    const size = [width, height, dpr].join();
    if (!(width > 0 && height > 0) || size === last) return;
    last = size;
    const fit = mirror7011PreviewFit(width, height);
    camera.orthoHeight = height / fit.scale / 2;
    laid({ width, height, dpr, fit });
  };
  follow();
  const observer = new ResizeObserver(follow);
  observer.observe(frame);
  window.addEventListener('resize', follow);
  return () => {
    observer.disconnect();
    window.removeEventListener('resize', follow);
  };
}
