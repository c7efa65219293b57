import { view, type Outlook } from '../frame/view';
import { Rect, Vec3 } from '../math';
import { Component } from '../node/component';
import { Camera } from '../space/camera';

const eye = new Vec3();

/** Shows the flat scene as a camera without perspective sees it, from edge to edge of the window. */
export class Canvas extends Component implements Outlook {
  /** Its `orthoHeight` says how much is seen, its place what lies in the middle. */
  camera: Camera | null = null;

  override onEnable(): void {
    view.outlooks.add(this);
  }

  override onDisable(): void {
    view.outlooks.delete(this);
  }

  overlook(aspect: number): Readonly<Rect> | undefined {
    const { camera } = this;
    if (!camera?.isValid) return undefined;
    const height = camera.orthoHeight * 2;
    const { x, y } = camera.node.getWorldPosition(eye);
    return new Rect(x - (height * aspect) / 2, y - height / 2, height * aspect, height);
  }

  get backdrop(): string | undefined {
    return this.camera?.clearFlags === Camera.ClearFlag.SOLID_COLOR ? this.camera.color.tint : undefined;
  }
}
