import { Node, UIOpacity, type Rect } from '../../../../../hosted/engine';
import { addPicture } from '../../../../../hosted/kit/nodes';
import { CORVO_HUD_FRAMES } from '../../../../../v2/src/mirror-corvo/art';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { frameOf } from '../art/art';

const DARKNESS = 130;

/** What is seen of the plane. */
export class ScreenTool {
  /** The page sets it. */
  static _screenRect: Rect | undefined;

  /** Darkens all that lies below, and keeps fingers from it unless the player may play on meanwhile. */
  static addBlackBackground(parent: Node, letsPlay = false): Node {
    const { width, height } = CORVO_PLANE;
    const node = addPicture(parent, 'BlackBackgroundImg', frameOf(CORVO_HUD_FRAMES.system.shade), undefined, [
      width,
      height,
    ]);
    node.siblingIndex = 0;
    node.setWorldPosition(width / 2, height / 2);
    node.addComponent(UIOpacity).opacity = DARKNESS;
    if (!letsPlay) node.on(Node.EventType.TOUCH_START, (touch) => touch.stop());
    return node;
  }
}
