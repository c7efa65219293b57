import type { AssetRecord } from '../../../../src/packages';
import { nodesOf, prefabChildren, prefabNode } from '../../../../src/packages/model/prefab/prefab';
import type { Fields } from '../../../../src/packages/model/records';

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
