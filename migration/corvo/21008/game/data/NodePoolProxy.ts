/*
 * Keeps spent nodes for use again, in one pool for each name, made when the name is first used.
 * When getNode() gives null, the caller has to build a node itself.
 */
import { NodePool as Pool, type Node } from '../../../../../hosted/engine';
import { GameProxy } from '../../../../shared/mvc';

export const NodePool = { BULLET_NORMAL_FIRE: 'BulletNormalFire' } as const;

/** Nodes that are needed again and again. */
export class NodePoolProxy extends GameProxy {
  static override readonly NAME = 'NodePoolProxy';
  private readonly pools = new Map<string, Pool>();

  putNode(name: string, node: Node): void {
    // A destroyed node is left out, or a later getNode() could hand it on.
    if (node.isValid) this.poolOf(name).put(node);
  }

  getNode(name: string): Node | null {
    return this.poolOf(name).get();
  }

  private poolOf(name: string): Pool {
    const pool = this.pools.get(name) ?? new Pool();
    this.pools.set(name, pool);
    return pool;
  }
}
