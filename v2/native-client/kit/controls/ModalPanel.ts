import { SceneNode } from '../../../../engine/index';
import { shield } from './presses';

/** A panel over the darkened room, around the middle of the stage. While it is open nothing below can be pressed. */
export class ModalPanel {
  readonly root: SceneNode;

  constructor(
    private readonly parent: SceneNode,
    name: string,
    /** "#rrggbbaa". */
    veil: string,
    stage: { readonly width: number; readonly height: number },
  ) {
    const { width, height } = stage;
    this.root = parent.add(new SceneNode(name)).at(width / 2, height / 2);
    this.root.visible = false;
    // Wider than the stage: screens may show more than that.
    const everywhere = { x: -1.5 * width, y: -1.5 * height, width: 3 * width, height: 3 * height };
    shield(this.root, everywhere);
    this.root.draw.rect(everywhere.x, everywhere.y, everywhere.width, everywhere.height, { fill: veil });
  }

  get isOpen(): boolean {
    return this.root.visible;
  }

  /** Above all else that is in the room now. */
  open(): void {
    this.parent.add(this.root);
    this.root.visible = true;
  }

  /** Whether there was anything to close. */
  close(): boolean {
    const wasOpen = this.isOpen;
    this.root.visible = false;
    return wasOpen;
  }
}
