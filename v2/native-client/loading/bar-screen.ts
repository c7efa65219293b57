import type { ViewportGeometry } from '../../../client/src/ui/ViewportGeometry';
import { onViewport, paintViewportShade } from '../../../client/src/ui/ViewportLayout';
import { SceneNode } from '../../../engine/index';

export type BarLayer = 'backdrop' | 'track' | 'fill' | 'head';

/** The layers of a loading screen, and what it paints them for. */
export interface BarCanvas {
  readonly layers: Readonly<Record<BarLayer, SceneNode>>;
  readonly isOver: () => boolean;
  /** Paints the bar anew: more of its art has come. */
  repaint(): void;
}

export type PaintBar = (fraction: number, full: ViewportGeometry['full']) => void;

export interface LoadingArt {
  setProgress(value: number): void;
  dispose(): void;
}

/**
 * A family's loading screen: its backdrop and a bar with a moving head, fitted to whatever screen it is. The container
 * belongs to the caller.
 */
export function barScreen(
  container: SceneNode,
  draw: (canvas: BarCanvas) => { paint: PaintBar; dispose?(): void },
): LoadingArt {
  paintViewportShade(container, '#000000');
  const layer = (name: BarLayer) => Object.assign(container.add(new SceneNode(name)), { input: 'off' as const });
  const layers = { backdrop: layer('backdrop'), track: layer('track'), fill: layer('fill'), head: layer('head') };
  let full: ViewportGeometry['full'] | undefined;
  let fraction = 0;
  let over = false;
  const repaint = () => {
    if (full && !over && !container.destroyed) art.paint(fraction, full);
  };
  const art = draw({ layers, isOver: () => over || container.destroyed, repaint });
  const unbind = onViewport(layers.track, (geometry) => {
    full = geometry.full;
    repaint();
  });
  return {
    setProgress(value) {
      const next = Number.isFinite(value) ? Math.max(0, Math.min(1, value)) : 0;
      if (next === fraction) return;
      fraction = next;
      repaint();
    },
    dispose() {
      if (over) return;
      over = true;
      unbind();
      art.dispose?.();
    },
  };
}
