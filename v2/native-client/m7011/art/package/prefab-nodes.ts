import type { AssetRecord } from '../../../../src/packages';
import { nodesOf, prefabNode } from '../../../../src/packages/model/prefab/prefab';
import { list, type Fields } from '../../../../src/packages/model/records';

export const nodeNamed = (document: AssetRecord, name: string): Fields | undefined =>
  nodesOf(document).find(({ _name }) => _name === name);

export const parentOf = (document: AssetRecord, { _parent }: Fields): Fields | undefined =>
  _parent === undefined || _parent === null ? undefined : prefabNode(document, _parent)?.data;

/** Effects under a node of this name are shown only while the player wants them. */
export const isExtra = (node: Fields | undefined): boolean => node?._name === 'EX';

/** By which overrides know an object: `link` is its `_prefab` or `__prefab`. */
export function fileIdOf(document: AssetRecord, link: unknown): unknown {
  const info = prefabNode(document, link);
  return info ? info.data.fileId : list(document.resolve(link))[1];
}
