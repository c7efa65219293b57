import type { Stage } from '../../../engine/index';
import { view } from '..';

let now = 0;

/** The pointer does something at a place of the page, so slowly that no two presses are a double tap. */
export function pointerInPage(stage: Stage, type: string, clientX: number, clientY: number): void {
  const event = new PointerEvent(type, { clientX, clientY, pointerId: 1, bubbles: true, pointerType: 'mouse' });
  Object.defineProperty(event, 'timeStamp', { value: (now += 1000) });
  stage.canvas.dispatchEvent(event);
}

/** The same over a point of the flat scene. */
export function pointer(stage: Stage, type: string, x: number, y: number): void {
  const at = view.toPage({ x, y })!;
  pointerInPage(stage, type, at.x, at.y);
}
