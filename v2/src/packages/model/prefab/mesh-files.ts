/*
 * Loads a mesh as its layout, taken from the asset's record, together with the bytes of its `.bin`
 * file. Results are kept as promises by mesh id, so a caller that comes while a read is still
 * running can share it.
 */
import { fail } from '../../../primitives';
import type { BinaryLoader, OriginalAssetSource } from '../asset-source';
import type { M7011MeshLayout } from '../mesh/layout';
import { once } from '../once';
import { fieldsOf, list } from '../records';

export interface MeshFile {
  readonly layout: M7011MeshLayout;
  readonly bytes: Uint8Array;
}

/** Reads each mesh once, however many models share it. */
export class MeshFiles {
  private readonly meshes = new Map<string, Promise<MeshFile>>();

  constructor(
    private readonly source: OriginalAssetSource,
    private readonly readBinary: BinaryLoader,
  ) {}

  readMesh(id: string, bundle?: string): Promise<MeshFile> {
    return once(this.meshes, id, async () => {
      const asset = await this.source.read(id, bundle);
      const { _struct: stored } = asset.fields(asset.instances[0])?.data ?? {};
      // The record holds the layout either directly or as the first entry of a list.
      const layout = fieldsOf(Array.isArray(stored) ? list(stored)[0] : stored);
      // Both lists are checked before the bytes are loaded, as the cast below checks nothing.
      if (!Array.isArray(layout.primitives) || !Array.isArray(layout.vertexBundles))
        return fail(`M7011_SOURCE_MESH_STRUCT:${id}`);
      const bytes = await this.readBinary(this.source.nativeFile(id, /\.bin$/i, bundle));
      return { layout: layout as unknown as M7011MeshLayout, bytes };
    });
  }
}
