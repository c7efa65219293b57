import type { Constructor, Node } from './members';

export function* walk(node: Node): Iterable<Node> {
  yield node;
  for (const child of node.children) yield* walk(child);
}

/** The first of that name on a node or below it, those that are hidden included. */
export function nodeNamed(root: Node | null | undefined, name: string): Node | undefined {
  for (const node of root ? walk(root) : []) if (node.name === name) return node;
  return undefined;
}

/** Names from a child downwards, with "/" between them. */
export const nodeAt = (root: Node, path: string): Node | null =>
  path.split('/').reduce<Node | null>((node, name) => node && node.getChildByName(name), root);

/** Components of a node and of all below it. */
export const componentsIn = <Type>(root: Node | null | undefined, type: Constructor<Type> | string): Type[] =>
  root ? Array.from(walk(root)).flatMap((node) => node.getComponents(type)) : [];

export function spreadLayer(root: Node, layer: number): void {
  for (const node of walk(root)) node.layer = layer;
}
