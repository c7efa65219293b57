import { isReference, type AssetRecord, type Instance } from '../../import-document';
import { list, type Fields } from '../records';

/** The object that a value holds or refers to. */
export const prefabNode = (document: AssetRecord, value: unknown): Instance | undefined =>
  document.fields(document.resolve(value));

/** All nodes of a document. */
export const nodesOf = (document: AssetRecord): Fields[] =>
  document.instances.flatMap((instance): Fields[] => {
    const node = document.fields(instance);
    return node?.kind === 'cc.Node' ? [node.data] : [];
  });

/** A node's components, of one class where it is given. Packages wrap some of the lists in another one. */
export function componentsOf(document: AssetRecord, node: Fields | undefined, kind?: string): Instance[] {
  const listed = list(node?._components);
  const [first] = listed;
  const isWrapped = Array.isArray(first) && first.every(isReference) && !prefabNode(document, first);
  return (isWrapped ? list(first) : listed).flatMap((raw) => {
    const component = prefabNode(document, raw);
    return component && (kind === undefined || component.kind === kind) ? [component] : [];
  });
}

/** A node's prefab info: `fileId`, `instance` and `asset`. */
export const prefabFields = (document: AssetRecord, node: Fields): Fields =>
  prefabNode(document, node._prefab)?.data ?? {};

export const prefabChildren = ({ _children }: Fields): readonly unknown[] => list(_children);

/** What a prefab that stands in another one changes of it. */
export function prefabOverrideRows(document: AssetRecord, node: Fields): Instance[] {
  const instance = prefabNode(document, prefabFields(document, node).instance);
  return list(instance?.data.propertyOverrides).flatMap((row) => prefabNode(document, row) ?? []);
}

/** The ids that lead to what an override row, or a mount, is about. */
export const targetIds = (document: AssetRecord, row: Fields): readonly unknown[] =>
  list(prefabNode(document, row.targetInfo)?.data.localID);

/** The changed properties of one object, by name. The last change of each counts. */
export function prefabProperties(document: AssetRecord, rows: readonly Instance[], target: unknown): Fields {
  const changed: Record<string, unknown> = {};
  for (const { data } of rows) {
    const ids = targetIds(document, data);
    const path = list(data.propertyPath);
    if (ids.length === 1 && ids[0] === target && path.length === 1 && typeof path[0] === 'string')
      changed[path[0]] = data.value;
  }
  return changed;
}
