import type { Color, SceneNode } from '../../../engine/index';
import { paintViewportShade } from './ViewportLayout';

/** The name of a dialog: while one is seen, the keyboard and screen readers reach only the buttons in it. */
export const DIALOG_NAME = 'GameRulesDialog';

/** Lets a layer take every press, also beyond the design frame where the window is wider, and dim what lies below. */
export function coverScreen(layer: SceneNode, shade?: Color, press?: () => void): void {
  layer.input = 'box';
  layer.hitArea = () => true;
  for (const type of ['down', 'click', 'wheel'] as const) layer.on(type, (event) => event.stop());
  if (press) layer.on('down', press);
  if (shade) paintViewportShade(layer, shade);
}
