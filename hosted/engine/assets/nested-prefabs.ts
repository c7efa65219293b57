import type { Component } from '../node/component';
import type { Node } from '../node/node';
import type { Prefab } from './asset';

/** What a prefab changes of one that stands in it. */
export interface PrefabChange {
  /** Of the node or component there; its root where none is given. */
  readonly target?: string;
  readonly path: readonly string[];
  readonly value: unknown;
}

export interface NestedPrefab {
  readonly prefab: Prefab;
  readonly changes: readonly PrefabChange[];
}

/** Nodes of a prefab that stand for another one. It takes their place in each copy: when they are read, it may not be. */
export const nestedPrefabs = new WeakMap<Node, NestedPrefab>();

/** The ids by which prefabs name nodes and components of those that stand in them. */
export const idsInPrefab = new WeakMap<object, string>();

type Numbers = readonly number[];
const numbersOf = (value: unknown): Numbers =>
  Array.isArray(value) ? (value as Numbers) : Object.values(value as Readonly<Record<string, number>>);

/** Fields of a node's record. */
export const NODE_FIELDS: Readonly<Record<string, (node: Node, value: unknown) => void>> = {
  _name: (node, value) => (node.name = value as string),
  _layer: (node, value) => (node.layer = value as number),
  _active: (node, value) => (node.active = value as boolean),
  _lpos: (node, value) => node.setPosition(...(numbersOf(value) as [number, number, number])),
  _euler: (node, value) => node.setRotationFromEuler(...(numbersOf(value) as [number, number, number])),
  _lrot: (node, value) => node.setRotation(...(numbersOf(value) as [number, number, number, number])),
  _lscale: (node, value) => node.setScale(...(numbersOf(value) as [number, number, number])),
};

export function changeComponent(component: Component, [name, ...more]: readonly string[], value: unknown): void {
  if (name === undefined) return;
  const own = name.replace(/^_/, '');
  Reflect.set(component, own, changed(Reflect.get(component, own), more, value));
}

/** Lists and records are shared by all copies, so the change is made in a new one. */
function changed(whole: unknown, [name, ...more]: readonly string[], value: unknown): unknown {
  if (name === undefined) return value;
  const copy: unknown = Array.isArray(whole) ? whole.slice() : { ...(whole as object) };
  Reflect.set(copy as object, name, changed(Reflect.get(copy as object, name), more, value));
  return copy;
}
