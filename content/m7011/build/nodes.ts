import { fromEuler } from '../../../v2/src/packages/model/space/vector';
import { KINDS } from '../../../v2/src/packages/kinds';
import { LAYERS } from '../../../v2/src/packages/layers';
import {
  AssetObject,
  BundleWriter,
  Packed,
  vec3,
  type AssetLink,
  type FieldValue,
} from '../../../v2/src/packages/write';
import type { M7011AssetRef } from '../../../v2/src/mirror7011/art';

export type Vector = readonly [x: number, y: number, z: number];

interface Place {
  readonly at?: Vector;
  /** Degrees about x, y and z. */
  readonly turn?: Vector;
  readonly scale?: Vector;
  readonly active?: boolean;
  readonly layer?: number;
  readonly components?: readonly AssetObject[];
  readonly children?: readonly AssetObject[];
}

/** A node among the 3D models. It has no more than it is given: some readers want nodes that nothing moves. */
export function plain(name: string, place: Place = {}): AssetObject {
  const { at, turn, scale, active, layer = LAYERS.DEFAULT, components = [], children = [] } = place;
  const fields: Record<string, FieldValue> = { _name: name, _components: components, _children: [], _layer: layer };
  if (active === false) fields._active = false;
  if (at) fields._lpos = vec3(...at);
  if (turn) fields._lrot = new Packed([KINDS.quat, ...fromEuler({ x: turn[0], y: turn[1], z: turn[2] })]);
  if (scale) fields._lscale = vec3(...scale);
  const made = new AssetObject('cc.Node', fields);
  hang(made, children);
  return made;
}

/** With all that hangs on it. */
export function onLayer(node: AssetObject, layer: number): AssetObject {
  node.fields._layer = layer;
  for (const child of node.fields._children as AssetObject[]) onLayer(child, layer);
  return node;
}

export function hang(node: AssetObject, children: readonly AssetObject[]): void {
  for (const child of children) child.fields._parent = node;
  node.fields._children = [...(node.fields._children as AssetObject[]), ...children];
}

/** The link of an asset of any bundle, written or not: ids follow from names. */
export const elsewhere = ({ bundle, path }: M7011AssetRef, type = 'cc.Prefab'): AssetLink =>
  new BundleWriter(bundle).data(path, type, {});

// ── Prefabs that stand in others ─────────────────────────────────────────────────────────────────────────────────────

/** A node that other prefabs can name by an id. */
export function known(id: string, node: AssetObject): AssetObject {
  node.fields._prefab = new AssetObject('cc.PrefabInfo', { fileId: id });
  return node;
}

/** A component with an id. */
export function identified(id: string, component: AssetObject): AssetObject {
  component.fields.__prefab = new AssetObject('cc.CompPrefabInfo', { fileId: id });
  return component;
}

/** What is changed of an object of the other prefab, by its id there and the way to the property. */
export const change = (id: string, path: readonly string[], value: FieldValue): AssetObject =>
  new AssetObject('CCPropertyOverrideInfo', {
    targetInfo: new AssetObject('cc.TargetInfo', { localID: [id] }),
    propertyPath: path,
    value,
  });

interface Nested {
  readonly changes?: readonly AssetObject[];
  /** Scripts that are laid on it here. */
  readonly scripts?: readonly AssetObject[];
}

/** Makes a node stand for another prefab. Readers take the prefab from the last field of its record. */
export function standsFor(node: AssetObject, prefab: AssetLink, { changes = [], scripts }: Nested = {}): AssetObject {
  const instance = new AssetObject('cc.PrefabInstance', {
    propertyOverrides: changes,
    mountedComponents: scripts && [new AssetObject('cc.MountedComponentsInfo', { components: scripts })],
  });
  node.fields._prefab = new AssetObject('cc.PrefabInfo', {
    fileId: `as ${String(node.fields._name)}`,
    instance,
    asset: prefab,
  });
  return node;
}
