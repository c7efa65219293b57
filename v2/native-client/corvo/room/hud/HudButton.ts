/*
 * Hangs a node that takes presses and, below it, one that carries the picture. Both the hold
 * callback and enable() only set a flag and then call paint(), which picks a face from the two
 * flags and redraws when it differs from the one shown.
 */
import { SceneNode } from '../../../../../engine/index';
import { around, type Spot } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import { drawArt, type FrameArt } from '../../../kit/picture/frame-art';

/** Normal, pressed, disabled. */
export type ButtonFaces = readonly [normal: FrameArt, pressed?: FrameArt, disabled?: FrameArt];

export class HudButton {
  readonly node: SceneNode;
  private readonly face: SceneNode;
  private shown: FrameArt | undefined;
  private isEnabled = true;
  private isHeld = false;

  constructor(
    parent: SceneNode,
    caption: string,
    private readonly faces: ButtonFaces,
    at: Spot,
    press: () => void,
  ) {
    this.node = parent.add(new SceneNode(caption)).at(...at);
    this.face = this.node.add(new SceneNode());
    const [{ originalWidth, originalHeight }] = faces;
    takePresses(this.node, around([originalWidth, originalHeight]), caption, {
      click: () => {
        // Asked at the moment of the click: a disabled button still takes the press, but doesn't
        // pass it on.
        if (this.isEnabled) press();
      },
      hold: (isHeld) => {
        this.isHeld = isHeld;
        this.paint();
      },
    });
    this.paint();
  }

  enable(isEnabled: boolean): void {
    this.isEnabled = isEnabled;
    this.paint();
  }

  private paint(): void {
    const [normal, pressed = normal, disabled = normal] = this.faces;
    // Disabled wins over held, and a missing face is the normal one.
    const art = !this.isEnabled ? disabled : this.isHeld ? pressed : normal;
    if (art === this.shown) return;
    this.shown = art;
    this.face.draw.clear();
    drawArt(this.face, art);
  }
}
