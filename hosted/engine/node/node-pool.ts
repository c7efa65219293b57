import type { Node } from './node';

/** Nodes that rest until they are needed again. */
export class NodePool {
  private readonly nodes: Node[] = [];

  size(): number {
    return this.nodes.length;
  }

  /** Nothing while the pool is empty. */
  get(): Node | null {
    return this.nodes.pop() ?? null;
  }

  put(node: Node): void {
    if (this.nodes.includes(node)) return;
    node.removeFromParent();
    this.nodes.push(node);
  }

  /** Destroys what is in the pool. */
  clear(): void {
    for (const node of this.nodes.splice(0)) node.destroy();
  }
}
