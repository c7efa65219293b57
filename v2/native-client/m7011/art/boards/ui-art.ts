import type { Rect } from '../../../../../engine/index';
import { MIRROR7011_ADDING, type M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import type { M7011Timeline } from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import { componentsOf, prefabChildren, prefabNode } from '../../../../src/packages/model/prefab/prefab';
import { fieldsOf, list, numberOr, type Fields } from '../../../../src/packages/model/records';
import { expandId } from '../../../../src/packages';
import { fail } from '../../../../src/primitives';
import type { DecodedSkeleton } from '../../../kit/skeleton';
import { rgba } from '../../../kit/prefab/values';
import type { M7011Sprite } from '../package/letters';
import type { M7011Loader } from '../package/M7011Loader';
import { fileIdOf } from '../package/prefab-nodes';

export const RECTANGLE = 0;
export const ELLIPSE = 1;
/** The node's own picture is the mask. */
export const STENCIL = 3;

/** A node of a flat prefab, as it rests. Places are y upwards, angles anticlockwise. */
export interface M7011UiNode {
  /** Names from below the root, joined by "/"; empty for the root. */
  readonly path: string;
  readonly parent: string;
  readonly x: number;
  readonly y: number;
  readonly sx: number;
  readonly sy: number;
  readonly rotation: number;
  readonly width: number;
  readonly height: number;
  /** Where its origin lies in its box, in shares. */
  readonly ax: number;
  readonly ay: number;
  /** The id of its picture. */
  readonly image?: string;
  /** The colour of its box, on boards that have no pictures. */
  readonly fill?: string;
  /** Its box holds the whole picture, with the clear borders that its atlas leaves out; else what is left fills the box. */
  readonly isWhole: boolean;
  readonly visible: boolean;
  readonly alpha: number;
  /** 0 for a node without a text. */
  readonly labelSize: number;
  readonly labelSpacing: number;
  readonly labelHeight: number;
  readonly labelFont?: string;
  /** `RECTANGLE`, `ELLIPSE` or `STENCIL`. */
  readonly mask?: number;
  readonly additive: boolean;
  readonly spine?: { readonly id: string; readonly animation?: string; readonly loop: boolean };
  readonly spriteTint: string;
  readonly spriteAlpha: number;
}

/** The box of a node, from its origin on and y downwards. */
export const boxOf = ({ width, height, ax, ay }: Pick<M7011UiNode, 'width' | 'height' | 'ax' | 'ay'>): Rect => ({
  x: -width * ax,
  y: -height * (1 - ay),
  width,
  height,
});

/** A flat prefab, for any number of views. */
export interface M7011UiArt {
  /** Each after its parent. */
  readonly nodes: readonly M7011UiNode[];
  /** By full id. */
  readonly sprites: ReadonlyMap<string, M7011Sprite>;
  readonly skeletons: ReadonlyMap<string, DecodedSkeleton>;
}

export interface UiOptions {
  /** The name of the node to begin with; the prefab's own root where none is given. */
  readonly root?: string;
  /** Clips that will be played: their pictures are read too. */
  readonly clips?: readonly M7011Timeline[];
  /** The prefabs that stand in this one. */
  readonly nested?: ReadonlyMap<string, AssetDocument>;
  /** With the skeletons that it places. */
  readonly skeletons?: boolean;
  /** Other pictures than the prefab's, by node. */
  readonly pictures?: ReadonlyMap<string, string>;
}

const WHITE_TEXT = 56;

/** Changes of one prefab's objects, by file id. */
type Overrides = ReadonlyMap<unknown, Fields>;
const NONE: Overrides = new Map();

/** A document, and what the one that it stands in changes of it. */
interface Scope {
  readonly document: AssetDocument;
  readonly overrides: Overrides;
}

export async function readM7011Ui(
  loader: M7011Loader,
  document: AssetDocument,
  { root, clips = [], nested = new Map(), skeletons = false, pictures }: UiOptions = {},
): Promise<M7011UiArt> {
  const read = readNodes(document, nested, root);
  const lights = await addingMaterials(loader, new Set(read.flatMap(({ material }) => material ?? [])));
  const nodes = read.map(({ material, ...node }): M7011UiNode => {
    const image = pictures?.get(node.path) ?? node.image;
    return { ...node, ...(image && { image }), additive: material !== undefined && lights.has(material) };
  });
  const paths = new Set(nodes.map(({ path }) => path));
  const images = new Set(nodes.flatMap(({ image }) => image ?? []));
  for (const { tracks } of clips)
    for (const { path, property, objects } of tracks)
      if (property === 'spriteFrame' && paths.has(path)) for (const { value } of objects) addTo(images, frameId(value));
  const spines = new Set(skeletons ? nodes.flatMap(({ spine }) => spine?.id ?? []) : []);
  const [sprites, decoded] = await Promise.all([
    Promise.all([...images].map(async (id) => [expandId(id), await loader.source.frameOrGap(id)] as const)),
    Promise.all([...spines].map(async (id) => [id, await loader.skeletonOf(id)] as const)),
  ]);
  const found = sprites.flatMap(([id, sprite]) => (sprite ? [[id, sprite] as const] : []));
  return { nodes, sprites: new Map(found), skeletons: new Map(decoded) };
}

/** Those that add their light. Bundles needn't list them: then their records tell what they are called. */
async function addingMaterials({ source }: M7011Loader, materials: ReadonlySet<string>): Promise<ReadonlySet<string>> {
  const adds = async (id: string) => {
    const path = source.assetName(id);
    if (path !== undefined) return path.endsWith(MIRROR7011_ADDING);
    const record = await source.optional(`material ${id}`, source.read(id));
    return `/${String(record?.fields(record.instances[0])?.data._name)}` === MIRROR7011_ADDING;
  };
  const found = await Promise.all(Array.from(materials, async (id) => ((await adds(id)) ? [id] : [])));
  return new Set(found.flat());
}

/** The picture that a key of a clip shows. */
export function frameId(value: unknown): string | undefined {
  const { __uuid__: id } = fieldsOf(value);
  return typeof id === 'string' ? id : undefined;
}

function addTo<Value>(set: Set<Value>, value: Value | undefined): void {
  if (value !== undefined) set.add(value);
}

/** A node as its prefab has it, with the id of its material. */
type StoredNode = Omit<M7011UiNode, 'additive'> & { readonly material?: string };

function readNodes(
  document: AssetDocument,
  nested: ReadonlyMap<string, AssetDocument>,
  name: string | undefined,
): StoredNode[] {
  const root = document.instances.find((raw) => {
    const node = prefabNode(document, raw);
    if (node?.kind !== 'cc.Node') return false;
    const { _name, _parent } = node.data;
    return name === undefined ? _parent === undefined || _parent === null : _name === name;
  });
  if (root === undefined) return fail('M7011_UI_ROOT');
  const nodes: StoredNode[] = [];
  const visit = (raw: unknown, scope: Scope, parent: string | undefined): void => {
    const node = enter(raw, scope, nested);
    if (!node) return;
    const isRoot = parent === undefined;
    const { _name: name } = node.data;
    if (!isRoot && typeof name !== 'string') return;
    const path = isRoot ? '' : parent ? `${parent}/${String(name)}` : String(name);
    nodes.push(readNode(node.scope, node.data, path, parent ?? ''));
    for (const child of prefabChildren(node.data)) visit(child, node.scope, path);
  };
  visit(root, { document, overrides: NONE }, undefined);
  return nodes;
}

/** The node that a value names. Where another prefab stands in its place, that one's root with all that is changed of it. */
function enter(
  raw: unknown,
  { document, overrides }: Scope,
  nested: ReadonlyMap<string, AssetDocument>,
): { readonly data: Fields; readonly scope: Scope } | undefined {
  const node = prefabNode(document, raw);
  if (node?.kind !== 'cc.Node') return undefined;
  const link = prefabNode(document, node.data._prefab)?.data;
  const instance = link && prefabNode(document, link.instance)?.data;
  const inner = nested.get(document.dependencies[link?.asset as number]?.uuid ?? '');
  if (inner && instance) {
    const changes = changesOf(document, instance);
    const root = prefabNode(inner, inner.instances[1]);
    if (root?.kind !== 'cc.Node') return fail('M7011_UI_NESTED_ROOT');
    const scope = { document: inner, overrides: changes };
    return { data: withChanges(scope, root.data, root.data._prefab), scope };
  }
  const scope = { document, overrides };
  return { data: withChanges(scope, node.data, node.data._prefab), scope };
}

/** Properties that name assets by their places in the list of the prefab that says so. */
const ASSETS = new Set(['_spriteFrame', '_font', '_customMaterial', '_skeletonData']);

function changesOf(document: AssetDocument, instance: Fields): Overrides {
  const changes = new Map<unknown, Record<string, unknown>>();
  for (const raw of list(instance.propertyOverrides)) {
    const { propertyPath, value, targetInfo } = prefabNode(document, raw)?.data ?? {};
    const [target, ...deeper] = list(prefabNode(document, targetInfo)?.data.localID);
    const [property, ...parts] = list(propertyPath);
    if (typeof target !== 'string' || typeof property !== 'string' || deeper.length || parts.length) continue;
    const known = changes.get(target) ?? {};
    known[property] = ASSETS.has(property) ? document.dependencies[value as number]?.uuid : value;
    changes.set(target, known);
  }
  return changes;
}

function withChanges({ document, overrides }: Scope, data: Fields, link: unknown): Fields {
  const change = overrides.size ? overrides.get(fileIdOf(document, link)) : undefined;
  return change ? { ...data, ...change } : data;
}

/** A number of a vector, which begins with that of its kind. */
const axis = (value: unknown, place: number, otherwise: number) => numberOr(list(value)[place], otherwise);

function readNode(scope: Scope, data: Fields, path: string, parent: string): StoredNode {
  const { document } = scope;
  const components = componentsOf(document, data).map(({ kind, data: own }) => ({
    kind,
    data: withChanges(scope, own, own.__prefab),
  }));
  const find = (kind: string): Fields => components.find((each) => each.kind === kind)?.data ?? {};
  const enabled = (kind: string) => components.find((each) => each.kind === kind && each.data._enabled !== false)?.data;
  // What the prefab around this one has changed is an id already.
  const linked = (asset: unknown) =>
    typeof asset === 'number' ? document.dependencies[asset]?.uuid : typeof asset === 'string' ? asset : undefined;

  const box = find('cc.UITransform');
  const sprite = find('cc.Sprite');
  const label = components.find(({ kind }) => kind === 'cc.Label')?.data;
  const mask = enabled('cc.Mask');
  const maskType = mask && numberOr(mask._type, RECTANGLE);
  const skeleton = enabled('sp.Skeleton');
  const spine = linked(skeleton?._skeletonData);
  const material = linked(sprite._customMaterial);
  const [red, green, blue, alpha] = rgba(sprite._color);
  const turn = (Math.atan2(axis(data._lrot, 3, 0), axis(data._lrot, 4, 1)) * 360) / Math.PI;
  const image = linked(sprite._spriteFrame);
  const labelFont = linked(label?._font);
  const isRoot = path === '';
  const animation = skeleton?.defaultAnimation;
  return {
    path,
    parent,
    x: isRoot ? 0 : axis(data._lpos, 1, 0),
    y: isRoot ? 0 : axis(data._lpos, 2, 0),
    sx: axis(data._lscale, 1, 1),
    sy: axis(data._lscale, 2, 1),
    rotation: axis(data._euler, 3, turn),
    width: axis(box._contentSize, 1, 0),
    height: axis(box._contentSize, 2, 0),
    ax: axis(box._anchorPoint, 1, 0.5),
    ay: axis(box._anchorPoint, 2, 0.5),
    ...(image && { image }),
    isWhole: sprite._isTrimmedMode === false,
    visible: isRoot || data._active !== false,
    alpha: numberOr(find('cc.UIOpacity')._opacity, 255) / 255,
    labelSize: label ? numberOr(label._fontSize, WHITE_TEXT) : 0,
    labelSpacing: numberOr(label?._spacingX, 0),
    labelHeight: numberOr(label?._lineHeight, numberOr(label?._fontSize, WHITE_TEXT)),
    ...(labelFont && { labelFont }),
    ...(maskType !== undefined && [RECTANGLE, ELLIPSE, STENCIL].includes(maskType) && { mask: maskType }),
    ...(material && { material }),
    ...(spine && {
      spine: {
        id: spine,
        loop: skeleton!.loop !== false,
        ...(typeof animation === 'string' && animation !== '<None>' && { animation }),
      },
    }),
    spriteTint: hex(red, green, blue),
    spriteAlpha: alpha / 255,
  };
}

export const hex = (...bytes: readonly number[]): string =>
  `#${bytes
    .map((byte) =>
      Math.round(Math.min(255, Math.max(0, byte)))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;

/** The clips and prefabs that a prefab names. Each clip goes by the last part of its path. */
export class PrefabParts {
  constructor(
    private readonly loader: M7011Loader,
    private readonly ref: M7011AssetRef,
    readonly documents: readonly AssetDocument[],
  ) {}

  /** Nothing where no document names such a clip. */
  async clip(name: string): Promise<M7011Timeline | undefined> {
    const { source } = this.loader;
    for (const { dependencies } of this.documents) {
      for (const { uuid } of dependencies) {
        const path = source.assetName(uuid);
        const isWanted =
          path !== undefined && path.split('/').at(-1) === name && source.hasAsset(uuid, 'cc.AnimationClip');
        if (isWanted) return this.loader.timelineOf(uuid, this.ref.bundle);
      }
    }
    return undefined;
  }

  /** Clips by name; one that is missing fails with the code and its name. */
  async clips<Name extends string>(names: readonly Name[], code: string): Promise<ReadonlyMap<Name, M7011Timeline>> {
    const read = names.map(async (name) => [name, (await this.clip(name)) ?? fail(code + name)] as const);
    return new Map(await Promise.all(read));
  }
}

/** Lets a clip move what lies below a node, as if it were the clip's root. */
export const movedUnder = (clip: M7011Timeline, node: string): M7011Timeline => ({
  ...clip,
  tracks: clip.tracks.map((track) => ({ ...track, path: track.path ? `${node}/${track.path}` : node })),
});

/** Milliseconds that a clip takes. */
export const lengthOf = (clip: M7011Timeline | undefined): number => (clip ? (clip.duration * 1000) / clip.speed : 0);

/** What is known of a node that no package tells of. */
export type PlainPlace = Partial<M7011UiNode> & Pick<M7011UiNode, 'path'>;

export const nodeAt = (place: PlainPlace): M7011UiNode => ({
  parent: place.path.split('/').slice(0, -1).join('/'),
  x: 0,
  y: 0,
  sx: 1,
  sy: 1,
  rotation: 0,
  width: 0,
  height: 0,
  ax: 0.5,
  ay: 0.5,
  isWhole: false,
  visible: true,
  alpha: 1,
  labelSize: 0,
  labelSpacing: 0,
  labelHeight: 0,
  additive: false,
  spriteTint: '#ffffff',
  spriteAlpha: 1,
  ...place,
});
