/*
 * Draws a second copy of the sea picture under the latest shake pose. Viewport, texture and pose
 * arrive separately; each is stored and followed by a full redraw, so whichever comes last
 * completes the picture.
 */
import { coverRect } from '../../../../../client/src/ui/ViewportGeometry';
import { onViewport } from '../../../../../client/src/ui/ViewportLayout';
import { SceneNode, type Rect, type Texture } from '../../../../../engine/index';
import type { BackgroundPose } from '../../../battle-base/records';
import { RESTING } from './shake-pose';

/** The sea once more, above the one that stands still: seen only while something shakes it. */
export class PymBackgroundLayer {
  readonly root = new SceneNode('pym-background-cosmetic-only');
  private texture: Texture | undefined;
  private full: Rect = { x: 0, y: 0, width: 1280, height: 720 };
  private pose: BackgroundPose = RESTING;

  constructor(parent: SceneNode) {
    this.root.input = 'off';
    parent.add(this.root);
    onViewport(this.root, ({ full }) => {
      this.full = full;
      this.draw();
    });
  }

  setTexture(texture: Texture): void {
    this.texture = texture;
    this.draw();
  }

  setPose(pose: BackgroundPose): void {
    this.pose = { ...pose };
    this.draw();
  }

  draw(): void {
    const { root, texture, full, pose } = this;
    root.draw.clear();
    root.visible = pose.active && texture !== undefined;
    // An inactive pose leaves the layer cleared as well as hidden.
    if (!texture || !root.visible) return;
    const fit = coverRect(texture.width, texture.height, full);
    const [width, height] = [fit.width * pose.scale, fit.height * pose.scale];
    // Half the lost width keeps the scaled picture centred: 1280 at scale 0.95 becomes 1216, so x
    // moves by 32 before the pose's own shift.
    const x = fit.x + (fit.width - width) / 2 + pose.x;
    const y = fit.y + (fit.height - height) / 2 + pose.y;
    root.draw.image(texture, x, y, width, height, { alpha: pose.alpha });
  }
}
