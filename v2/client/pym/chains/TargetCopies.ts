import { SceneNode } from '../../../../engine/index';
import { attempt } from '../../battle-base/attempt';
import { createDragonFish, packPose, type PymFishActor } from '../art';
import type { ChainFish } from './ombrelChainPlans';

export interface TargetCopy {
  readonly fish: ChainFish;
  readonly node: SceneNode;
  /** At which the fish is as large as in the sea. */
  readonly scale: number;
}

/** The fish that a chain takes, in place of those that have left the sea. */
export class TargetCopies {
  readonly list: (TargetCopy & { readonly actor: PymFishActor })[] = [];

  constructor(private readonly root: SceneNode) {}

  /** Fish that can't be drawn are left out. */
  add(fish: ChainFish): void {
    const { species, x, y } = fish;
    const node = this.root.add(new SceneNode(species)).at(x, y);
    const actor = attempt(() => createDragonFish(species, node));
    if (!actor) return node.destroy();
    const { scale } = packPose(species, fish, { x: x + 1, y }, 0);
    node.scale(scale);
    this.list.push({ fish, node, scale, actor });
  }

  hide(group: readonly ChainFish[]): void {
    for (const { fish, node } of this.list) if (group.includes(fish)) node.visible = false;
  }

  tick(ms: number): void {
    for (const { node, actor } of this.list) if (node.visible) actor.draw(ms / 1000, {}, undefined);
  }

  dispose(): void {
    for (const { actor, node } of this.list) {
      actor.dispose();
      node.destroy();
    }
  }
}
