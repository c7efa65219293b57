import { paintViewportShade } from '../../../../../client/src/ui/ViewportLayout';
import { SceneNode, type Color } from '../../../../../engine/index';

/** From the packs' 960×540 stage to the design frame. */
export const PACK_SCALE = 4 / 3;

/** While it shows, only the buttons in it can be reached. */
export const MODAL = 'GameRulesDialog';

/** A screen over the battle: it dims what lies below and takes every press. */
export function overlay(parent: SceneNode, name: string, shade: Color, press?: () => void): SceneNode {
  const root = parent.add(new SceneNode(name)).size(1280, 720);
  root.input = 'box';
  // Beyond the design frame too, where the window is wider.
  root.hitArea = () => true;
  root.on('down', (event) => {
    event.stop();
    press?.();
  });
  paintViewportShade(root, shade);
  return root;
}
