import type { Insets } from '../../../client/src/ui/ViewportGeometry';
import { ViewportLayout } from '../../../client/src/ui/ViewportLayout';
import { frames, stage, type SceneNode } from '../../../engine/index';
import { shellClass, type ClassBridge } from '../shell/native-shell';

const EVERY_MS = 500;

/** The screen as the shell measures it, in its own pixels. */
interface Surface extends Required<Insets> {
  readonly width: number;
  readonly height: number;
}

/** Fits the design root to the part of the screen that the device doesn't cover, for as long as it is displayed. */
export function installNativeViewport(root: SceneNode, platform: ClassBridge): void {
  const insets = shellClass(platform, 'demo.TidewynDisplayInsets');
  let known = '';
  let surface: Surface | undefined;
  const layout = new ViewportLayout(root, () => stageInsets(surface, stage()));
  const read = () => {
    const snapshot = insets.call('snapshot');
    if (typeof snapshot !== 'string' || snapshot === known) return;
    known = snapshot;
    surface = readSurface(snapshot);
    layout.refresh();
  };
  read();
  frames.every(layout, EVERY_MS, read);
  root.once('undisplayed', () => {
    frames.clear(layout);
    layout.dispose();
  });
}

/** Nothing where the shell measures none, or says something else. */
export function readSurface(snapshot: string): Surface | undefined {
  const numbers = snapshot.split(',').map(Number);
  const [width = 0, height = 0, left = 0, right = 0, top = 0, bottom = 0] = numbers;
  const isWhole = numbers.length === 6 && numbers.every((value) => Number.isFinite(value) && value >= 0);
  return isWhole && width > 0 && height > 0 ? { width, height, left, right, top, bottom } : undefined;
}

/** None while the screen is being turned: the stage and the measure then speak of different sides. */
export function stageInsets(surface: Surface | undefined, on: { width: number; height: number }): Insets {
  if (!surface || surface.width > surface.height !== on.width > on.height) return {};
  const [across, down] = [on.width / surface.width, on.height / surface.height];
  const { left, right, top, bottom } = surface;
  return { left: left * across, right: right * across, top: top * down, bottom: bottom * down };
}
