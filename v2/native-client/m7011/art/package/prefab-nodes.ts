import type { AssetRecord, Instance } from '../../../../src/packages';
import { nodesOf, prefabNode } from '../../../../src/packages/model/prefab/prefab';
import { list, type Fields } from '../../../../src/packages/model/records';

const isReference = (value: unknown) => typeof value === 'number' || Array.isArray(value);

/** A node's components. Some lists are wrapped in another one. */
export function componentsIn(document: AssetRecord, node: Fields | undefined, kind?: string): Instance[] {
  const components = list(node?._components);
  const first = components[0];
  const isWrapped = Array.isArray(first) && !prefabNode(document, first) && first.every(isReference);
  return (isWrapped ? list(first) : components).flatMap((raw) => {
    const component = prefabNode(document, raw);
    return component && (!kind || component.kind === kind) ? [component] : [];
  });
}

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
