import { fail } from '../../../primitives';
import type { AssetDocument, OriginalAssetRef, OriginalAssetSource } from '../asset-source';
import { scaling, UNMOVED, type M7011Transform } from '../space/transform';
import { meshNodes, rootOverride, type MeshNode } from './mesh-nodes';

export interface M7011ModelOptions {
  /** The model stands behind the scene, which changes the materials of nodes that have none. */
  readonly background?: boolean;
  readonly preferredScale?: number;
  /** The clip to play, in any case of letters. */
  readonly clipName?: string;
  readonly skipUntextured?: boolean;
  /** For packages of the first family: they place models and skins in a way of their own. */
  readonly includeSkinRoot?: boolean;
  readonly globalJoints?: boolean;
}

/** What one model is read from. */
export interface ModelJob {
  readonly ref: OriginalAssetRef;
  readonly options: M7011ModelOptions;
  readonly prefab: AssetDocument;
  /** The prefabs that it is made from. */
  readonly nested: readonly string[];
  /** The one that holds the meshes: the prefab itself or one that it is made from. */
  readonly document: AssetDocument;
  readonly nodes: readonly MeshNode[];
  readonly meshIds: readonly string[];
  readonly root: M7011Transform;
  readonly scale: M7011Transform;
}

const PLAIN_BULLET = 'battle/3d/prefab/Bullet/Bullet_01';

/** Finds what a model is made of. */
export async function openModel(
  source: OriginalAssetSource,
  ref: OriginalAssetRef,
  options: M7011ModelOptions,
): Promise<ModelJob> {
  const prefab = await source.read(source.namedAsset(ref, 'cc.Prefab'), ref.bundle);
  const nested = prefab.dependencies
    .filter(({ field, uuid }) => field === 'asset' && source.hasAsset(uuid, 'cc.Prefab'))
    .map(({ uuid }) => uuid);
  let document = prefab;
  let nodes = meshNodes(prefab);
  for (const id of nested) {
    if (nodes.length) break;
    const inner = await source.read(id, ref.bundle);
    nodes = meshNodes(inner);
    if (nodes.length) document = inner;
  }
  const meshIds = document.dependencies.filter(({ field }) => field === '_mesh').map(({ uuid }) => uuid);
  if (!nodes.length || !meshIds.length) return fail(`M7011_SOURCE_PREFAB_MESH:${ref.path}`);
  const isOwn = document === prefab;
  const root = isOwn ? UNMOVED : rootOverride(prefab, options.includeSkinRoot, ref.path === PLAIN_BULLET);
  const scale = scaling(options.preferredScale ?? 1);
  return { ref, options, prefab, nested, document, nodes, meshIds, root, scale };
}
