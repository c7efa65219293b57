import { View, view } from '../../../hosted/engine';
import { mirror7011PreviewFit, type Mirror7011Fit } from '../../../v2/src/mirror7011/screen';
import type { Camera } from '../../../hosted/engine';

/** How the design lies on the page, in the page's pixels. */
export interface Layout {
  readonly width: number;
  readonly height: number;
  readonly dpr: number;
  readonly fit: Mirror7011Fit;
}

export function layoutNow(): Layout {
  const { width, height } = view.frameSize;
  return { width, height, dpr: view.pixelRatio, fit: mirror7011PreviewFit(width, height) };
}

/**
 * Keeps the whole design in sight. The engine follows the window by itself and tells once a frame at most; a page that is
 * hidden has no size, and waits for one. Gives what ends it.
 */
export function followView(camera: Camera, laid: (layout: Layout) => void): () => void {
  const follow = () => {
    const { width, height } = view.frameSize;
    if (!(width > 0 && height > 0)) return;
    const layout = layoutNow();
    camera.orthoHeight = height / layout.fit.scale / 2;
    laid(layout);
  };
  follow();
  view.on(View.EVENT_RESIZE, follow);
  return () => view.off(View.EVENT_RESIZE, follow);
}
