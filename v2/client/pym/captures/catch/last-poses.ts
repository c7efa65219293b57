import type { SceneNode } from '../../../../../engine/index';
import { RecentMap } from '../../../../src/projection/recent';
import { speciesPack } from '../../../../src/pym/capture/species';
import type { BattleFish } from '../../../battle-base/fish';
import { findPymGame } from '../../games';

const MOST = 256;
const KEPT_MS = 5000;

/** How a fish stood when it left the table. */
interface LastPose {
  readonly at: number;
  readonly species: string;
  readonly x: number;
  readonly y: number;
  readonly rotation: number;
  readonly scaleX: number;
  readonly scaleY: number;
}

/** Where fish were last seen: a capture may arrive after its fish has gone. */
export class LastPoses {
  private readonly poses = new RecentMap<string, LastPose>(MOST);

  get size(): number {
    return this.poses.size;
  }

  remember({ data, node, pose }: BattleFish, at: number): void {
    const { id, species } = data;
    const game = findPymGame(speciesPack(species));
    // Those that keep their side stand at their place from their first picture on.
    if (!id || !game || (!pose && !game.fish.keepsSide)) return;
    const { x, y, rotation, scaleX, scaleY } = node;
    this.forget(id);
    this.poses.set(id, { at, species, x, y, rotation, scaleX, scaleY });
  }

  /** Puts the node where the fish was. False when that is unknown, or too long ago. */
  restore(node: SceneNode, { fishId, species }: { fishId: string; species: string }, now: number): boolean {
    const pose = this.poses.get(fishId);
    if (!pose || pose.species !== species || now - pose.at >= KEPT_MS) return false;
    node.at(pose.x, pose.y).scale(pose.scaleX, pose.scaleY).rotation = pose.rotation;
    return true;
  }

  forget(id: string): void {
    this.poses.delete(id);
  }

  tick(now: number): void {
    for (const [id, { at }] of this.poses) if (now - at > KEPT_MS) this.forget(id);
  }

  clear(): void {
    this.poses.clear();
  }
}
