/*
 * Builds nodes, components and plain records out of what is stored for an asset. It takes two
 * passes: the first walks from instance 0 through its fields, makes the node tree and attaches
 * components that are still unfilled; the second fills those, as their fields may point anywhere
 * in the tree. Both share the map `made`, so a thing that is named twice is made once. A node that
 * stands for another prefab is merely noted in `nestedPrefabs`, together with its changes.
 */
import type { AssetRecord, Instance } from '../../../v2/src/packages';
import { readEmitter } from '../../../v2/src/packages/particles';
import { classNamed } from '../class-registry';
import { Color, Rect, Size, Vec2, Vec3 } from '../math';
import { Component } from '../node/component';
import { inertClass } from '../node/inert';
import { Node } from '../node/node';
import { Scene } from '../node/scene';
import { ParticleLook } from '../particles/particle-look';
import type { Material } from '../space/material';
import type { Mesh } from '../space/mesh';
import { Prefab, type Asset, type ImageAsset } from './asset';
import { idsInPrefab, nestedPrefabs, NODE_FIELDS, type PrefabChange } from './nested-prefabs';

export type FindAsset = (id: string) => Asset | undefined;
type Fields = Record<string, unknown>;

/** Makes the nodes and components that a record holds, and gives the asset's own fields. */
export function rebuild(record: AssetRecord, find: FindAsset): Fields {
  const rebuilding = new Rebuilding(record, find);
  const fields = rebuilding.fieldsOf(record.fields(0));
  rebuilding.fillComponents();
  return fields;
}

/** Vectors, sizes and colours by the number that stands before them. */
const UNPACK: readonly ((...numbers: number[]) => unknown)[] = [
  (x, y) => new Vec2(x, y),
  (x, y, z) => new Vec3(x, y, z),
  (...numbers) => numbers,
  (...numbers) => numbers,
  (rgba = 0) => new Color(rgba & 255, (rgba >> 8) & 255, (rgba >> 16) & 255, rgba >>> 24),
  (width, height) => new Size(width, height),
  (x, y, width, height) => new Rect(x, y, width, height),
  (...numbers) => numbers,
];

class Rebuilding {
  /** By instance, so that all who name one get the same. */
  private readonly made = new Map<unknown, unknown>();
  private readonly unfilled: [Component, Instance][] = [];

  constructor(
    private readonly record: AssetRecord,
    private readonly find: FindAsset,
  ) {}

  /**
   * Each field is decoded by the code that stands for its name. A `_color` of a "cc." kind is
   * given as `color`, while a script's own `_color` keeps its name.
   */
  fieldsOf(instance: Instance | undefined): Fields {
    const fields: Fields = {};
    if (!instance) return fields;
    if (instance.kind === 'cc.ParticleSystem') return this.particlesOf(instance);
    // The engine's own keep their properties behind a "_", as any component keeps whether it is enabled.
    const own = /^(cc|sp)\./.test(instance.kind);
    for (const [name, raw] of Object.entries(instance.data))
      fields[own || name === '_enabled' ? name.replace(/^_/, '') : name] = this.value(raw, instance.codes?.[name]);
    return fields;
  }

  /** Their many settings are read at once, and shared by all copies. */
  private particlesOf({ data }: Instance): Fields {
    const renderer = this.record.fields(this.record.resolve(data.renderer))?.data ?? {};
    // The data is still raw here, so an asset is a place in the list of dependencies. Anything but
    // a number gives null.
    const asset = (place: unknown) => (typeof place === 'number' ? this.asset(place) : null);
    // The trail's material is the second entry of the first list in `_materials`; any other shape
    // leaves it null.
    const [, trail] = listOf(listOf(data._materials)[0]);
    const look = new ParticleLook(
      readEmitter(this.record, data),
      asset(renderer._mainTexture) as ImageAsset | null,
      asset(renderer._cpuMaterial) as Material | null,
      asset(renderer._mesh) as Mesh | null,
      asset(trail) as Material | null,
    );
    // A flag that wasn't written counts as true.
    return { look, enabled: data._enabled !== false, playOnLoad: data.playOnLoad !== false };
  }

  /** Once the whole tree is there, for components name each other. */
  fillComponents(): void {
    // Filling may reach a node outside the tree, whose components then join this list. `for...of`
    // also visits entries that are pushed on the way, so they are filled too.
    for (const [component, instance] of this.unfilled) {
      const fields = this.fieldsOf(instance);
      const { saved } = component.constructor as typeof Component;
      // The engine's own properties depend on each other in the order of `saved`.
      const names = new Set([...saved, ...Object.keys(fields)]);
      // Names in `saved` that weren't written are passed over, so what the constructor set stays.
      for (const name of names) if (name in fields) Reflect.set(component, name, fields[name]);
    }
  }

  private value(raw: unknown, code: string | undefined): unknown {
    if (raw === null || code === undefined || code === 'd') return raw;
    if (code === 'p') {
      const [kind, ...numbers] = raw as [unknown, ...number[]];
      // The list 1, 7, 8, 9 becomes `Vec3(7, 8, 9)`. The list 4, 0xff0000ff becomes opaque red:
      // the lowest byte, 255, is red and the highest, 255, is alpha. If the first entry is no
      // number, this is a list of packed values, and each is decoded below with the same code.
      if (typeof kind === 'number') return UNPACK[kind]?.(...numbers);
    }
    if (Array.isArray(raw)) return raw.map((each) => this.value(each, code));
    return code === 'a' ? this.asset(raw as number) : this.object(raw);
  }

  /**
   * Places count from 0. An asset that `find` doesn't have becomes null, not an error.
   */
  private asset(place: number): Asset | null {
    return this.find(this.record.dependencies[place]?.uuid ?? '') ?? null;
  }

  private object(raw: unknown): unknown {
    const key = this.record.resolve(raw);
    if (this.made.has(key)) return this.made.get(key);
    const instance = this.record.fields(raw);
    if (!instance) return null;
    if (instance.kind === 'cc.Node' || instance.kind === 'cc.Scene') return this.tree(key, instance);
    const object = {};
    // Noted before its fields are read: two records that name each other would otherwise call each
    // other without end.
    this.made.set(key, object);
    return Object.assign(object, this.fieldsOf(instance));
  }

  private tree(key: unknown, { kind, data }: Instance): Node {
    const node = kind === 'cc.Scene' ? new Scene() : new Node();
    this.made.set(key, node);
    // Fields are set in the order of the table, so `_lrot` comes after `_euler` where both are
    // written. A packed 1, 7, 8, 9 is passed on as 7, 8, 9, and a name as it is.
    for (const [name, set] of Object.entries(NODE_FIELDS)) if (isGiven(data[name])) set(node, plain(data[name]));
    for (const raw of listOf(data._components)) this.component(node, raw);
    for (const raw of listOf(data._children)) node.addChild(this.object(raw) as Node);
    this.prefabOf(node, data);
    return node;
  }

  /** What a node is to other prefabs, and which of them it stands for. */
  private prefabOf(node: Node, data: Fields): void {
    const info = this.record.fields(data._prefab)?.data;
    if (typeof info?.fileId === 'string') idsInPrefab.set(node, info.fileId);
    const instance = this.record.fields(info?.instance)?.data;
    const prefab = typeof info?.asset === 'number' ? this.asset(info.asset) : null;
    // Any other node ends here, with at most its id noted.
    if (!instance || !(prefab instanceof Prefab)) return;
    const own = Object.keys(NODE_FIELDS).filter((name) => isGiven(data[name]));
    // The node's own fields come first and have no target, so they go to the root of the other
    // prefab. Their numbers stay bare lists, whereas values of overrides are decoded; the setters
    // in `NODE_FIELDS` take both.
    const changes: PrefabChange[] = own.map((name) => ({ path: [name], value: plain(data[name]) }));
    for (const raw of listOf(instance.propertyOverrides)) {
      const change = this.fieldsOf(this.record.fields(raw));
      const { localID } = (change.targetInfo ?? {}) as { readonly localID?: readonly string[] };
      // Longer ways lead into prefabs that stand in that one.
      if (localID?.length === 1)
        changes.push({ target: localID[0]!, path: change.propertyPath as string[], value: change.value });
    }
    // Components mounted without a target are attached to this very node.
    for (const raw of listOf(instance.mountedComponents)) {
      const mounted = this.record.fields(raw)?.data ?? {};
      if (!isGiven(mounted.targetInfo)) for (const each of listOf(mounted.components)) this.component(node, each);
    }
    nestedPrefabs.set(node, { prefab, changes });
  }

  /**
   * Fields must wait until this has run for the whole tree. If `object` met a component that isn't
   * in `made` yet, it would make a plain record of it, and the link would miss the one on the
   * node.
   */
  private component(node: Node, raw: unknown): void {
    const instance = this.record.fields(raw);
    if (!instance) return;
    const type = classNamed(instance.kind);
    const made = type && new type();
    // A name may be unknown, or belong to a class that is no component. Both get an inert class of
    // that name, so the written fields are kept.
    const component = made instanceof Component ? made : new (inertClass(instance.kind))();
    this.made.set(this.record.resolve(raw), component);
    const id = this.record.fields(instance.data.__prefab)?.data.fileId;
    if (typeof id === 'string') idsInPrefab.set(component, id);
    this.unfilled.push([node.attach(component), instance]);
  }
}

/**
 * Zero, false and an empty text count as given.
 */
const isGiven = (value: unknown): boolean => value !== undefined && value !== null;

/** Packed numbers without the number of their kind. */
const plain = (value: unknown): unknown => (Array.isArray(value) ? value.slice(1) : value);

const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);
