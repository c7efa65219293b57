import { anchorViewport } from '../../../../../client/src/ui/ViewportLayout';
import { DESIGN } from '../../../../../client/src/ui/ViewportGeometry';
import type { SceneNode } from '../../../../../engine/index';
import { MODE_BUTTONS } from '../../../../src/mirror-marl/art/seats';
import { takePresses } from '../../../kit/controls/presses';
import { BUTTONS } from '../../texts';
import type { FireMode, MarlPart } from '../MarlPart';
import type { MarlTable } from '../MarlTable';

interface ModeButton {
  readonly caption: string;
  /** The mode that it switches to. */
  readonly to: FireMode;
  /** While that is on, the button that ends it is shown in its place. */
  readonly of: FireMode;
}

const SWITCHES: Readonly<Record<(typeof MODE_BUTTONS)[number], ModeButton>> = {
  LockBtnNode: { caption: BUTTONS.lock, to: 'lock', of: 'lock' },
  unlockBtnNode: { caption: BUTTONS.unlock, to: 'normal', of: 'lock' },
  AutoBtnNode: { caption: BUTTONS.auto, to: 'auto', of: 'auto' },
  AutoCloseNode: { caption: BUTTONS.stopAuto, to: 'normal', of: 'auto' },
};
/** How a button looks whose press does nothing now. It still keeps the press from the sea. */
export const RESTING = 0.55;
const AREA = { x: -47, y: -47, width: 94, height: 94 };
/** The game counts the heights of its controls from the lower edge. */
export const FROM_BELOW = 720;

/** Lock and automatic fire, at the right edge. */
export class ModeButtons implements MarlPart {
  private readonly buttons: readonly (ModeButton & { readonly node: SceneNode })[];
  private allowsAuto = true;

  private constructor(room: MarlTable, nodes: readonly SceneNode[]) {
    this.buttons = nodes.map((node, i) => {
      const button = SWITCHES[MODE_BUTTONS[i]!];
      const { to, of, caption } = button;
      room.layers.hud.add(node).y += FROM_BELOW;
      room.edges.right = Math.max(room.edges.right, DESIGN.width - node.x - AREA.x);
      anchorViewport(node, 'right');
      const click = () => {
        if (to === 'auto' && !this.allowsAuto) return;
        if (!room.claims.takesButton(to, of)) room.gun.setMode(to);
      };
      takePresses(node, AREA, caption, { click });
      return { ...button, node };
    });
    this.mode('normal');
  }

  static async build(room: MarlTable): Promise<ModeButtons> {
    return new ModeButtons(room, await Promise.all(MODE_BUTTONS.map((name) => room.art.battleNode(name))));
  }

  mode(mode: FireMode): void {
    for (const { node, to, of } of this.buttons) node.visible = (mode === of) === (to === 'normal');
  }

  /** Some ways to shoot can't be automatic. */
  allowAuto(isAllowed: boolean): void {
    this.allowsAuto = isAllowed;
    for (const { node, to } of this.buttons) if (to === 'auto') node.alpha = isAllowed ? 1 : RESTING;
  }
}
