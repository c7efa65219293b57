/*
 * Turns the children of a node into mesh parts, reading each child's plane, material and mesh at
 * the same time as the others. The results are joined in child order, whichever finishes first.
 */
import type { M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import type { M7011MeshPart, M7011Transform } from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import { decodeBinary } from '../../../../src/packages/model/mesh/decode';
import { readPlane } from '../../../../src/packages/model/prefab/fish-attachments';
import { prefabChildren, prefabNode } from '../../../../src/packages/model/prefab/prefab';
import type { Fields } from '../../../../src/packages/model/records';
import { fail } from '../../../../src/primitives';
import type { M7011Loader } from '../package/M7011Loader';

/** Reads the glows and shadows on a node, in their order. `chain` leads from the node's space to the model's. */
export async function readPlanes(
  loader: M7011Loader,
  { bundle, path }: M7011AssetRef,
  document: AssetDocument,
  node: Fields,
  chain: readonly M7011Transform[],
): Promise<M7011MeshPart[]> {
  const planes = prefabChildren(node).map(async (raw, i): Promise<M7011MeshPart[]> => {
    const plane = await readPlane(loader.source, document, prefabNode(document, raw)?.data ?? {}, bundle);
    // A child that is no plane adds nothing and raises no error, so callers check how many parts
    // come back.
    if (!plane) return [];
    const { materials } = loader.meshes;
    const material = await materials.readMaterial(plane.material, bundle);
    if (!material?.originalSurface || !material.surface?.blend) return fail(`M7011_SOURCE_BOWL_SHADER_PASS:${path}`);
    const { layout, bytes } = await loader.meshes.readMesh(plane.mesh, bundle);
    // The plane's own steps come before the caller's, from inside to outside. The child index
    // keeps the geometry names apart when two children use the same mesh.
    return decodeBinary(bytes, layout, [...plane.chain, ...chain], [material], { geometry: `${plane.mesh}:${i}` });
  });
  return (await Promise.all(planes)).flat();
}
