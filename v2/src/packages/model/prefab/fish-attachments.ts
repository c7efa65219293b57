/*
 * Builds the mesh parts of the planes that certain fish carry. The way leads from the fish's
 * prefab to the model nested in it, from there to the mounted node named EX, and on to the bone of
 * the model's template that the mount targets. Each child of EX that is a known plane is decoded
 * into the bone's space, then placed by the bone's chain and the model's scale. Chains of
 * transforms run from the innermost node outwards throughout, and a fish with an unexpected number
 * of parts is refused.
 */
import { fail, requireValue } from '../../../primitives';
import type { Instance } from '../../import-document';
import type { AssetDocument, OriginalAssetRef, OriginalAssetSource } from '../asset-source';
import type { MaterialReader } from '../material/material-reader';
import { decodeBinary } from '../mesh/decode';
import type { M7011MeshPart } from '../mesh/part';
import { list, ofKind, type Fields } from '../records';
import { applyAll, transform, type M7011Transform } from '../space/transform';
import type { MeshFiles } from './mesh-files';
import {
  componentsOf,
  nodesOf,
  prefabChildren,
  prefabFields,
  prefabNode,
  prefabOverrideRows,
  prefabProperties,
  targetIds,
} from './prefab';

interface Readers {
  readonly source: OriginalAssetSource;
  readonly materials: MaterialReader;
  readonly meshes: MeshFiles;
}

/** Prefabs of single planes that fish carry: glows and shadows. */
const PLANES = new Set<unknown>(['battle/3d/prefab/FX/Shader_Model_Plane', '3d/prefab/Symbol/Shadow']);

/** The models that carry planes, and how many. */
const COUNTS: readonly (readonly [pattern: RegExp, count: number])[] = [
  [/\/Symbol_1[67]$/, 7],
  [/\/Symbol_18$/, 5],
  [/\/Symbol_100$/, 3],
];

/**
 * The patterns need the slash and the end of the path: 'a/Symbol_16' matches, while 'a/Symbol_160'
 * and a bare 'Symbol_16' do not.
 */
export const hasAttachments = (path: string): boolean => COUNTS.some(([pattern]) => pattern.test(path));

/** The planes that a fish carries on a bone of the model that its prefab is made from. */
export async function readFishAttachments(
  { source, materials, meshes }: Readers,
  document: AssetDocument,
  ref: OriginalAssetRef,
  scale: M7011Transform,
): Promise<M7011MeshPart[]> {
  const { bundle, path } = ref;
  const root = document.fields(document.instances[1]) ?? fail(`M7011_SOURCE_FISH_ATTACHMENT_ROOT:${path}`);
  const model = importedModel(document, root.data) ?? fail(`M7011_SOURCE_FISH_ATTACHMENT_MODEL:${path}`);
  const template = await source.read(model.prefab, bundle);
  const anchor = findAnchor(document, template, model.mounts);
  if (!anchor || anchor.ex._active === false) return fail(`M7011_SOURCE_FISH_ATTACHMENT_ANCHOR:${path}`);
  // The fish's changes are looked up by file id, so the bone stands where this fish puts it and
  // not where the template has it.
  const bone = boneOf(template, anchor.target, (id) => prefabProperties(document, model.changes, id));

  // The children are read side by side, yet the parts keep the order of the children.
  const planes = await Promise.all(
    prefabChildren(anchor.ex).map(async (raw): Promise<M7011MeshPart[]> => {
      const child = prefabNode(document, raw)?.data ?? {};
      const plane = await readPlane(source, document, child, bundle);
      if (!plane) return [];
      const material = await materials.readMaterial(plane.material, bundle);
      if (!material?.originalSurface || !material.surface) return fail(`M7011_SOURCE_FISH_ATTACHMENT_MATERIAL:${path}`);
      const { layout, bytes } = await meshes.readMesh(plane.mesh, bundle);
      const options = { geometry: plane.mesh };
      // Plane first, then the nodes up to the mount: the points come out relative to the bone,
      // which the attachment below relies on.
      return decodeBinary(bytes, layout, [...plane.chain, ...anchor.chain], [material], options);
    }),
  );
  // Each part keeps its points twice: placed with the bone at rest, and relative to the bone for
  // following it. The second is left out where the path is empty, which is when the mount targets
  // the template's root.
  const parts = planes.flat().map((part) => ({
    ...part,
    points: applyAll(part.points, [...bone.chain, scale]),
    ...(bone.path && { attachment: { path: bone.path, points: part.points } }),
  }));
  // Paths that no pattern names need three. Parts are counted after decoding, so a plane that is
  // switched off is missing from the sum: a 'Symbol_17' with one of seven one-part planes off is
  // refused with 6.
  const expected = COUNTS.find(([pattern]) => pattern.test(path))?.[1] ?? 3;
  requireValue(parts.length === expected, `M7011_SOURCE_FISH_ATTACHMENT_COUNT:${path}:${parts.length}`);
  return parts;
}

interface ImportedModel {
  readonly prefab: string;
  /** What hangs on its nodes. */
  readonly mounts: readonly Fields[];
  /**
   * The fish's override rows, which `boneOf` lays over the template's nodes.
   */
  readonly changes: readonly Instance[];
}

function importedModel(document: AssetDocument, root: Fields): ImportedModel | undefined {
  for (const raw of prefabChildren(root)) {
    const node = prefabNode(document, raw)?.data ?? {};
    const { instance, asset } = prefabFields(document, node);
    const mounted = prefabNode(document, instance)?.data.mountedChildren;
    // A child without a list of mounts is not the model. The first one that has such a list
    // decides, even if its prefab cannot be found.
    if (!Array.isArray(mounted)) continue;
    const prefab = document.dependencies[asset as number]?.uuid;
    const mounts = mounted.map((mount): Fields => prefabNode(document, mount)?.data ?? {});
    return prefab ? { prefab, mounts, changes: prefabOverrideRows(document, node) } : undefined;
  }
  return undefined;
}

interface Anchor {
  /** The node that holds the planes. */
  readonly ex: Fields;
  /** From it to the bone. */
  readonly chain: readonly M7011Transform[];
  /** The template's node that carries it. */
  readonly target: Fields;
}

function findAnchor(document: AssetDocument, template: AssetDocument, mounts: readonly Fields[]): Anchor | undefined {
  const isEx = (node: Fields) => node._name === 'EX';
  const read = (raw: unknown) => prefabNode(document, raw)?.data ?? {};
  for (const mount of mounts) {
    for (const node of list(mount.nodes).map(read)) {
      // EX is either the mounted node itself or a direct child of it; deeper nodes are not
      // searched.
      const ex = isEx(node) ? node : prefabChildren(node).map(read).find(isEx);
      if (!ex) continue;
      const id = targetIds(document, mount)[0];
      const target =
        id === undefined ? undefined : nodesOf(template).find((each) => prefabFields(template, each).fileId === id);
      const chain = (ex === node ? [ex] : [ex, node]).map(transform);
      // The first EX found settles the search: if the template has no node for its mount, the
      // result is undefined and later mounts are not tried.
      return target && { ex, chain, target };
    }
  }
  return undefined;
}

/**
 * Keeps the climb finite even if parents form a ring.
 */
const MOST_BONES = 24;

/** The way from a node of the template to its root, with what the fish changes of it. */
function boneOf(template: AssetDocument, target: Fields, changesOf: (id: unknown) => Fields) {
  // Names are put in front and transforms at the end, so the path reads from the root down while
  // the chain runs from the bone up.
  const names: string[] = [];
  const chain: M7011Transform[] = [];
  let node: Fields | undefined = target;
  while (node && chain.length < MOST_BONES) {
    names.unshift(String(node._name));
    // Spread last, the fish's values win over the template's.
    chain.push(transform({ ...node, ...changesOf(prefabFields(template, node).fileId) }));
    const above: unknown = node._parent;
    node = above === undefined || above === null ? undefined : ofKind(prefabNode(template, above), 'cc.Node')?.data;
  }
  // The root's name is dropped: Root, Spine and Head give 'Spine/Head'.
  return { path: names.slice(1).join('/'), chain };
}

export interface Plane {
  readonly mesh: string;
  readonly material: string;
  readonly chain: readonly M7011Transform[];
}

/** A single plane that stands in a prefab; nothing for what is none, or is switched off. */
export async function readPlane(
  source: OriginalAssetSource,
  document: AssetDocument,
  child: Fields,
  bundle: string,
): Promise<Plane | undefined> {
  const id = document.dependencies[prefabFields(document, child).asset as number]?.uuid;
  const name = id && source.assetName?.(id);
  // Planes are known by asset name, so a source that cannot name its assets yields none.
  if (!id || !PLANES.has(name)) return undefined;
  const prefab = await source.read(id, bundle);
  const main = prefab.fields(prefab.instances[1])?.data;
  const plane = main && prefabNode(prefab, prefabChildren(main)[0])?.data;
  const renderer = componentsOf(prefab, plane, 'cc.MeshRenderer')[0]?.data;
  const mesh = prefab.dependencies.find(({ field }) => field === '_mesh')?.uuid;
  if (!plane || !renderer || !mesh) return fail(`M7011_SOURCE_FISH_ATTACHMENT_MESH:${name}`);

  // Changes are laid over both nodes before `_active` is tested, so the fish can switch a plane on
  // or off itself.
  const changes = prefabOverrideRows(document, child);
  const nodes = [plane, main].map((node) => {
    const { fileId } = prefabFields(prefab, node);
    return { ...node, ...prefabProperties(document, changes, fileId) } as Fields;
  });
  const rendererId = list(prefab.resolve(renderer.__prefab))[1];
  const isOff = prefabProperties(document, changes, rendererId)._enabled === false;
  if (isOff || nodes.some(({ _active }) => _active === false)) return undefined;
  // The slot may be stored as a number or as text, hence the comparison as text. Only slot 0 of
  // this very renderer counts.
  const change = changes.find(({ data }) => {
    const [property, slot] = list(data.propertyPath);
    return property === '_materials' && String(slot) === '0' && targetIds(document, data)[0] === rendererId;
  });
  // An index means something only in its own document: a changed material is looked up among the
  // fish's dependencies, the original one among those of the plane's prefab.
  const material = change
    ? document.dependencies[change.data.value as number]?.uuid
    : prefab.dependencies[list(renderer._materials)[0] as number]?.uuid;
  return { mesh, material: material ?? '', chain: nodes.map(transform) };
}
