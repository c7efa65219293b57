import type { AssetRecord } from '../../../src/packages';
import { prefabChildren, prefabNode, nodesOf } from '../../../src/packages/model/prefab/prefab';
import type { Fields } from '../../../src/packages/model/records';

/** The first node of that name, below one of the other name where that is given. */
export const findNode = (document: AssetRecord, name: string, above?: string): Fields | undefined =>
  nodesOf(document).find(
    (node) => node._name === name && (!above || prefabNode(document, node._parent)?.data._name === above),
  );

export const childNode = (document: AssetRecord, node: Fields | undefined, name: string): Fields | undefined =>
  node &&
  prefabChildren(node)
    .map((child) => prefabNode(document, child))
    .find((child) => child?.kind === 'cc.Node' && child.data._name === name)?.data;

/**
 * The node of that name, wherever it stands, or the one at the end of a path from the prefab's own root. Without a name
 * it is that root. Nothing where there is none.
 */
export function rootNode(document: AssetRecord, name?: string): unknown {
  const top = prefabNode(document, document.instances[0])?.data.data ?? 1;
  if (!name) return top;
  const isNamed = (raw: unknown, wanted: string) => {
    const node = prefabNode(document, raw);
    return node?.kind === 'cc.Node' && node.data._name === wanted;
  };
  /** Several nodes may share a name, and not all of them lead on. */
  const follow = (raw: unknown, [next, ...more]: readonly string[]): unknown => {
    if (next === undefined) return raw;
    for (const child of prefabChildren(prefabNode(document, raw)?.data ?? {})) {
      const found = isNamed(child, next) ? follow(child, more) : undefined;
      if (found !== undefined) return found;
    }
    return undefined;
  };
  const names = name.split('/');
  if (names.length === 1) return document.instances.find((raw) => isNamed(raw, name));
  return follow(top, names);
}
