import { fail } from '../../../primitives';
import type { AssetDocument, BinaryLoader, OriginalAssetRef, OriginalAssetSource } from '../asset-source';
import { depthSurface } from '../material/depth-surface';
import type { M7011MeshMaterial } from '../material/mesh-material';
import { MaterialReader } from '../material/material-reader';
import type { M7011OriginalSurface } from '../material/original-surface';
import { decodeBinary, type M7011SkinBinding } from '../mesh/decode';
import type { M7011MeshPart } from '../mesh/part';
import type { M7011Clip } from '../motion/clip';
import { pelkoNodeMotion } from '../motion/node-motion';
import { once } from '../once';
import type { M7011Camera } from '../space/camera';
import { AnimationReader } from './animation-reader';
import type { Autoplay } from './autoplay';
import { hasAttachments, readFishAttachments } from './fish-attachments';
import { MeshFiles, type MeshFile } from './mesh-files';
import { localTransforms, materialOverrides, type MaterialBindings, type MeshNode } from './mesh-nodes';
import { openModel, type M7011ModelOptions, type ModelJob } from './model-job';
import { readCamera } from './read-camera';

export interface M7011Model {
  readonly parts: readonly M7011MeshPart[];
  readonly clip?: M7011Clip;
}

/** The materials that a model's parts choose from. */
interface Looks {
  /** Whether the prefab itself names any. */
  readonly assigns: boolean;
  readonly all: readonly M7011MeshMaterial[];
  readonly bindings: MaterialBindings;
}

/** Reads models, and each thing that they share once. */
export class M7011MeshReader {
  static readonly depthSurface = depthSurface;
  readonly materials: MaterialReader;
  private readonly meshes: MeshFiles;
  private readonly animations: AnimationReader;
  private readonly attachments = new Map<string, Promise<M7011MeshPart[]>>();

  /** With `sourceSampleRate` clips keep their own rate. */
  constructor(
    private readonly source: OriginalAssetSource,
    readBinary: BinaryLoader,
    sourceSampleRate = false,
  ) {
    this.materials = new MaterialReader(source);
    this.meshes = new MeshFiles(source, readBinary);
    this.animations = new AnimationReader(source, readBinary, sourceSampleRate);
  }

  /** One line for each animation that is missing or broken; its model comes without it. */
  get animationGaps(): readonly string[] {
    return this.animations.gaps;
  }

  camera(): Promise<M7011Camera> {
    return readCamera(this.source);
  }

  originalSurfaces(): Promise<M7011OriginalSurface[]> {
    return this.materials.originalSurfaces();
  }

  readMesh(id: string, bundle?: string): Promise<MeshFile> {
    return this.meshes.readMesh(id, bundle);
  }

  /** A mesh by itself, with a picture and no material. */
  async particleMesh(
    id: string,
    bundle: string | undefined,
    image: string,
    skipUntextured = false,
    secondaryUv = false,
  ): Promise<M7011MeshPart[]> {
    const { layout, bytes } = await this.readMesh(id, bundle);
    return decodeBinary(bytes, layout, [], [{ image }], { skipUntextured, secondaryUv });
  }

  async model(ref: OriginalAssetRef, options: M7011ModelOptions = {}): Promise<M7011Model> {
    const job = await openModel(this.source, ref, options);
    const { animations } = this;
    const looks = await this.readLooks(job);
    const clip = await animations.readClip(job);
    const autoplay = options.includeSkinRoot ? await animations.readAutoplay(ref) : undefined;
    const parts = await Promise.all(
      job.nodes.map(async (node, i) => {
        const [mesh, materials] = await Promise.all([this.meshOf(job, node, i), this.materialsOf(job, looks, node, i)]);
        return this.decode(job, node, mesh, materials, await animations.bindSkin(job, node, clip), autoplay);
      }),
    );
    const drawn = parts.flat();
    if (!drawn.length) return fail(`M7011_SOURCE_PREFAB_NO_DRAWABLE_PARTS:${ref.path}`);
    if (hasAttachments(ref.path)) drawn.push(...(await this.readAttachments(job)));
    return { parts: drawn, ...(clip && { clip }) };
  }

  private async meshOf(
    { ref, document, meshIds }: ModelJob,
    { index }: MeshNode,
    i: number,
  ): Promise<MeshFile & { id: string }> {
    const named = document.dependencies[index as number];
    const id = named?.field === '_mesh' ? named.uuid : meshIds[i];
    if (!id) return fail(`M7011_SOURCE_MESH_REFERENCE:${ref.path}`);
    return { id, ...(await this.readMesh(id, ref.bundle)) };
  }

  private async readLooks({ ref, prefab, document }: ModelJob): Promise<Looks> {
    const assigned = await this.readMaterials(prefab, (field) => field === 'value', ref);
    const local = await this.readMaterials(document, (field) => field === 'value' || typeof field === 'number', ref);
    const bindings = materialOverrides(prefab, this.source);
    return { assigns: assigned.length > 0, all: [...assigned, ...local], bindings };
  }

  /** By slot of the mesh. Nodes may leave their materials to the prefab. */
  private async materialsOf(
    { ref, options }: ModelJob,
    { assigns, all, bindings }: Looks,
    node: MeshNode,
    i: number,
  ): Promise<M7011MeshMaterial[]> {
    const bound = bindings.get(node.componentId);
    const slots = Math.max(1, node.materials.length, ...Array.from(bound?.keys() ?? [], (slot) => slot + 1));
    const own = await Promise.all(
      Array.from({ length: slots }, (_, slot) => {
        const id = bound?.get(slot) ?? node.materials[slot];
        return id ? this.materials.readMaterial(id, ref.bundle) : undefined;
      }),
    );
    const byPlace = options.background || !assigns ? all[i] : undefined;
    const first = own[0] ?? byPlace ?? all[0] ?? fail(`M7011_SOURCE_PREFAB_MATERIAL:${ref.path}`);
    return own.map((each) => each ?? first);
  }

  /** Those of the document's dependencies that are materials. */
  private async readMaterials(
    { dependencies }: AssetDocument,
    counts: (field: string | number | undefined) => boolean,
    { bundle }: OriginalAssetRef,
  ): Promise<M7011MeshMaterial[]> {
    const wanted = dependencies.filter(({ field }) => counts(field));
    const read = await Promise.all(wanted.map(({ uuid }) => this.materials.readMaterial(uuid, bundle)));
    return read.filter((material) => material !== undefined);
  }

  private decode(
    { options, document, root, scale }: ModelJob,
    node: MeshNode,
    { id: geometry, layout, bytes }: MeshFile & { id: string },
    materials: readonly M7011MeshMaterial[],
    skin: M7011SkinBinding | undefined,
    autoplay: Autoplay | undefined,
  ): M7011MeshPart[] {
    const { skipUntextured } = options;
    const chain = [...localTransforms(document, node.fields), root, scale];
    const parts = decodeBinary(bytes, layout, chain, materials, { skin, skipUntextured, geometry });
    const channels = autoplay?.channels.get(String(node.fields._name));
    if (!autoplay || !channels || parts.some((part) => part.skin)) return parts;
    const unmoved = decodeBinary(bytes, layout, [], materials, { skipUntextured });
    return parts.map((part, i) => ({
      ...part,
      motion: pelkoNodeMotion(unmoved[i]!.points, chain, channels, autoplay.duration),
    }));
  }

  private readAttachments({ prefab, ref, scale }: ModelJob): Promise<M7011MeshPart[]> {
    const { source, materials, meshes } = this;
    const key = `${ref.bundle}:${ref.path}:${scale.s.x}`;
    return once(this.attachments, key, () => readFishAttachments({ source, materials, meshes }, prefab, ref, scale));
  }
}
