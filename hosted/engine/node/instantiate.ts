import { Asset, Prefab } from '../assets/asset';
import { changeComponent, idsInPrefab, nestedPrefabs, NODE_FIELDS, type NestedPrefab } from '../assets/nested-prefabs';
import { Component } from './component';
import { Node } from './node';

type Copies = Map<unknown, unknown>;

/**
 * Makes a living tree of a prefab, or copies a node with all below it. What its components hold of the tree becomes the
 * copy's; other nodes and assets are shared.
 */
export function instantiate(original: Prefab): Node;
export function instantiate<Type>(original: Type): Type;
export function instantiate(original: unknown): unknown {
  const root = original instanceof Prefab ? original.data : original;
  if (!(root instanceof Node)) throw new Error('HOSTED_NOT_A_NODE');
  return copyWhole(root, new Map());
}

function copyWhole(root: Node, copies: Copies): Node {
  const copy = copyTree(root, copies);
  for (const [from, to] of copies)
    if (from instanceof Component && to instanceof Component) copyFields(from, to, copies);
  return copy;
}

/** Parents first: a deep tree that was put together from below would be gone through again at every level. */
function copyTree(from: Node, copies: Copies, parent?: Node): Node {
  const nested = nestedPrefabs.get(from);
  const to = nested ? copyNested(nested) : from.copyAlone();
  parent?.addChild(to);
  copies.set(from, to);
  for (const component of from.components)
    copies.set(component, to.attach(new (component.constructor as new () => Component)()));
  for (const child of from.children) copyTree(child, copies, to);
  return to;
}

/** Each has copies of its own: a prefab may stand in another several times. */
function copyNested({ prefab, changes }: NestedPrefab): Node {
  const copies: Copies = new Map();
  const root = copyWhole(prefab.data, copies);
  const byId = new Map(Array.from(copies, ([from, to]) => [idsInPrefab.get(from as object), to]));
  for (const { target, path, value } of changes) {
    const changed = target === undefined ? root : byId.get(target);
    if (changed instanceof Component) changeComponent(changed, path, value);
    else if (changed instanceof Node) NODE_FIELDS[path[0]!]?.(changed, value);
  }
  return root;
}

function copyFields(from: Component, to: Component, copies: Copies): void {
  const { saved } = from.constructor as typeof Component;
  for (const name of new Set([...saved, ...Object.keys(from)])) {
    if (name === 'node') continue;
    const value = copied((from as unknown as Record<string, unknown>)[name], copies);
    if (value !== OWN) (to as unknown as Record<string, unknown>)[name] = value;
  }
}

/** The copy's constructor has made one of its own: a bound function, a pool, a table. */
const OWN = Symbol('own');

function copied(value: unknown, copies: Copies): unknown {
  if (typeof value === 'function') return OWN;
  if (typeof value !== 'object' || value === null) return value;
  if (copies.has(value)) return copies.get(value);
  if (value instanceof Node || value instanceof Component || value instanceof Asset) return value;
  if (Array.isArray(value)) {
    const list: unknown[] = [];
    copies.set(value, list);
    for (const each of value) {
      const made = copied(each, copies);
      list.push(made === OWN ? each : made);
    }
    return list;
  }
  if ('clone' in value && typeof value.clone === 'function') return value.clone() as unknown;
  if (Object.getPrototypeOf(value) !== Object.prototype) return OWN;
  const record: Record<string, unknown> = {};
  copies.set(value, record);
  for (const [name, each] of Object.entries(value)) {
    const made = copied(each, copies);
    record[name] = made === OWN ? each : made;
  }
  return record;
}
