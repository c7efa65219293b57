import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { onViewport } from '../../../client/src/ui/ViewportLayout';
import type { SceneNode } from '../../../engine/index';

const MIDDLE = { x: DESIGN.width / 2, y: DESIGN.height / 2 };

/**
 * Keeps a picture that is drawn around the middle of the design frame so large that it covers the whole screen, which is
 * always larger than the frame. Its size is told in design units.
 */
export function coverFromMiddle(node: SceneNode, { width, height }: { width: number; height: number } = DESIGN): void {
  onViewport(node, ({ full: { x, y, ...size } }) => {
    const across = 2 * Math.max(MIDDLE.x - x, x + size.width - MIDDLE.x);
    const down = 2 * Math.max(MIDDLE.y - y, y + size.height - MIDDLE.y);
    node.scale(Math.max(across / width, down / height));
  });
}
