import { AssetObject, modelNode, type AssetLink, type FieldValue, type ModelNodeOptions } from '../../write';

/** Prefabs that stand in other prefabs, as packages describe them. */

const target = (...ids: string[]) => new AssetObject('cc.TargetInfo', { localID: ids });

/** A node that other prefabs can name by an id. */
export function named(id: string, node: AssetObject): AssetObject {
  node.fields._prefab = new AssetObject('cc.PrefabInfo', { fileId: id });
  return node;
}

/** A component with an id. */
export function identified(id: string, made: AssetObject): AssetObject {
  made.fields.__prefab = new AssetObject('cc.CompPrefabInfo', { fileId: id });
  return made;
}

/** A change of one property: of what the id names, by its path. */
export const change = (id: string, path: readonly string[], value: FieldValue): AssetObject =>
  new AssetObject('CCPropertyOverrideInfo', { targetInfo: target(id), propertyPath: path, value });

/** Nodes that hang on the node of that id. */
export const mount = (id: string, nodes: readonly AssetObject[]): AssetObject =>
  new AssetObject('cc.MountedChildrenInfo', { targetInfo: target(id), nodes });

/** A node that stands for another prefab. */
export function nested(
  prefab: AssetLink,
  changes: readonly AssetObject[] = [],
  mounted?: readonly AssetObject[],
  options?: ModelNodeOptions,
): AssetObject {
  const node = modelNode('Nested', options);
  const instance = new AssetObject('cc.PrefabInstance', { propertyOverrides: changes, mountedChildren: mounted });
  node.fields._prefab = new AssetObject('cc.PrefabInfo', { fileId: 'nested', instance, asset: prefab });
  return node;
}
