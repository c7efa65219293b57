import type { Node } from '../../../../../../hosted/engine';

interface Limit {
  readonly enableRecycleLimit: boolean;
  readonly moduleLimit: number;
}

/** Nodes that have left the sea and wait for the next one of their kind. */
export class IdleNodes {
  private readonly kinds = new Map<number, Node[]>();

  take(kind: number): Node | undefined {
    return this.kinds.get(kind)?.pop();
  }

  /** It leaves the sea. More than the limit aren't kept. */
  rest(kind: number, node: Node, { enableRecycleLimit, moduleLimit }: Limit): void {
    node.active = false;
    node.removeFromParent();
    const resting = this.kinds.get(kind) ?? [];
    this.kinds.set(kind, resting);
    if (enableRecycleLimit && resting.length >= moduleLimit) node.destroy();
    else resting.push(node);
  }

  get count(): number {
    return Array.from(this.kinds.values()).reduce((sum, { length }) => sum + length, 0);
  }

  clear(): void {
    this.kinds.clear();
  }
}
