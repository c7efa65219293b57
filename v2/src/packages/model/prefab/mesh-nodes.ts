import type { AssetDocument, OriginalAssetSource } from '../asset-source';
import { list, ofKind, type Fields } from '../records';
import { PLACE_FIELDS, transform, UNMOVED, type M7011Transform } from '../space/transform';
import { componentsOf, nodesOf, targetIds } from './prefab';

/** A node of a prefab that draws a mesh. */
export interface MeshNode {
  readonly fields: Fields;
  /** The mesh's place among the dependencies, if the component says it. */
  readonly index: unknown;
  /** Ids by slot. */
  readonly materials: readonly (string | undefined)[];
  /** By which the prefabs around it name the component. */
  readonly componentId: unknown;
  readonly skeleton?: string;
  readonly skinRoot: unknown;
  /** The component is switched on. */
  readonly isOn: boolean;
}

const RENDERERS = new Set(['cc.MeshRenderer', 'cc.SkinnedMeshRenderer']);

export function meshNodes(document: AssetDocument): MeshNode[] {
  const { dependencies } = document;
  return nodesOf(document).flatMap((node) =>
    componentsOf(document, node).flatMap(({ kind, data }): MeshNode[] => {
      if (!RENDERERS.has(kind)) return [];
      const { _mesh, _materials, _skeleton, _skinningRoot, __prefab } = data;
      const skeleton = dependencies[_skeleton as number];
      return [
        {
          fields: node,
          index: _mesh,
          materials: list(_materials).map((each) => dependencies[each as number]?.uuid),
          componentId: list(document.resolve(__prefab))[1],
          ...(skeleton?.field === '_skeleton' && { skeleton: skeleton.uuid }),
          skinRoot: _skinningRoot,
          isOn: data._enabled !== false,
        },
      ];
    }),
  );
}

const MOST_TRANSFORMS = 16;

/** The node's own transform, then those of the nodes above it. */
export function localTransforms(document: AssetDocument, node: Fields): M7011Transform[] {
  const chain: M7011Transform[] = [];
  let next: Fields | undefined = node;
  while (next && chain.length < MOST_TRANSFORMS) {
    chain.push(transform(next));
    const above: unknown = next._parent;
    const isPlace = typeof above === 'number' && above >= 0;
    next = isPlace ? ofKind(document.fields(document.instances[above]), 'cc.Node')?.data : undefined;
  }
  return chain;
}

const DEEPEST_OVERRIDE = 20;
/** The class number that these packages give to the record of a nested prefab. */
const INSTANCE_RECORD = 17;

/** Where a prefab puts the one that it is made from. Packages of the first family keep it with their nodes. */
export function rootOverride(document: AssetDocument, firstFamily = false, plainBullet = false): M7011Transform {
  const place: Record<string, unknown> = {};
  const take = (row: unknown): void => {
    const [, path, , value] = list(row);
    const [name, ...more] = list(path);
    const isPlace = typeof name === 'string' && !more.length && PLACE_FIELDS.includes(name) && Array.isArray(value);
    if (isPlace && !(name in place)) place[name] = value;
  };
  const search = (value: unknown, depth: number): void => {
    if (!Array.isArray(value) || depth > DEEPEST_OVERRIDE) return;
    take(value);
    for (const each of value) search(each, depth + 1);
  };
  if (firstFamily) {
    for (const { _prefab } of nodesOf(document)) search(_prefab, 0);
    return transform(place);
  }
  const isRecord = (row: unknown) => list(row)[0] === INSTANCE_RECORD && Array.isArray(list(row)[4]);
  const record = document.instances.find(isRecord);
  if (!record) return UNMOVED;
  const parts = list(list(record)[4]);
  const rows = list(parts[6]).length ? parts[6] : plainBullet ? parts[5] : undefined;
  for (const row of list(list(rows).at(-1))) take(row);
  return transform(place);
}

/** Material ids by component and slot. */
export type MaterialBindings = ReadonlyMap<unknown, ReadonlyMap<number, string>>;

const DEEPEST_LIST = 16;

/** The materials that a prefab puts on the components of those nested in it. */
export function materialOverrides(document: AssetDocument, source: OriginalAssetSource): MaterialBindings {
  const bound = new Map<unknown, Map<number, string>>();
  const read = (data: Fields): void => {
    const [property, slot, ...more] = list(data.propertyPath);
    const ids = targetIds(document, data);
    const material = document.dependencies[data.value as number]?.uuid;
    const isSlot = property === '_materials' && /^\d+$/.test(String(slot)) && !more.length && ids.length === 1;
    if (!isSlot || !material || !source.hasAsset(material, 'cc.Material')) return;
    const slots = bound.get(ids[0]) ?? new Map<number, string>();
    bound.set(ids[0], slots.set(Number(slot), material));
  };
  const search = (value: unknown, depth: number): void => {
    if (!Array.isArray(value) || depth > DEEPEST_LIST) return;
    const row = ofKind(document.fields(value), 'CCPropertyOverrideInfo');
    if (row) read(row.data);
    else for (const each of value) search(each, depth + 1);
  };
  for (const instance of document.instances) search(instance, 0);
  return bound;
}
