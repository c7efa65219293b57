import type { Stage } from '../../../engine/index';
import { view } from '..';

/** The page's pointer does something over a point of the flat scene. */
export function pointer(stage: Stage, type: string, x: number, y: number): void {
  const at = view.toPage({ x, y })!;
  const event = { clientX: at.x, clientY: at.y, pointerId: 1, bubbles: true, pointerType: 'mouse' };
  stage.canvas.dispatchEvent(new PointerEvent(type, event));
}
