/*
 * Keeps one picture over the locked fish. Setting a target places it at once; afterwards
 * FishManager calls follow when the fish have moved, so that it keeps up with them.
 */
import type { Node } from '../../../hosted/engine';
import { playMotion } from '../../../hosted/kit/nodes';
import { nodeOf } from '../room/art-store';
import type { Fish } from './Fish';

/** Lies over the fish that the player has locked. */
export class LockMark {
  private readonly node: Node | undefined = nodeOf('lockMark');
  private target: Fish | undefined;

  constructor(parent: Node) {
    if (!this.node) return;
    parent.addChild(this.node);
    this.node.active = false;
  }

  get fish(): Fish | undefined {
    return this.target;
  }
  set fish(fish: Fish | undefined) {
    if (fish === this.target) return;
    this.target = fish;
    this.follow();
    if (this.node && fish) playMotion(this.node, 'lockTargetRotate');
  }

  follow(): void {
    // A target that can't be locked any more is forgotten here, so the getter gives undefined as
    // well.
    if (!this.target?.isLockable) this.target = undefined;
    if (!this.node) return;
    this.node.active = this.target !== undefined;
    if (this.target) this.node.setPosition(this.target.node.position);
  }
}
