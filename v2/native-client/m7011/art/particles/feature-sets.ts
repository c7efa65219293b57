/*
 * Turns the particle systems of several prefabs into emitters: an array for the fuse's sparks, and
 * maps keyed by name for the rest. There are two ways in. Where the effect is a nested prefab, its
 * emitters are read from that prefab, and the outer prefab's override rows are then laid over
 * them. Where the systems sit on the prefab's own nodes, `readOwnEmitters` reads them in place.
 * The firecracker's set and `readOwnEmitters` drop an emitter that fails to read, with a warning;
 * the fuse and the shell hit reject as a whole.
 */
import type { M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import { MIRROR7011_EMITTERS } from '../../../../src/mirror7011/art/symbols';
import { transform } from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import {
  componentsOf,
  nodesOf,
  prefabFields,
  prefabOverrideRows,
  targetIds,
} from '../../../../src/packages/model/prefab/prefab';
import { isFinite, list, numberOr, type Fields } from '../../../../src/packages/model/records';
import { vector } from '../../../../src/packages/model/space/transform';
import type { EmitterArt } from '../../../../src/packages/particles';
import { fail } from '../../../../src/primitives';
import type { M7011Loader } from '../package/M7011Loader';
import { fileIdOf, isExtra, parentOf } from '../package/prefab-nodes';
import { readM7011BattleEmitters, readM7011Emitter, type M7011EmitterArt } from './emitter-art';
import type { EmbeddedSet } from './M7011EmbeddedParticles';
import { combine } from './pose';

const FIRECRACKER = '3d/fbx/Symbol/Symbol_103/Ptc_';
const SPARK = 'Ptc_Spark';
const SHELL_HIT = '3d/prefab/FX/Symbol_101_Hit_FX';

/** What a prefab that stands in another one changes, by the path of the property. */
type Changes = ReadonlyMap<string, unknown>;

/**
 * The list `['bursts', '0', 'count', 'constant']` becomes `bursts.0.count.constant`, the form in
 * which the lookups below ask for it.
 */
const pathOf = ({ propertyPath }: Fields): string => list(propertyPath).join('.');

/**
 * Rows are keyed by path alone, whatever object they target, and of two rows with one path the
 * later wins. A nested prefab with several emitters needs the target's id in the key too, as in
 * `readM7011Symbol101Embedded`.
 */
const changesOf = (document: AssetDocument, node: Fields): Changes =>
  new Map(prefabOverrideRows(document, node).map(({ data }) => [pathOf(data), data.value]));

/**
 * The `asset` field is an index into the document's dependencies. A node without one gives
 * undefined, so callers can run this over all nodes and use the result as a filter.
 */
const nestedPath = ({ source }: M7011Loader, document: AssetDocument, node: Fields): string | undefined => {
  const id = document.dependencies[prefabFields(document, node).asset as number]?.uuid;
  return id && source.assetName(id);
};

/** An emitter whose node is extra goes by another name, so that a body may have both. */
const keyOf = (name: string, extra: boolean) => (extra ? `EX/${name}` : name);

/** Leaves out what can't be read. */
async function whatCanBeRead<Value>(code: string, reading: Promise<Value>): Promise<Value | undefined> {
  try {
    // The `await` must stay: if the promise were returned as it is, its rejection would pass by
    // the catch.
    return await reading;
  } catch (error) {
    console.warn(code, error);
    return undefined;
  }
}

/** The sparks of the firecracker's fuse, which it always has. */
export async function readM7011FirecrackerSpark(loader: M7011Loader, ref: M7011AssetRef): Promise<M7011EmitterArt[]> {
  const document = await loader.prefab(ref);
  const path = `${FIRECRACKER}Spark`;
  const node = nodesOf(document).find((each) => nestedPath(loader, document, each) === path);
  if (!node) return fail('M7011_SOURCE_FIRECRACKER_SPARK');
  const changes = changesOf(document, node);
  const [emitter] = await readM7011BattleEmitters(loader, { bundle: ref.bundle, path }, 1);
  // Nothing is left out quietly here: a spark without an overridden position, or one that is
  // switched off, refuses the whole reading.
  if (!changes.has('_lpos') || !emitter?.enabled) return fail('M7011_SOURCE_FIRECRACKER_SPARK');
  // Only position and rotation come from the overrides here, while `changed` passes the scale as
  // well.
  const place = transform({ _lpos: changes.get('_lpos'), _lrot: changes.get('_lrot') });
  return [{ ...emitter, transform: combine(place, emitter.transform) }];
}

/**
 * Nodes are read side by side, and those that don't fit give undefined, which the last step drops.
 * The map follows the order of the nodes, and a later emitter with the same key replaces an
 * earlier one.
 */
export async function readM7011FirecrackerEmbedded(loader: M7011Loader, ref: M7011AssetRef): Promise<EmbeddedSet> {
  const document = await loader.prefab(ref);
  const emitters = await Promise.all(
    nodesOf(document).map(async (node) => {
      const path = nestedPath(loader, document, node);
      if (!path?.startsWith(FIRECRACKER)) return undefined;
      const changes = changesOf(document, node);
      const name = changes.get('_name');
      // The name is the one the outer prefab gives, so a node without that override is passed
      // over. The fuse's spark is left to `readM7011FirecrackerSpark`.
      if (typeof name !== 'string' || name === SPARK) return undefined;
      const reading = readM7011BattleEmitters(loader, { bundle: ref.bundle, path }, 1, true);
      const [emitter] = (await whatCanBeRead(`M7011_FIRECRACKER_PARTICLE_SOURCE:${name}`, reading)) ?? [];
      // `enabled` comes after the spread, so the emitter counts as on whatever its own prefab
      // says.
      return emitter && changed({ ...emitter, name, extra: isExtra(parentOf(document, node)), enabled: true }, changes);
    }),
  );
  return new Map(emitters.flatMap((each) => (each ? [[keyOf(each.name, each.extra), each] as const] : [])));
}

/**
 * Collects just the overridden fields in `change` and spreads them over the art. The emitter
 * passed in isn't altered, and what has no override keeps its own value.
 */
function changed(emitter: M7011EmitterArt, changes: Changes): M7011EmitterArt {
  // A value that isn't a finite number counts as no override.
  const number = (path: string) => (isFinite(changes.get(path)) ? (changes.get(path) as number) : undefined);
  const { art } = emitter;
  const { shape, births, startSize } = art;
  const change: { -readonly [Key in keyof EmitterArt]?: EmitterArt[Key] } = {};
  const [least, most] = [number('startSizeX.constantMin'), number('startSizeX.constantMax')];
  if (least !== undefined || most !== undefined) {
    const [own, , deep] = startSize;
    // `share` runs from the least size to the most. With an own least of 2 and only the maximum
    // changed to 6, a share of 0.5 gives 2 + (6 - 2) * 0.5 = 4. The result serves both width and
    // height; depth stays the emitter's own.
    const size: typeof own = (time, share) => {
      const from = least ?? own(time, 0);
      return from + ((most ?? own(time, 1)) - from) * share;
    };
    change.startSize = [size, size, deep];
  }
  // An emitter without a shape ignores these overrides, since there is nothing to lay them over.
  if (shape) {
    const s = vector(changes.get('_shapeModule._scale')) ?? shape.transform.s;
    const radius = number('_shapeModule.radius') ?? shape.radius;
    change.shape = { ...shape, radius, transform: { ...shape.transform, s } };
  }
  const count = number('bursts.0.count.constant');
  const [first, ...others] = births;
  // The override names burst 0, so only the first takes the new count; its other fields and the
  // later bursts stay.
  if (first && count !== undefined) change.births = [{ ...first, count: () => count }, ...others];
  const duration = number('duration');
  if (duration !== undefined) change.duration = duration;
  // Presence decides here: 0 means world space, and any other overridden value turns world
  // simulation off.
  if (changes.has('_simulationSpace')) change.worldSimulation = changes.get('_simulationSpace') === 0;
  if (changes.has('startLifetime.constant')) {
    // An override that is there but isn't a number gives a life of 0, whereas the fields above
    // would keep their own value.
    const life = number('startLifetime.constant') ?? 0;
    change.life = () => life;
  }
  const fields = { _lpos: changes.get('_lpos'), _lrot: changes.get('_lrot'), _lscale: changes.get('_lscale') };
  return { ...emitter, art: { ...art, ...change }, transform: combine(transform(fields), emitter.transform) };
}

/** What flies off the boss's shell when it is hit. The boss's prefab may give each emitter another picture. */
export async function readM7011Symbol101Embedded(loader: M7011Loader, ref: M7011AssetRef): Promise<EmbeddedSet> {
  const effect = { bundle: ref.bundle, path: SHELL_HIT };
  const [document, prefab, emitters] = await Promise.all([
    loader.prefab(ref),
    loader.prefab(effect),
    readM7011BattleEmitters(loader, effect, MIRROR7011_EMITTERS.shellHit, true),
  ]);
  /** By the changed object's id and the path of the property. */
  const changes = new Map<string, unknown>();
  // This nested prefab holds several emitters, so each row is filed under the id of the object it
  // changes. Rows for other nested prefabs are skipped, as their ids mean nothing here.
  for (const node of nodesOf(document)) {
    if (nestedPath(loader, document, node) !== SHELL_HIT) continue;
    for (const { data } of prefabOverrideRows(document, node))
      changes.set(`${String(targetIds(document, data)[0])}:${pathOf(data)}`, data.value);
  }
  // Emitters are known by name but overrides by id, so this map joins the two. It relies on names
  // being unique within the effect.
  const ids = new Map<unknown, unknown>();
  for (const node of nodesOf(prefab))
    for (const { data } of componentsOf(prefab, node, 'cc.ParticleSystem'))
      ids.set(node._name, fileIdOf(prefab, data.__prefab));
  const own = emitters.map(async (emitter) => {
    const change = (path: string) => changes.get(`${String(ids.get(emitter.name))}:${path}`);
    // The override holds an index into the dependencies of the boss's document, not of the
    // effect's. Without one the lookup gives undefined and the emitter keeps its own texture.
    const picture = document.dependencies[change('renderer._mainTexture') as number]?.uuid;
    const texture = picture ? await loader.imageOf(picture, ref.bundle) : emitter.texture;
    const art = { ...emitter.art, cap: numberOr(change('_capacity'), emitter.art.cap) };
    return [emitter.name, { ...emitter, art, texture, enabled: true }] as const;
  });
  return new Map(await Promise.all(own));
}

/** The emitters of a prefab's own nodes, each to be played on the bone above it. */
export async function readM7011Symbol104Embedded(loader: M7011Loader, ref: M7011AssetRef): Promise<EmbeddedSet> {
  const document = await loader.prefab(ref);
  return readOwnEmitters(loader, ref, document, nodesOf(document), 'M7011_SYMBOL_104_PARTICLE_SOURCE:', false);
}

/**
 * `fromParent` tells whether the pose includes the parent's transform, for emitters that are
 * placed from one level higher up. `local` stays the node's own in both cases.
 */
export async function readOwnEmitters(
  loader: M7011Loader,
  ref: M7011AssetRef,
  document: AssetDocument,
  nodes: readonly Fields[],
  code: string,
  fromParent: boolean,
): Promise<EmbeddedSet> {
  const reading = nodes.map(async (node) => {
    const { _name: name } = node;
    const systems = componentsOf(document, node, 'cc.ParticleSystem');
    // A capacity of exactly 0 rules a system out. A missing one becomes NaN, which isn't 0, so
    // that system still counts.
    const system = systems.find(({ data }) => numberOr(data._capacity, NaN) !== 0)?.data;
    if (typeof name !== 'string' || !system) return undefined;
    const parent = parentOf(document, node);
    const local = transform(node);
    const pose = fromParent && parent ? combine(transform(parent), local) : local;
    const place = { transform: pose, local, extra: isExtra(parent), enabled: true };
    const emitter = readM7011Emitter(loader, ref, document, name, system, place);
    // The code and the name together say in the warning which emitter was dropped.
    return whatCanBeRead(code + name, emitter);
  });
  const emitters = await Promise.all(reading);
  return new Map(emitters.flatMap((each) => (each ? [[keyOf(each.name, each.extra), each] as const] : [])));
}
