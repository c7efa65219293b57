/*
 * Hangs a skeleton on a node that takes presses over an area of the given size. It doesn't choose
 * its own look: the press handler only keeps isHeld up to date, and the owner reads that, calls
 * show() or showHeld(), and then tick() to move the animation on.
 */
import { SceneNode, type Rect } from '../../../../../engine/index';
import type { CorvoSkeletonName } from '../../../../src/mirror-corvo/art';
import { around, type Size } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import type { VexaSpine38 } from '../../../kit/skeleton';
import { playClip, type CorvoPond } from '../CorvoPond';

/** A button that the game draws as a skeleton. */
export class SwitchControl {
  readonly node: SceneNode;
  /** A finger is on it. */
  isHeld = false;
  private readonly visual: VexaSpine38;
  private readonly area: Rect;

  constructor(
    pond: CorvoPond,
    parent: SceneNode,
    name: CorvoSkeletonName,
    caption: string,
    size: Size,
    press: () => void,
  ) {
    this.node = parent.add(new SceneNode(caption));
    this.visual = pond.actor(name, this.node);
    this.area = around(size);
    takePresses(this.node, this.area, caption, { click: press, hold: (isHeld) => void (this.isHeld = isHeld) });
  }

  get width(): number {
    return this.area.width;
  }
  get height(): number {
    return this.area.height;
  }

  show(...clips: readonly string[]): void {
    playClip(this.visual, clips, true);
  }

  showHeld(): void {
    playClip(this.visual, ['press'], false);
  }

  tick(seconds: number): void {
    // While the node is hidden its skeleton isn't advanced, so a control out of sight costs no
    // animation.
    if (this.node.visible) this.visual.tick(seconds);
  }
}
